/*
 * Binds outside functions at run time: find() loads the library on its first call, from the path
 * that fileOf() picks, and looks each symbol up in the handle kept since.
 */
#include "device/outside_library.h"

#include "settings/ini_file.h"
#include "settings/installation.h"

#include <QDir>
#include <QFile>
#include <QFileInfo>

#include <dlfcn.h>

namespace {

QString ownFolder()
{
    Dl_info info;
    // dladdr() tells which module contains an address, so an object of this file leads to this
    // module's folder.
    static const char inside = 0;
    return dladdr(&inside, &info) ? QFileInfo(QFile::decodeName(info.dli_fname)).absolutePath() : QString();
}

QString fileOf(const QString &name)
{
    const QString chosen = IniFile(installation::settingsFile()).text("device", name, QString());
    if (!chosen.isEmpty())
        return QDir(installation::folder()).absoluteFilePath(chosen);

    const QString folder = qEnvironmentVariable("MOSK_LIBRARIES", ownFolder());
    return folder + "/lib" + name + ".so";
}

}

void *outside::Library::load() const
{
    void *const handle = dlopen(QFile::encodeName(fileOf(QString::fromLatin1(m_name))).constData(), RTLD_NOW);
    if (!handle)
        qWarning("%s", dlerror());
    return handle;
}

void *outside::Library::find(const char *function)
{
    if (!m_tried) {
        // Set before loading, so a failed load is neither repeated nor warned about again.
        m_tried = true;
        m_handle = load();
    }
    return m_handle ? dlsym(m_handle, function) : nullptr;
}
