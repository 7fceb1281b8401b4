#pragma once

#include <QString>

// The folder with everything that belongs to one user's installation: settings, database, pictures, help,
// printed files and the software disks. It is $MOSK_HOME, else "mosk" in the user's data folder.
namespace installation {

QString folder();

// Resolves a name whose parts are parted by "/" or "\" ("ini/odbc.ini", ".\image\sign.bmp") to a path inside the
// installation, never relative to the current folder.
QString path(const QString &name);

QString settingsFile();

// False if the folder or its database is read-only, or the disk is full.
bool isWritable();

}
