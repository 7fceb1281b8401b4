/*
 * Fills two pairs of global arrays in which a name and its title share an index: windows with
 * their page titles, and tables with their Chinese names. Both functions overwrite the arrays
 * completely, so a repeated call gives the same result. They have to run before the titles are
 * looked up, as w_lomt_back does by the name of the active sheet.
 */
#include "app/name_tables.h"

#include "base/globals.h"

#include <iterator>
#include <utility>

// Stands in every entry that no window takes, entry 1 included, which wf_page falls back on.
static const QString mainPage = "Varnel统一发票开票软件主界面";

// Entry 1 is the main page's own.
static const std::pair<const char *, const char *> pages[] = {
    {"w_lomt_fpkj", "正数Varnel统一发票开具"},
    {"w_lomt_fpzfsj", "已开具Varnel统一发票作废"},
    {"w_lomt_fpzfzz", "空白Varnel统一发票作废"},
    {"w_lomt_fptp", "负数Varnel统一发票开具"},
    {"w_lomt_cxfpcomplex", "组合查询"},
    {"w_lomt_cxfpdxx", "发票段信息查询"},
    {"w_lomt_cxfphm", "发票号码查询"},
    {"w_lomt_cxfpkjrq", "开具日期查询"},
    {"w_lomt_cxfpkpr", "开票人查询"},
    {"w_lomt_cxfpmx", "Varnel统一发票明细"},
    {"w_lomt_cxfpzfr", "作废人查询"},
    {"w_lomt_cxfpzfrq", "作废日期查询"},
    {"w_lomt_cxjksj", "监控数据查询"},
    {"w_lomt_cxyhjbxx", "用户基本信息查询"},
    {"w_lomt_tjfpcyrsbh", "承运人统计"},
    {"w_lomt_tjfpfhrsbh", "发货人统计"},
    {"w_lomt_tjfpfpdm", "代码统计"},
    {"w_lomt_tjfpkjrq", "日期统计"},
    {"w_lomt_tjfpsdfx", "实点分析统计"},
    {"w_lomt_tjfpshrsbh", "收货人统计"},
    {"w_lomt_about", "关于"},
    {"w_lomt_cyxxgl", "常用信息管理"},
    {"w_lomt_cyxxgl_yhxx", "身份验证"},
    {"w_lomt_dysz", "打印边界设置"},
    {"w_lomt_qdgl", "Varnel统一发票清单"},
    {"w_lomt_qdgl_dyyl", "Varnel统一发票清单打印预览"},
    {"w_lomt_xtgl_bfhf", "数据备份与恢复"},
    {"w_lomt_xtgl_sjhb", "交换发票数据"},
    {"w_lomt_xxjhgl_hfmxsj", "恢复明细数据"},
    {"w_lomt_xxjhgl_hfmxsj_cxfpmx", "Varnel统一发票明细"},
    {"w_lomt_xxjhgl_hzbg", "汇总与变更"},
    {"w_toolbars", "工具条管理"},
    {"w_xtgl_rqsj", "日期和时间"},
    {"w_xtgl_rzgl", "日志管理"},
    {"w_xtgl_yhxx", "用户管理"},
    {"w_lomt_fpbd", "Varnel统一发票补打"},
    {"w_lomt_tjfpnsrsbh", "纳税人识别号统计"},
    {"w_lomt_cxfpnsrsbh", "纳税人识别号查询"},
};
static constexpr int firstPage = 2;
// The 38 pages from entry 2 on take the entries 2 to 39, so the array needs at least 40. A row too
// many stops the build instead of writing past the end.
static_assert(firstPage + std::size(pages) <= gs_lomt_pagename_english.size());

static const std::pair<const char *, const char *> tables[] = {
    {"BDQMRLXVDCNZK", "Varnel统一发票"},
    {"BDQMRLXVDCNZKYSXM", "Varnel统一发票——运输项目"},
    {"BDQMRLXVDCNZKQTXM", "Varnel统一发票——其他项目"},
    {"QTYHXX", "用户信息"},
    {"QTNSRSBH", "纳税人识别号"},
    {"QTXMLB", "项目列表"},
};
// Six tables take the entries 1 to 6; entry 0 stays out of use, hence the 1.
static_assert(1 + std::size(tables) <= gs_lomt_tablename_english.size());

// Fills first and then writes the known pages over it, so nothing is left from an earlier call.
void wf_setup_pagename()
{
    gs_lomt_pagename_english.fill("");
    gs_lomt_pagename_chinese.fill(mainPage);
    int entry = firstPage;
    for (const auto &[name, title] : pages) {
        gs_lomt_pagename_english[entry] = QString::fromLatin1(name);
        // The index moves on only here, after both arrays have been written at the same place.
        gs_lomt_pagename_chinese[entry++] = QString::fromUtf8(title);
    }
}

// Works like wf_setup_pagename, but counts from 1, as no entry is kept for a main page.
void wf_setup_tablename()
{
    gs_lomt_tablename_english.fill("");
    gs_lomt_tablename_chinese.fill("");
    int entry = 1;
    for (const auto &[name, title] : tables) {
        gs_lomt_tablename_english[entry] = QString::fromLatin1(name);
        gs_lomt_tablename_chinese[entry++] = QString::fromUtf8(title);
    }
}
