#pragma once

#include <QString>

// The folder with everything that belongs to one user's installation: settings, database, pictures, help,
// printed files and the software disks. It is $MOSK_HOME, else "mosk" in the user's data folder.
namespace installation {

QString folder();

// Resolves a name as the program's texts give it (".\image\sign.bmp", "\ini\mosk.ini") to a path
// inside the installation, never relative to the current folder.
QString path(const QString &name);

// False if the folder or its database is read-only, or the disk is full.
bool isWritable();

}
