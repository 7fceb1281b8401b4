#pragma once

#include "records/record_view.h"

#include <QCheckBox>
#include <QGroupBox>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QRadioButton>

// A sheet lies in the frame and is listed in its window menu. A popup stands over the frame beside it,
// a response window keeps the others from being used until it closes.
enum class WindowKind { Sheet, Popup, Response };

// A window of the program, opened by name. Places are in layout units.
class Window : public QWidget {
    Q_OBJECT

public:
    Window(const QString &title, int width, int height);

    // The text that it was opened with.
    QString parameter;

    // Once, after the window exists and before it is shown: fills it and sets the first focus.
    virtual void open() {}
    // The window was opened again while it was open; it has come to the front.
    virtual void openedAgain() {}
    // False keeps the window open.
    virtual bool closeQuery() { return true; }
    virtual void closed() {}
    // The keys that no record view used. The usual rule: Down and Page Down move on, Up and Page Up back,
    // Enter clicks a focused button, else moves on. True if the key is dealt with.
    virtual bool keyDown(int key);

    int designedWidth() const { return m_width; }
    int designedHeight() const { return m_height; }
    // Puts the window's corner at layout units of the frame's room (a sheet) or of the screen.
    void moveTo(int x, int y);

protected:
    // Controls in the order of their creation; tag is the text of the control's tip.
    RecordView *addView(const RecordLayout &layout, const QRect &place, const QString &tag = {});
    QPushButton *addButton(const QString &text, const QRect &place, const QString &tag = {});
    QRadioButton *addRadioButton(const QString &text, const QRect &place, const QString &tag = {});
    QCheckBox *addCheckBox(const QString &text, const QRect &place, const QString &tag = {});
    QLabel *addLabel(const QString &text, const QRect &place);
    QLineEdit *addEdit(const QRect &place, const QString &tag = {});
    QGroupBox *addGroupBox(const QString &text, const QRect &place);
    // Any other control.
    template <class Control> Control *add(Control *control, const QRect &place, const QString &tag = {})
    {
        prepare(control, place, tag);
        return control;
    }

    // Tab goes through the controls in this order, and through no others.
    void setTabSequence(const QList<QWidget *> &controls);

private:
    void prepare(QWidget *control, const QRect &place, const QString &tag);

    int m_width;
    int m_height;
};

// The text given as tag when the control was added.
QString tagOf(const QWidget *control);
