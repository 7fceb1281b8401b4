#include "datawindows/app/app.h"

#include "records/colors.h"

static ColumnLayout cell(const QString &name)
{
    return {.name = name, .limit = 100, .place = {30, 0, 600, 68}};
}

static PictureLayout picture(const QString &name)
{
    return {.name = name, .file = ".\\image\\" + name + ".bmp", .place = {24, 12, 56, 49}};
}

// Below the sheets; what it shows is written once a second. Places count from where a cell and its picture begin:
// its window shares the width out among them.
const RecordLayout d_status_bar = {
    .name = "d_status_bar",
    .detailHeight = 80,
    .background = colors::window,
    .columns = {cell("department"), cell("user"), cell("sysdate"), cell("systime"), cell("other")},
    .pictures = {picture("home"), picture("man"), picture("sun"), picture("time"), picture("desk")},
};
