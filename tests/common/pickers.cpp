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
    const char16_t *const parties[][4] = {
        {u"4", u"330000000000001", u"丁公司", u"661500000777"}, {u"1", u"110000000000001", u"甲公司", u"661500000777"},
        {u"2", u"220000000000001", u"乙公司", u"661500000777"}, {u"3", u"440000000000001", u"承运人", u"661500000777"},
        {u"5", u"550000000000001", u"旧公司", u"661500000777"}, {u"1", u"660000000000001", u"别处", u"661500000999"},
    };
    for (const auto &party : parties)
        ASSERT_EQ(sqlca.execute(u"insert into QTNSRSBH values (?, ?, ?, ?)"_qs,
                                {party[0], party[1], party[2], party[3]}), 1);

    EXPECT_EQ(offered(d_lomt_fpkj_nsrsbh, u"nsrsbh"_qs, u"1"_qs),
              QStringList({u"110000000000001"_qs, u"330000000000001"_qs}));
    EXPECT_EQ(offered(d_lomt_fpkj_nsrsbh, u"nsrsbh"_qs, u"2"_qs),
              QStringList({u"220000000000001"_qs, u"330000000000001"_qs}));

    RecordStore store(d_lomt_fpkj_nsrsbh);
    store.retrieve({u"1", u"661500000777"});
    EXPECT_EQ(d_lomt_fpkj_nsrsbh.computed.first().compute(store, 1).text(), u"110000000000001       甲公司"_qs);
}

TEST_F(PickerTest, ItemNamesComeByClass)
{
    const char16_t *const items[][3] = {{u"011", u"steel", u"661500000777"},
                                        {u"011", u"coal", u"661500000777"},
                                        {u"012", u"loading", u"661500000777"},
                                        {u"011", u"elsewhere", u"661500000999"}};
    for (const auto &item : items)
        ASSERT_EQ(sqlca.execute(u"insert into QTXMLB values (?, ?, ?)"_qs, {item[0], item[1], item[2]}), 1);

    EXPECT_EQ(offered(d_lomt_fpkj_xmlb, u"xmmc"_qs, u"011"_qs), QStringList({u"coal"_qs, u"steel"_qs}));
    EXPECT_EQ(offered(d_lomt_fpkj_xmlb, u"xmmc"_qs, u"012"_qs), QStringList({u"loading"_qs}));
}
