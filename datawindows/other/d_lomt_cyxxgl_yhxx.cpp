/*
 * Lays out the form for a single user's record as seven lines, each a label with a boxed field
 * beside it. field and label work out their places from the same line number, so a pair stays
 * level when the spacing changes.
 */
#include "base/user_limits.h"
#include "datawindows/other/other.h"
#include "records/colors.h"

static constexpr int firstLine = 110;
static constexpr int linePitch = 130;

// The hint on the password's length is placed from this too: adjusted by 930 and 430, the span
// from 1120 to 2020 becomes 2050 to 2450.
static QRect field(int line)
{
    return {1120, firstLine + line * linePitch, 900, 84};
}

// Starts 10 lower than the field, as a label of 64 is then centred on its 84. It ends at 1090, 30
// before the field.
static TextLayout label(const QString &column, const QString &text, int line)
{
    return {.name = column + "_t", .text = text, .place = {150, firstLine + line * linePitch + 10, 940, 64},
            .font = {.color = colors::caption}, .align = Qt::AlignRight};
}

// One user's record. The password's cell never shows what it holds, and it isn't written with the others.
const RecordLayout d_lomt_cyxxgl_yhxx = {
    .name = "d_lomt_cyxxgl_yhxx",
    .from = "QTYHXX where YH_ID = ?",
    .arguments = {{"as_yh_id"}},
    .updateTable = "QTYHXX",
    .detailHeight = 1100,
    .background = colors::window,
    .framed = false,
    .columns = {{.name = "yh_id", .limit = longestUserId, .key = true, .place = field(0), .border = Border::Box},
                {.name = "yh_mc", .limit = 40, .place = field(1), .border = Border::Box, .tabOrder = 10,
                 .typedLimit = longestUserName},
                {.name = "yh_kl", .limit = longestPassword, .updatable = false, .place = field(2),
                 .border = Border::Box, .format = "*********", .tabOrder = 20, .secret = true},
                {.name = "yh_lx", .limit = 1, .place = field(3), .border = Border::Box, .edit = EditStyle::Choice,
                 .codes = {{"1", "管理员"}, {"2", "开票员"}}},
                {.name = "isenter", .limit = 1, .place = field(4), .border = Border::Box, .tabOrder = 30,
                 .edit = EditStyle::Choice, .codes = {{"1", "代替"}, {"0", "不代替"}}},
                {.name = "fpsyzs", .type = ValueType::Number, .place = field(5), .border = Border::Box,
                 .tabOrder = 40, .edit = EditStyle::Mask, .mask = "##"},
                {.name = "bssyts", .type = ValueType::Number, .place = field(6), .border = Border::Box,
                 .tabOrder = 50, .edit = EditStyle::Mask, .mask = "##"}},
    .texts = {label("yh_id", "用户ＩＤ：", 0), label("yh_mc", "用户名称：", 1), label("yh_kl", "用户口令：", 2),
              label("yh_lx", "用户类型：", 3), label("isenter", "是否用回车键代替Tab键：", 4),
              label("fpsyzs", "发票剩余张数提示（张）：", 5), label("bssyts", "报税剩余天数提示（天）：", 6),
              {.name = "t_length", .text = passwordLengthHint, .place = field(2).adjusted(930, 0, 430, 0),
               .font = {.color = colors::caption}}},
};
