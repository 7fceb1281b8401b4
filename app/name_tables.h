#pragma once

// The titles that the status bar shows for the windows, and the names of the main tables.
void wf_setup_pagename();
void wf_setup_tablename();
