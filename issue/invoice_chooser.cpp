#include "issue/invoice_chooser.h"

#include "base/code_text.h"
#include "base/globals.h"
#include "records/colors.h"
#include "records/layout_units.h"
#include "windows/look.h"
#include "windows/message_box.h"
#include "windows/selecting_edit.h"
#include "windows/window.h"

#include <QEvent>
#include <QHBoxLayout>
#include <QLabel>

namespace {

QComboBox *codeBox(int digits, int width, const QString &tag)
{
    auto *box = new QComboBox;
    box->setLineEdit(new SelectingEdit(EntryRule::digits(digits)));
    box->setInsertPolicy(QComboBox::NoInsert);
    // What is typed stays as it is typed.
    box->setCompleter(nullptr);
    box->setFixedSize(units::toPixelsX(width), units::toPixelsY(84));
    setTag(box, tag);
    return box;
}

QLabel *captionOf(const QString &text)
{
    auto *label = new QLabel(text);
    look::setTextColor(label, colors::caption);
    return label;
}

// Each text once, in order.
void offer(QComboBox *box, const std::array<QString, 101> &texts)
{
    QStringList entries(texts.begin() + 1, texts.begin() + 1 + gl_fpds);
    entries.removeDuplicates();
    entries.sort();
    const QString typed = box->currentText();
    box->clear();
    box->addItems(entries);
    box->setCurrentIndex(-1);
    box->setEditText(typed);
}

void complete(QComboBox *box, const std::array<QString, 101> &texts, const QString &partner,
              const std::array<QString, 101> &partners)
{
    if (!box->currentText().isEmpty())
        return;
    for (int segment = 1; segment <= gl_fpds; ++segment) {
        if (partners[segment] == partner) {
            box->setEditText(texts[segment]);
            return;
        }
    }
}

}

InvoiceChooser::InvoiceChooser(const QString &caption)
    : ddlb_fpdm(codeBox(12, 535, "请输入发票代码，长度为１２位数字！"))
    , ddlb_fphm(codeBox(8, 402, "请输入发票号码，长度为８位数字！"))
    , cb_query(new QPushButton("查询[&Q]"))
{
    setTag(cb_query, "查询Varnel统一发票明细！");
    cb_query->setFixedSize(units::toPixelsX(290), units::toPixelsY(84));

    auto *line = new QHBoxLayout(this);
    line->setContentsMargins(0, 0, 0, 0);
    line->setSpacing(units::toPixelsX(18));
    line->addWidget(captionOf(caption));
    line->addWidget(ddlb_fpdm);
    line->addSpacing(units::toPixelsX(73));
    line->addWidget(captionOf("发票号码："));
    line->addWidget(ddlb_fphm);
    line->addSpacing(units::toPixelsX(40));
    line->addWidget(cb_query);
    line->addStretch();

    for (QComboBox *box : {ddlb_fpdm, ddlb_fphm}) {
        box->installEventFilter(this);
        connect(box, &QComboBox::activated, this, [this, box] {
            fphmxx_show(box == ddlb_fpdm ? 0 : 1);
            // It fills the box, so that nothing could be typed behind it. An entry that was typed counts as picked, too,
            // once the focus has gone on.
            if (box->hasFocus())
                focusAndSelect(box);
        });
    }
    connect(cb_query, &QPushButton::clicked, this, &InvoiceChooser::query);
}

void InvoiceChooser::fphmxx_initialize()
{
    if (gl_fpds <= 0)
        return;
    offer(ddlb_fpdm, gs_fpdm);
    offer(ddlb_fphm, gs_fphm);
}

void InvoiceChooser::clear()
{
    ddlb_fpdm->setEditText({});
    ddlb_fphm->setEditText({});
}

void InvoiceChooser::fphmxx_show(int ai_type)
{
    if (ai_type == 0)
        complete(ddlb_fphm, gs_fphm, ddlb_fpdm->currentText(), gs_fpdm);
    else
        complete(ddlb_fpdm, gs_fpdm, ddlb_fphm->currentText(), gs_fphm);
}

bool InvoiceChooser::eventFilter(QObject *watched, QEvent *event)
{
    auto *box = static_cast<QComboBox *>(watched);
    if (event->type() == QEvent::FocusOut)
        fphmxx_show(box == ddlb_fpdm ? 0 : 1);
    return false;
}

void InvoiceChooser::query()
{
    // Its shortcut leaves the focus in the box that was typed in last.
    fphmxx_show(0);
    fphmxx_show(1);
    if (!ask("确认信息", "是否查询？"))
        return;

    const QString code = ddlb_fpdm->currentText();
    const QString number = ddlb_fphm->currentText();
    if (!isDigits(code, 12)) {
        tell("出错信息", "发票代码位数固定为１２位！");
        focusAndSelect(ddlb_fpdm);
        return;
    }
    if (!isDigits(number, 8)) {
        tell("出错信息", "发票号码位数固定为８位！");
        focusAndSelect(ddlb_fphm);
        return;
    }
    emit chosen(code, number);
}
