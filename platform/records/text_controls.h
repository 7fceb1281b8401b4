#pragma once

#include <QLineEdit>
#include <QPlainTextEdit>

// The toolkit's two text controls, with one name for each of the few things that they do under different ones.

class LineControl : public QLineEdit {
public:
    using QLineEdit::QLineEdit;

    // An empty date is still "--" to the toolkit.
    QString wholeText() const { return isMasked() && text() == emptyText() ? QString("") : text(); }
    void replaceText(const QString &text) { setText(text); }
    int position() const { return cursorPosition(); }
    // Where typing goes on. In a date that lacks its last digits that is where they belong.
    int typedEnd() const
    {
        const QString shown = displayText();
        int end = int(shown.size());
        while (isMasked() && end > 0 && !shown.at(end - 1).isDigit())
            --end;
        return end < shown.size() && shown.at(end) == u'-' ? end + 1 : end;
    }
    bool isBehindDate() const { return isMasked() && selectedFrom() == displayText().size(); }
    // The caret can't stand between a digit and "-", so a click there puts it before the digit.
    bool isBehindNextDigit(const QPoint &place)
    {
        const int caret = cursorPosition();
        return isMasked() && cursorPositionAt(place) == caret + 1 && displayText().at(caret).isDigit();
    }
    int selectedFrom() const { return hasSelectedText() ? selectionStart() : cursorPosition(); }
    int selectedTo() const { return hasSelectedText() ? selectionEnd() : cursorPosition(); }
    void selectBetween(int anchor, int caret) { setSelection(anchor, caret - anchor); }
    void insertPiece(const QString &piece) { insert(piece); }
    bool canUndo() const { return isUndoAvailable(); }
    bool canRedo() const { return isRedoAvailable(); }
    bool isMasked() const { return !inputMask().isEmpty(); }
    void setTextMask(const QString &mask) { setInputMask(mask); }
    bool isSecret() const { return echoMode() != Normal; }
    void setSecret(bool secret) { setEchoMode(secret ? Password : Normal); }

private:
    QString emptyText() const { return inputMask().section(u';', 0, 0).remove(u'9'); }
};

class LinesControl : public QPlainTextEdit {
public:
    using QPlainTextEdit::QPlainTextEdit;

    QString wholeText() const { return toPlainText(); }
    void replaceText(const QString &text) { setPlainText(text); }
    int position() const { return textCursor().position(); }
    int typedEnd() const { return int(wholeText().size()); }
    bool isBehindDate() const { return false; }
    bool isBehindNextDigit(const QPoint &) { return false; }
    int selectedFrom() const { return textCursor().selectionStart(); }
    int selectedTo() const { return textCursor().selectionEnd(); }
    void selectBetween(int anchor, int caret)
    {
        QTextCursor cursor = textCursor();
        cursor.setPosition(anchor);
        cursor.setPosition(caret, QTextCursor::KeepAnchor);
        setTextCursor(cursor);
    }
    void insertPiece(const QString &piece) { insertPlainText(piece); }
    bool canUndo() const { return document()->isUndoAvailable(); }
    bool canRedo() const { return document()->isRedoAvailable(); }
    bool isMasked() const { return false; }
    void setTextMask(const QString &) {}
    bool isSecret() const { return false; }
    void setSecret(bool) {}
};
