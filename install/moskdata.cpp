// Works on the database of the installation in $MOSK_HOME.
//
//   moskdata source            creates the data source in ini/odbc.ini if it is missing, and prints whether it leads
//                              to the installation's "own" mosk.db or to an "other" database
//   moskdata invoices COUNT    adds plausible invoices, to see how lists behave when there are many; only if MOSK_HOME
//                              is set, because nobody wants them among the real ones

#include "base/codes.h"
#include "database/data_source.h"
#include "settings/ini_file.h"
#include "settings/installation.h"

#include <QCoreApplication>
#include <QFileInfo>
#include <QTextStream>

#include <algorithm>
#include <array>
#include <random>

namespace {

int fail(const QString &text)
{
    QTextStream(stderr) << "moskdata: " << text << Qt::endl;
    return 1;
}

// The file itself may be missing, and its folder may have several names.
bool hasOwnDatabase()
{
    const QString named = data_source::settings().database.trimmed();
    const QFileInfo database(IniFile(installation::path("ini/odbc.ini"))
                                 .text(named.isEmpty() ? data_source::defaultName : named, "Database", {}));
    return database.fileName() == "mosk.db" && QFileInfo(database.path()) == QFileInfo(installation::folder());
}

constexpr std::array cities = {u"哈尔滨", u"大连", u"北京", u"天津", u"青岛", u"上海", u"武汉", u"成都", u"西安", u"广州"};
constexpr std::array trades = {u"煤炭", u"粮油", u"建材", u"水产", u"商贸", u"机电", u"化工", u"木业"};
constexpr std::array goods = {u"煤炭", u"粮食", u"钢材", u"水泥", u"木材", u"冷冻水产", u"化肥", u"机电产品"};
constexpr std::array fees = {u"装卸费", u"保险费", u"仓储费", u"过路费"};
constexpr std::array clerks = {u"开票员", u"王丽", u"李强", u"张敏", u"刘洋"};

class Invoices {
public:
    bool add(int count)
    {
        Values last;
        if (sqlca.selectRow("select max(JDHM) from BDQMRLXVDCNZK where JDDM = ?", {code},
                            {{ValueType::Text}}, last) < 0)
            return false;
        const int first = last.value(0).text().toInt() + 1;
        // Three years of working days up to yesterday, in the order of issue.
        const QDate begin = QDate::currentDate().addYears(-3);
        constexpr int workingDay = 10 * 60 * 60;
        const qint64 seconds = begin.daysTo(QDate::currentDate()) * workingDay;

        UnitOfWork work(sqlca);
        for (int i = 0; i < count; ++i) {
            const qint64 at = seconds * i / count;
            if (!addOne(first + i, QDateTime(begin.addDays(at / workingDay), QTime(8, 0).addSecs(at % workingDay))))
                return false;
        }
        return work.commit();
    }

private:
    int random(int below) { return int(m_random() % unsigned(below)); }

    template <typename Texts> QString one(const Texts &texts)
    {
        return QString::fromUtf16(texts[random(int(texts.size()))]);
    }

    struct Party {
        QString name, id;
    };

    Party party()
    {
        const int city = random(int(cities.size()));
        const int trade = random(int(trades.size()));
        const int number = random(20);
        return {QString::fromUtf16(cities[city]) + QString::fromUtf16(trades[trade])
                    + QString("第%1有限公司").arg(number + 1),
                QString("%1").arg(110101000000000 + city * 10000 + trade * 100 + number)};
    }

    bool addOne(int sequence, const QDateTime &time)
    {
        const QString number = QString("%1").arg(sequence, 8, 10, QLatin1Char('0'));
        const int kind = random(100); // a few are voided, a few negative
        const QString mark =
            kind < 3 ? invoice_kind::voided : kind < 5 ? invoice_kind::negative : invoice_kind::positive;
        const int sign = kind >= 3 && kind < 5 ? -1 : 1;

        Decimal freight(0), others(0);
        std::array<int, goods.size()> order{0, 1, 2, 3, 4, 5, 6, 7};
        std::shuffle(order.begin(), order.end(), m_random);
        for (int line = 1, lines = 1 + random(2); line <= lines; ++line) {
            const Decimal quantity = Decimal::fromUnits(10 + random(400), 1);
            const Decimal rate = Decimal::fromUnits(5 + random(60), 2);
            const Decimal distance(50 + random(900));
            const Decimal amount = (quantity * rate * distance * Decimal(sign)).rounded(2);
            freight += amount;
            if (sqlca.execute("insert into BDQMRLXVDCNZKYSXM values (?,?,?,?,?,?,?,?)",
                              {code, number, QString::fromUtf16(goods[order[line]]), quantity, rate, distance, amount,
                               line}) != 1)
                return false;
        }
        if (random(3) == 0) {
            others = Decimal::fromUnits(sign * (1000 + random(50000)), 2);
            if (sqlca.execute("insert into BDQMRLXVDCNZKQTXM values (?,?,?,?,?)",
                              {code, number, one(fees), others, 1}) != 1)
                return false;
        }

        const Party consignee = party(), consignor = party();
        const QDateTime day(time.date(), QTime(0, 0));
        const bool voided = mark == invoice_kind::voided;
        const QString clerk = one(clerks);
        return sqlca.execute("insert into BDQMRLXVDCNZK (JDDM, JDHM, JQBH, KPRQ, KPSJ, SKM, SHR, SHRSBH, FHR, FHRSBH,"
                             " CYR, CYRSBH, ZGSWJG_MC, ZGSWJG_DM, YFXJ, QTFYXJ, HJ, BZ, KPR, SPF, DKBZ, FPBZ, ZFRQ,"
                             " ZFSJ, ZFR, TPDM, TPHM) values (?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?)",
                             {code, number, "661100000001", day, time,
                              QString::number(m_random() % 0xffffffffu, 16).toUpper().repeated(18).left(144),
                              consignee.name, consignee.id, consignor.name, consignor.id,
                              "示例运输公司", "110101000000001",
                              "示例税务局", "11101010000", freight, others,
                              freight + others, Value(), clerk, QString::number(1 + random(2)),
                              QString::number(random(2)), mark, voided ? Value(day) : Value(),
                              voided ? Value(time) : Value(), voided ? Value(clerk) : Value(),
                              sign < 0 ? Value(code) : Value(),
                              sign < 0 ? Value("00000001") : Value()}) == 1;
    }

    const QString code = "110000610009";
    std::mt19937 m_random{1};
};

}

int main(int count, char **texts)
{
    const QCoreApplication application(count, texts);
    const QStringList arguments = application.arguments().mid(1);
    const int invoices = arguments.value(1).toInt();
    const bool fill = arguments.value(0) == u"invoices" && invoices > 0;
    if (!fill && arguments != QStringList("source"))
        return fail("usage: moskdata source | invoices COUNT");
    if (fill && qEnvironmentVariableIsEmpty("MOSK_HOME"))
        return fail("MOSK_HOME must name the installation that takes made-up invoices");

    if (!data_source::prepare())
        return fail(installation::path("ini/odbc.ini") + " can't be written");
    if (!fill) {
        QTextStream(stdout) << (hasOwnDatabase() ? "own" : "other") << Qt::endl;
        return 0;
    }
    sqlca.settings = data_source::settings();
    if (!sqlca.connect() || !Invoices().add(invoices))
        return fail(sqlca.errorText());
    return 0;
}
