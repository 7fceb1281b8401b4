/*
 * Chooses the message after a read. The error is looked at first, so that a failure isn't told as
 * an empty result.
 */
#include "common/query_outcome.h"

#include "records/record_store.h"
#include "windows/message_box.h"

void tellReadFailure(const QString &errorText)
{
    tell("出错信息", "读取数据失败！" + errorText);
}

void tellQueryOutcome(const RecordStore &store)
{
    if (!store.errorText().isEmpty())
        tellReadFailure(store.errorText());
    else if (store.rowCount() == 0)
        tell("提示信息", "没有找到符合条件的数据！");
}
