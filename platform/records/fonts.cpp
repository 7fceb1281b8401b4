/*
 * Translates a designed font look into a QFont with a list of families in order of preference, of
 * which Qt takes later ones for characters that the earlier ones lack.
 */
#include "records/fonts.h"

#include <QStringList>

namespace fonts {

static bool isFixedPitch(const FontLook &look)
{
    return look.family.startsWith(u"Courier", Qt::CaseInsensitive);
}

static bool isPlain(const FontLook &look)
{
    return look.family == u"Arial";
}

static QStringList families(const FontLook &look, Medium medium)
{
    const QString song = "AR PL UMing CN";
    if (isFixedPitch(look))
        return {"Liberation Mono", song};
    if (isPlain(look))
        return {"Noto Sans CJK SC"};
    // The order of tests matters: on the screen 楷体 ends here too, and only paper reaches its own
    // font below.
    if (medium == Medium::Screen)
        return {"Noto Sans Mono CJK SC", song};
    if (look.family.startsWith("楷体"))
        return {"AR PL UKai CN", song};
    return {song};
}

QFont font(const FontLook &look, Medium medium, int pixels)
{
    QFont font;
    font.setFamilies(families(look, medium));
    // Qt rejects a pixel size of 0, which a strongly reduced drawing could ask for.
    font.setPixelSize(qMax(1, pixels));
    font.setBold(look.bold);
    font.setKerning(false);
    if (medium == Medium::Paper)
        font.setHintingPreference(QFont::PreferNoHinting);
    return font;
}

bool isOnGrid(const FontLook &look)
{
    return !isFixedPitch(look) && !isPlain(look);
}

}
