#include "app/w_xtgl_yhxx_yh.h"

#include "app/w_xtgl_yhxx.h"
#include "base/globals.h"
#include "base/user_limits.h"
#include "common/users.h"
#include "device/cipher.h"
#include "values/gbk.h"
#include "windows/message_box.h"
#include "windows/window_book.h"

PROGRAM_WINDOW(w_xtgl_yhxx_yh, WindowKind::Response)

w_xtgl_yhxx_yh::w_xtgl_yhxx_yh() : Window("增加用户", 1400, 1000)
{
    int y = 60;
    const auto addField = [&](const QString &text, auto addControl) {
        addCaption(text, {100, y, 400, 84}, Qt::AlignLeft);
        auto *control = addControl(QRect(500, y, 800, 84));
        y += 130;
        return control;
    };
    sle_id = addField("用户ＩＤ：", [this](const QRect &place) {
        return addIdEdit(place, "请输入用户ＩＤ！", longestUserId);
    });
    sle_name = addField("用户名称：", [this](const QRect &place) {
        return addEdit(place, "请输入用户名称，最多１０个汉字！", longestUserName);
    });
    ddlb_type = addField("用户类型：", [this](const QRect &place) {
        return add(new QComboBox, place, "请选择用户类型！");
    });
    ddlb_type->addItem("开票员", "2");
    ddlb_type->addItem("管理员", "1");
    const auto passwordEdit = [this](const QString &tag) {
        return [=, this](const QRect &place) { return addEdit(place.adjusted(0, 0, -380, 0), tag, longestPassword); };
    };
    addCaption(passwordLengthHint, {930, y, 370, 84});
    sle_password = addField("口　　令：", passwordEdit("请输入口令，最多８个字符！"));
    sle_repeated = addField("重复口令：", passwordEdit("请重复口令！"));
    sle_password->setEchoMode(QLineEdit::Password);
    sle_repeated->setEchoMode(QLineEdit::Password);

    auto *cb_ok = addButton("确定[&O]", {660, 760, 300, 92});
    auto *cb_cancel = addButton("取消[&C]", {1000, 760, 300, 92});
    connect(cb_ok, &QPushButton::clicked, this, &w_xtgl_yhxx_yh::save);
    connect(cb_cancel, &QPushButton::clicked, this, &Window::close);
}

void w_xtgl_yhxx_yh::open()
{
    if (isNew())
        return;
    setWindowTitle("重置口令");
    Values user;
    if (sqlca.selectRow("select YH_MC, YH_LX from QTYHXX where YH_ID = ?", {parameter},
                        {{ValueType::Text}, {ValueType::Text}}, user) > 0) {
        sle_name->setText(user[0].text());
        ddlb_type->setCurrentIndex(ddlb_type->findData(user[1].text()));
    }
    sle_id->setText(parameter);
    for (QWidget *control : std::initializer_list<QWidget *>{sle_id, sle_name, ddlb_type})
        control->setEnabled(false);
    sle_password->setFocus();
}

QString w_xtgl_yhxx_yh::fault(QLineEdit *&field) const
{
    field = sle_id;
    if (sle_id->text().isEmpty())
        return "用户ＩＤ不能为空！";
    Values row;
    if (isNew() && sqlca.selectRow("select YH_ID from QTYHXX where YH_ID = ?", {sle_id->text()},
                                   {{ValueType::Text}}, row) > 0)
        return "用户ＩＤ已经存在！";
    field = sle_name;
    if (isNew() && sle_name->text().isEmpty())
        return "用户名称不能为空！";
    field = sle_password;
    if (sle_password->text().isEmpty())
        return "口令不能为空！";
    if (sle_password->text() != sle_repeated->text())
        return "两次口令输入不一致！";
    return {};
}

void w_xtgl_yhxx_yh::save()
{
    sle_id->setText(trimBlanks(sle_id->text().toUpper()));
    sle_name->setText(trimBlanks(sle_name->text()));
    QLineEdit *field = nullptr;
    const QString text = fault(field);
    if (!text.isEmpty()) {
        tell("提示信息", text);
        focusAndSelect(field);
        return;
    }

    const QString id = sle_id->text();
    if (isNew() && !isNameFree(sle_name->text(), id)) {
        focusAndSelect(sle_name);
        return;
    }
    QString password = sle_password->text();
    if (!f_cipher_enc(password)) {
        tell("提示信息", "口令无法保存！", cipherFailureNote());
        focusAndSelect(sle_password);
        return;
    }
    const bool isSaved = isNew()
        ? w_xtgl_yhxx::saveChange(QString("增加%1%2").arg(ddlb_type->currentText(), id),
                                  "insert into QTYHXX (YH_ID, YH_MC, YH_KL, YH_LX, ISENTER, FPSYZS,"
                                                 " BSSYTS) values (?, ?, ?, ?, '1', 10, 5)",
                                  {id, sle_name->text(), password, ddlb_type->currentData().toString()})
        : w_xtgl_yhxx::saveChange(QString("重置用户%1的口令").arg(id),
                                  "update QTYHXX set YH_KL = ? where YH_ID = ?", {password, id});
    if (!isSaved)
        return;
    // Whoever is logged in proves it with this one from now on.
    if (id == gs_yh_id)
        gs_yh_kl = sle_password->text();
    answer = id;
    close();
}
