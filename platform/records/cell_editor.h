#pragma once

#include "records/entry_rule.h"

#include <QWidget>

class QKeyEvent;
class QMouseEvent;

// What the open editor tells the view that it lies in.
class CellEditorHost {
public:
    virtual ~CellEditorHost() = default;
    // Before the editor uses the key; true if there is nothing left to do.
    virtual bool keyPressed(QKeyEvent *event) = 0;
    // The key wasn't used and goes on to the view.
    virtual void keyUnused(const QEvent *event) = 0;
    // After every change of the text by the user, but not while an input method composes.
    virtual void textTyped() = 0;
    virtual void focusGained(Qt::FocusReason reason) = 0;
    virtual void focusLost(Qt::FocusReason reason) = 0;
    // After the editor has used a press, release, double click or movement.
    virtual void mouseUsed(QMouseEvent *event) = 0;
};

struct CellEditorLook {
    QFont font;
    QColor color;
    QColor background;
    Qt::Alignment align;
    bool readOnly = false;
};

// The editor over the current cell: a line, or several wrapped ones. It lets in only what its rule allows.
class CellEditor {
public:
    static CellEditor *makeLine(CellEditorHost *host, QWidget *parent);
    static CellEditor *makeLines(CellEditorHost *host, QWidget *parent);
    virtual ~CellEditor() = default;

    virtual QWidget *widget() = 0;
    virtual void setUp(const EntryRule &rule, const CellEditorLook &look) = 0;
    virtual void setBackground(const QColor &color) = 0;

    virtual QString text() const = 0;
    // Tells the host nothing.
    virtual void setText(const QString &text, int caret) = 0;
    virtual int caret() const = 0;
    // The selection's other end; the caret's place if nothing is selected.
    virtual int anchor() const = 0;
    virtual void select(int anchor, int caret) = 0;
    virtual void selectAll() = 0;
    virtual void finishWord() = 0;
    virtual void showMenu(const QPoint &screenPosition) = 0;
};
