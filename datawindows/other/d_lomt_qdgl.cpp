/*
 * Builds a list of issued invoices and adds a summary band with the totals of its three amounts.
 * issuedList makes the list itself from the headings, places and widths given here.
 */
#include "datawindows/other/issued_list.h"
#include "datawindows/other/other.h"

// Each column starts 9 after the end of the one before, as 173 + 302 + 9 = 484, so a changed width
// moves all that follow.
static RecordLayout invoiceList()
{
    RecordLayout layout = issuedList("d_lomt_qdgl", 80,
                                     {{"serial", "序号", 9, 155, Qt::AlignHCenter},
                                      {"kprq", "开票日期", 173, 302, Qt::AlignHCenter},
                                      {"jqbh", "机器编号", 484, 357, Qt::AlignHCenter},
                                      {"jddm", "发票代码", 850, 357, Qt::AlignHCenter},
                                      {"jdhm", "发票号码", 1216, 256, Qt::AlignHCenter},
                                      {"shrsbh", "收货人纳税人识别号", 1481, 581},
                                      {"fhrsbh", "发货人纳税人识别号", 2071, 581},
                                      {"yfxj", "运费小计", 2661, 430, Qt::AlignRight},
                                      {"qtfyxj", "其他费用小计", 3100, 430, Qt::AlignRight},
                                      {"hj", "金额合计", 3539, 430, Qt::AlignRight},
                                      {"kpr", "开票人", 3978, 290},
                                      {"spf", "受票方", 4277, 210, Qt::AlignHCenter}});
    layout.summaryHeight = 80;
    // Stands under the column to the left of the first amount, with the same 2071 and 581.
    layout.texts.append({.name = "t_sum", .text = "合计：", .place = {2071, 8, 581, 64}, .band = Band::Summary,
                         .font = {.bold = true}, .align = Qt::AlignRight});
    // Each total repeats the position and width of its column and has to be moved with it.
    layout.computed += {columnSum("yfxj", {2661, 8, 430, 64}),
                        columnSum("qtfyxj", {3100, 8, 430, 64}),
                        columnSum("hj", {3539, 8, 430, 64})};
    return layout;
}

// What the disk recorded in a month, with totals that stay in sight.
const RecordLayout d_lomt_qdgl = invoiceList();
