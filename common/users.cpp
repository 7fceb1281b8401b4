#include "common/users.h"

#include "base/codes.h"
#include "base/globals.h"
#include "common/query_outcome.h"
#include "database/transaction.h"
#include "windows/message_box.h"

// Blanks, case and the width of letters tell no two people apart.
static QString asRead(const QString &name)
{
    return name.normalized(QString::NormalizationForm_KC).toCaseFolded().simplified().remove(' ');
}

bool isNameFree(const QString &name, const QString &id)
{
    bool isTaken = false;
    const int count = sqlca.select("select YH_MC from QTYHXX where YH_ID <> ?", {id}, {{}}, [&](Values &user) {
        isTaken = asRead(user[0].text()) == asRead(name);
        return !isTaken;
    });
    if (count < 0)
        tellReadFailure(sqlca.errorText());
    else if (isTaken)
        tell("错误信息", "用户名称已经存在！", "发票上的开票人和作废人就是用户名称，不能与其他用户相同。");
    return count >= 0 && !isTaken;
}

bool isStillAdministrator()
{
    bool isOne = false;
    const int count = sqlca.select("select YH_ID, YH_LX from QTYHXX", {}, {{}, {}}, [&isOne](Values &user) {
        isOne = user[0].text() == gs_yh_id && user[1].text() == user_type::administrator;
        return !isOne;
    });
    // A table that has lost all its rows has dismissed nobody, and must be filled again.
    if (isOne || count == 0)
        return true;
    if (count < 0)
        tellReadFailure(sqlca.errorText());
    else
        tell("错误信息", "您已经不是管理员，无权更改用户！", "用户" + gs_yh_id + "在本次登录之后已被改为开票员或被删除。");
    return false;
}
