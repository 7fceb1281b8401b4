#include "datawindows/common/criteria.h"

#include "base/user_limits.h"
#include "datawindows/common/common.h"
#include "records/colors.h"

namespace {

struct Criterion {
    QString name;
    QString label;
    QString tag;
    int limit = 0;
    int typedLimit = 0;
    const RecordLayout *list = nullptr;
    QString listShows = {};
    QString condition = {};
    QString argument = {};
    ValueType type = ValueType::Text;
};

const QList<Criterion> &criteria()
{
    static const QList<Criterion> all = {
        {.name = "kprq",
         .label = "开票起始日期:",
         .tag = "请输入发票开具的起始日期！",
         .condition = "KPRQ >= ?",
         .argument = "adt_kprq_qs",
         .type = ValueType::DateTime},
        // The argument is the beginning of the day after, so that no moment of the last day is missed.
        {.name = "kpsj",
         .label = "开票终止日期:",
         .tag = "请输入发票开具的终止日期！",
         .condition = "KPRQ < ?",
         .argument = "adt_kprq_zz",
         .type = ValueType::DateTime},
        {.name = "jddm",
         .label = "发票代码:",
         .tag = "请输入发票代码，长度为０－１２位数字！",
         .limit = 16,
         .typedLimit = 12,
         .list = &d_lomt_cxfptj_jddm,
         .condition = "JDDM like ? escape '!'",
         .argument = "as_jddm"},
        {.name = "jdhm",
         .label = "发票起始号码:",
         .tag = "请输入开具发票的起始号码，长度为８位数字！",
         .limit = 8,
         .condition = "JDHM >= ?",
         .argument = "as_jdhm_qs"},
        {.name = "skm",
         .label = "发票终止号码:",
         .tag = "请输入开具发票的终止号码，长度为８位数字！",
         .limit = 8,
         .condition = "JDHM <= ?",
         .argument = "as_jdhm_zz"},
        {.name = "jqbh",
         .label = "机器编号:",
         .tag = "请输入开具发票的机器编号，长度为１２位数字！",
         .limit = 20,
         .typedLimit = 12,
         .list = &d_lomt_cxfptj_jqbh,
         .condition = "JQBH like ? escape '!'",
         .argument = "as_jqbh"},
        {.name = "shrsbh",
         .label = "收货人纳税人识别号:",
         .tag = "请输入收货人纳税人识别号，长度为 ０－２０位数字或字母！",
         .limit = 20,
         .list = &d_lomt_cxfptj_shrsbh,
         .listShows = "compute_shrsbh",
         .condition = "SHRSBH like ? escape '!'",
         .argument = "as_shrsbh"},
        {.name = "nsrsbh",
         .label = "收发方纳税人识别号:",
         .tag = "请输入收发方纳税人识别号，长度为 ０－２０位数字或字母！",
         .limit = 20,
         .list = &d_lomt_cxfptj_nsrsbh_nsrsbh,
         .listShows = "compute_nsrsbh",
         .condition = "(SHRSBH like ? escape '!' or FHRSBH like ? escape '!')",
         .argument = "as_nsrsbh"},
        {.name = "fhrsbh",
         .label = "发货人纳税人识别号:",
         .tag = "请输入发货人纳税人识别号，长度为０－２０位数字或字母！",
         .limit = 20,
         .list = &d_lomt_cxfptj_fhrsbh,
         .listShows = "compute_fhrsbh",
         .condition = "FHRSBH like ? escape '!'",
         .argument = "as_fhrsbh"},
        {.name = "cyrsbh",
         .label = "承运人纳税人识别号:",
         .tag = "请输入承运人纳税人识别号，长度为０－２０位数字或字母！",
         .limit = 20,
         .list = &d_lomt_cxfptj_cyrsbh,
         .listShows = "compute_cyrsbh",
         .condition = "CYRSBH like ? escape '!'",
         .argument = "as_cyrsbh"},
        {.name = "zgswjg_dm",
         .label = "主管税务机关代码:",
         .tag = "请输入主管税务机关代码，长度为０－１１位数字！",
         .limit = 20,
         .typedLimit = 11,
         .list = &d_lomt_cxfptj_zgswjg_dm,
         .listShows = "compute_zgswjg_dm",
         .condition = "ZGSWJG_DM like ? escape '!'",
         .argument = "as_zgswjg_dm"},
        {.name = "kpr",
         .label = "开票人:",
         .tag = "请输入开票人姓名！",
         .limit = 40,
         .typedLimit = longestUserName,
         .list = &d_lomt_cxfptj_kpr,
         .condition = "KPR like ? escape '!'",
         .argument = "as_kpr"},
        // "9" stands for all.
        {.name = "dkbz",
         .label = {},
         .tag = {},
         .condition = "? in (DKBZ, '9')",
         .argument = "as_dkbz"},
        {.name = "fpbz",
         .label = {},
         .tag = {},
         .condition = "? in (FPBZ, '9')",
         .argument = "as_fpbz"},
    };
    return all;
}

const Criterion &criterion(const QString &name)
{
    const auto named = [&name](const Criterion &criterion) { return criterion.name == name; };
    const auto found = std::find_if(criteria().begin(), criteria().end(), named);
    if (found == criteria().end())
        qFatal("criteria() in criteria.cpp lacks %s", qPrintable(name));
    return *found;
}

void addField(RecordLayout &form, const Criterion &criterion, int x, int y)
{
    constexpr int height = 72;
    ColumnLayout field = {.name = criterion.name, .type = criterion.type, .limit = criterion.limit,
                          .place = {x + 590, y, 699, height}, .align = Qt::AlignLeft | Qt::AlignVCenter,
                          .tabOrder = 10 * int(form.columns.size() + 1), .edit = EditStyle::Mask,
                          .typedLimit = criterion.typedLimit, .tag = criterion.tag};
    if (criterion.type == ValueType::DateTime) {
        field.format = field.mask = "yyyy-mm-dd";
    } else if (criterion.list) {
        field.edit = EditStyle::List;
        field.list = criterion.list;
        field.listStores = criterion.name;
        field.listShows = criterion.listShows;
    } else {
        field.mask = "########";
    }
    field.inputMethod = criterion.name == u"kpr";
    if (criterion.name == u"nsrsbh")
        field.name = "shrsbh";
    form.texts.append({.name = field.name + "_t", .text = criterion.label,
                       .place = {x, y, 549, height}, .font = {.color = colors::caption},
                       .align = Qt::AlignRight | Qt::AlignVCenter});
    form.columns.append(field);
}

}

static QStringList namesIn(const char *names)
{
    return QString::fromLatin1(names).split(u' ');
}

RecordLayout criteriaForm(const CriteriaForm &form)
{
    RecordLayout layout = {.name = form.name, .background = colors::window, .framed = false};
    const auto addSide = [&](const QStringList &names, int x) {
        int y = form.top;
        for (const QString &name : names) {
            addField(layout, criterion(name), x, y);
            y += form.lineHeight;
        }
        layout.detailHeight = qMax(layout.detailHeight, y);
    };
    addSide(namesIn(form.left), 41);
    addSide(namesIn(form.right), 1408);
    return layout;
}

CriteriaCondition criteriaCondition(const char *criteria)
{
    CriteriaCondition condition;
    QStringList parts;
    for (const QString &name : namesIn(criteria)) {
        const Criterion &part = criterion(name);
        parts.append(part.condition);
        condition.arguments.append(QList<ArgumentLayout>(part.condition.count(u'?'), {part.argument, part.type}));
    }
    condition.text = parts.join(" and ");
    return condition;
}

QString containing(const QString &text)
{
    return u'%' + QString(text).replace(u'!', "!!") + u'%';
}

QString containingLiterally(const QString &text)
{
    return u'%' + QString(text).replace(u'!', "!!").replace(u'%', "!%").replace(u'_', "!_") + u'%';
}
