/*
 * Fills the tables of parties and item names and checks what the two picker layouts offer from
 * them. offered() retrieves a layout for one kind and the number 661500000777, and returns a
 * column in the order of the rows. Rows under another number are planted beside the wanted ones
 * and must not turn up.
 */
#include "datawindows/common/common.h"
#include "records/record_store.h"

#include "support/installation.h"
#include "support/print.h"

namespace {

class PickerTest : public InstallationTest {
protected:
    QStringList offered(const RecordLayout &layout, const QString &column, const QString &kind)
    {
        RecordStore store(layout);
        // A negative result is a failure; 0 only means that nothing was found.
        EXPECT_GE(store.retrieve({kind, u"661500000777"}), 0) << store.errorText().toStdString();
        QStringList texts;
        for (int row = 1; row <= store.rowCount(); ++row)
            texts.append(store.text(row, column));
        return texts;
    }
};

}

TEST_F(PickerTest, PartiesOfSeveralRolesStandInBothLists)
{
    // Kind 4 belongs in both lists, 1 only in the first and 2 only in the second; 3 and 5 belong
    // in neither. The last party has kind 1 but another number at the end, so it stays out as
    // well.
    const char16_t *const parties[][4] = {
        {u"4", u"330000000000001", u"丁公司", u"661500000777"}, {u"1", u"110000000000001", u"甲公司", u"661500000777"},
        {u"2", u"220000000000001", u"乙公司", u"661500000777"}, {u"3", u"440000000000001", u"承运人", u"661500000777"},
        {u"5", u"550000000000001", u"旧公司", u"661500000777"}, {u"1", u"660000000000001", u"别处", u"661500000999"},
    };
    for (const auto &party : parties)
        ASSERT_EQ(sqlca.execute("insert into QTNSRSBH values (?, ?, ?, ?)",
                                {party[0], party[1], party[2], party[3]}), 1);

    // 330000000000001 was inserted first but comes second, so the list is sorted by nsrsbh.
    EXPECT_EQ(offered(d_lomt_fpkj_nsrsbh, "nsrsbh", "1"),
              QStringList({"110000000000001", "330000000000001"}));
    EXPECT_EQ(offered(d_lomt_fpkj_nsrsbh, "nsrsbh", "2"),
              QStringList({"220000000000001", "330000000000001"}));

    RecordStore store(d_lomt_fpkj_nsrsbh);
    store.retrieve({u"1", u"661500000777"});
    // The computed text joins number and name of a row, with blanks between them. Row 1 is the
    // party with the lowest number.
    EXPECT_EQ(d_lomt_fpkj_nsrsbh.computed.first().compute(store, 1).text(), "110000000000001       甲公司");
}

TEST_F(PickerTest, ItemNamesComeByClass)
{
    // steel goes in before coal but has to come out after it.
    const char16_t *const items[][3] = {{u"011", u"steel", u"661500000777"},
                                        {u"011", u"coal", u"661500000777"},
                                        {u"012", u"loading", u"661500000777"},
                                        {u"011", u"elsewhere", u"661500000999"}};
    for (const auto &item : items)
        ASSERT_EQ(sqlca.execute("insert into QTXMLB values (?, ?, ?)", {item[0], item[1], item[2]}), 1);

    EXPECT_EQ(offered(d_lomt_fpkj_xmlb, "xmmc", "011"), QStringList({"coal", "steel"}));
    EXPECT_EQ(offered(d_lomt_fpkj_xmlb, "xmmc", "012"), QStringList({"loading"}));
}

// By pinyin the names run huafei, jiancai, lengdong, wujin. They are inserted in the order of
// their Unicode values, so neither a plain comparison of characters nor the order of insertion
// would give the expected list.
TEST_F(PickerTest, ItemNamesStandInTheOrderOfTheirPinyin)
{
    for (const QString name : {"五金", "冷冻水产", "化肥", "建材"})
        ASSERT_EQ(sqlca.execute("insert into QTXMLB values ('011', ?, '661500000777')", {name}), 1);
    EXPECT_EQ(offered(d_lomt_fpkj_xmlb, "xmmc", "011"), QStringList({"化肥", "建材", "冷冻水产", "五金"}));
}
