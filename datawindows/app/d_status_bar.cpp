#include "datawindows/app/app.h"

static ColumnLayout cell(const QString &name, int x, int width)
{
    return {.name = name, .limit = 100, .place = {x + 30, 0, width - 30, 68}};
}

static PictureLayout picture(const QString &name, int x)
{
    return {.name = name, .file = QStringLiteral(".\\image\\") + name + QStringLiteral(".bmp"),
            .place = {x + 24, 16, 56, 49}};
}

// Below the sheets; what it shows is written once a second.
const RecordLayout d_status_bar = {
    .name = QStringLiteral("d_status_bar"),
    .detailHeight = 80,
    .background = QColor(0xf1, 0xf4, 0xf6),
    .columns = {cell(QStringLiteral("department"), 0, 1280), cell(QStringLiteral("user"), 1280, 620),
                cell(QStringLiteral("sysdate"), 1900, 1160), cell(QStringLiteral("systime"), 3060, 560),
                cell(QStringLiteral("other"), 3620, 1100)},
    .pictures = {picture(QStringLiteral("home"), 0), picture(QStringLiteral("man"), 1280),
                 picture(QStringLiteral("sun"), 1900), picture(QStringLiteral("time"), 3060),
                 picture(QStringLiteral("desk"), 3620)},
};
