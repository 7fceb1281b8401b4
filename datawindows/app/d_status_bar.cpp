#include "datawindows/app/app.h"

#include "records/colors.h"

static ColumnLayout cell(const QString &name, int x, int width)
{
    return {.name = name, .limit = 100, .place = {x + 30, 0, width - 30, 68}};
}

static PictureLayout picture(const QString &name, int x)
{
    return {.name = name, .file = ".\\image\\" + name + ".bmp",
            .place = {x + 24, 16, 56, 49}};
}

// Below the sheets; what it shows is written once a second.
const RecordLayout d_status_bar = {
    .name = "d_status_bar",
    .detailHeight = 80,
    .background = colors::window,
    .columns = {cell("department", 0, 1280), cell("user", 1280, 620),
                cell("sysdate", 1900, 1160), cell("systime", 3060, 560),
                cell("other", 3620, 1100)},
    .pictures = {picture("home", 0), picture("man", 1280),
                 picture("sun", 1900), picture("time", 3060),
                 picture("desk", 3620)},
};
