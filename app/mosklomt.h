#pragma once

// Where a run begins and ends.
class mosklomt {
public:
    // Connects to the database, reads the settings and opens the login window.
    // False if there is no database: the user has been told, and the run is over.
    bool open();
    // Whatever way the run ends.
    void close();
};
