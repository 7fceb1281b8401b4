/*
 * Declares record layouts that are defined once in source files and shared.
 */
#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_status_bar;
extern const RecordLayout d_xtgl_rzgl;
extern const RecordLayout d_xtgl_yhxx;
