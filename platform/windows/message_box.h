#pragma once

#include <QList>
#include <QString>

// Every message box of the program goes through these two functions.
// "错误信息" and "出错信息" show the stop icon, all other titles the question icon.
// The note stands below the text, and tells what the text doesn't: which file, which invoices, what to do next.

void tell(const QString &title, const QString &text, const QString &note = {});

// Yes or No, with No preselected; true for Yes.
bool ask(const QString &title, const QString &text, const QString &note = {});

struct ShownBox {
    QString title;
    QString text;
    bool question = false;
    QString note = {};

    friend bool operator==(const ShownBox &, const ShownBox &) = default;
};

// For tests: while one exists, boxes are recorded instead of shown. Questions take the answers in turn, then No.
class MessageBoxRecorder {
public:
    explicit MessageBoxRecorder(QList<bool> answers = {});
    ~MessageBoxRecorder();
    MessageBoxRecorder(const MessageBoxRecorder &) = delete;
    MessageBoxRecorder &operator=(const MessageBoxRecorder &) = delete;

    QList<bool> answers;
    QList<ShownBox> shown;
    // The texts alone, for short checks.
    QStringList texts() const;

private:
    MessageBoxRecorder *m_before;
};
