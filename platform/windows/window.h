#pragma once

#include "records/record_view.h"

#include <QCheckBox>
#include <QGroupBox>
#include <QHash>
#include <QLabel>
#include <QLineEdit>
#include <QPointer>
#include <QPushButton>
#include <QRadioButton>

#include <optional>

// A sheet lies in the frame and is listed in its window menu. A popup stands over the frame beside it,
// a response window keeps the others from being used until it closes. Esc closes both, as their close box does.
enum class WindowKind { Sheet, Popup, Response };

// A window of the program, opened by name. Places are in layout units.
class Window : public QWidget {
    Q_OBJECT

public:
    // The designed height of a window includes it.
    static constexpr int titleBarHeight = 92;

    Window(const QString &title, int width, int height);

    // The text that it was opened with.
    QString parameter;
    // What a response window hands back to the one that opened it.
    QString answer;

    // Once, after the window exists and before it is shown: fills it and sets the first focus.
    virtual void open() {}
    // The window was opened again while it was open; it has come to the front.
    virtual void openedAgain() {}
    // False keeps the window open.
    virtual bool closeQuery() { return true; }
    virtual void closed() {}
    // The keys that no record view used. The usual rule: Down and Page Down move on, Up and Page Up back,
    // Enter clicks a focused button, does nothing on radio buttons and check boxes, else moves on.
    // True if the key is dealt with; else the control gets it.
    virtual bool keyDown(int key);

    // Asks closeQuery() first. It closes a sheet as a whole, where QWidget's own would leave its frame.
    bool close();

    // Takes from the frame's room what its list or charts can use; a form keeps its size. A sheet also takes its place.
    void takeRoom();

    void focusFirst() { focusNextPrevChild(true); }
    void groupRadioButtons();

signals:
    // Just before closed(), for others than the window itself.
    void gone();

protected:
    // For the constructor of a window over the frame that has no title bar.
    void setFrameless();

    // Controls in the order of their creation; tag is the text of the control's tip.
    RecordView *addView(const RecordLayout &layout, const QRect &place, const QString &tag = {});
    QPushButton *addButton(const QString &text, const QRect &place, const QString &tag = {});
    QRadioButton *addRadioButton(const QString &text, const QRect &place, const QString &tag = {});
    QCheckBox *addCheckBox(const QString &text, const QRect &place, const QString &tag = {});
    QLabel *addLabel(const QString &text, const QRect &place);
    // The first stands before or above its field; the second has one character below the other, beside what it names.
    QLabel *addCaption(const QString &text, const QRect &place, Qt::Alignment side = Qt::AlignRight);
    void addUprightCaption(const QString &text, const QRect &place);
    // It takes at most so many GBK bytes; 0: no limit.
    QLineEdit *addEdit(const QRect &place, const QString &tag = {}, int limit = 0);
    // For digits and Latin letters: it offers no input method.
    QLineEdit *addIdEdit(const QRect &place, const QString &tag, int limit);
    QLineEdit *addDigitsEdit(const QRect &place, const QString &tag, int digits);
    // For a date, typed as 2026-07-01; see dateIn().
    QLineEdit *addDateEdit(const QRect &place, const QString &tag = {});
    // It has no frame: its text, if there is one, is a heading above what it surrounds.
    QGroupBox *addGroupBox(const QString &text, const QRect &place);
    // Any other control.
    template <class Control> Control *add(Control *control, const QRect &place, const QString &tag = {})
    {
        prepare(control, place, tag);
        return control;
    }

    // The list grows as far as its columns and rows can use the frame's room. What lies below or right of it moves
    // along, what stands beside or around it at its full height grows with it, what lies above stays.
    enum class Rows { Many, AsShown };
    void giveRoomTo(RecordView *list, Rows rows = Rows::Many);
    // The same for an area that can use all the room; the controls in it share it in their proportions.
    void giveRoomTo(const QRect &area);
    // Another place than the one it was added at.
    void setPlace(QWidget *control, const QRect &place);

    // Tab goes through the controls in this order, and through no others.
    // Without it, Tab goes through all controls in the order of their creation.
    void setTabSequence(const QList<QWidget *> &controls);

    bool event(QEvent *event) override;
    void keyPressEvent(QKeyEvent *event) override;
    void closeEvent(QCloseEvent *event) override;
    bool focusNextPrevChild(bool next) override;

private:
    void prepare(QWidget *control, const QRect &place, const QString &tag);
    QSize sizeIn(const QSize &room) const;
    void placeControls();

    // As designed, in pixels.
    QSize m_designed;
    QHash<const QWidget *, QRect> m_places;
    QRect m_growing;

    RecordView *m_list = nullptr;
    Rows m_rows = Rows::Many;
    QList<QPointer<QWidget>> m_controls;
    QList<QPointer<QWidget>> m_tabSequence;
    bool m_asksToClose = false;
};

// The text of a control's tip, which a window sets when it adds the control.
void setTag(QWidget *control, const QString &tag);
QString tagOf(const QWidget *control);

// Of a date edit. The date is invalid if nothing is typed or no such day exists.
QDate dateIn(const QLineEdit *edit);
void setDateIn(QLineEdit *edit, const QDate &date);

// After a refusal, or wherever the next key is to replace the text: also if the control has the focus already.
void focusAndSelect(QWidget *control);

// The window of the program that a control lies in; null if it lies in a box of the toolkit.
Window *windowOf(const QWidget *control);
