/*
 * Opens the list of a cell, fills it, and turns keys and picks into an accepted value. A column's
 * entries come either from the fixed codes in its layout or from a second store, which list()
 * creates on demand and keeps in lists. openList() hands the texts to the popup, listKey() then
 * steers it, and pick() takes what is marked. Only the position links a text to its value, so
 * listTexts() must keep the order of the codes or rows that pick() looks up.
 */
#include "records/record_view_private.h"

#include "records/entry_list.h"
#include "records/value_format.h"
#include "values/gbk.h"

#include <QKeyEvent>

#include <algorithm>

RecordStore *RecordView::Private::list(const QString &name)
{
    const ColumnLayout *layout = columnLayout(store->column(name));
    if (!layout || !layout->list)
        return nullptr;
    // A reference into the hash, so that the store created below is found there by the next call.
    RecordStore *&rows = lists[layout->name];
    // A store that holds an error text counts as unread, so a failed reading is tried again.
    const bool isUnread = !rows || !rows->errorText().isEmpty();
    if (!rows)
        rows = new RecordStore(*layout->list, view);
    // A list with arguments is left unread here, as this method has no values to give it.
    if (isUnread && !layout->list->from.isEmpty() && layout->list->arguments.isEmpty())
        rows->retrieve();
    return rows;
}

QStringList RecordView::Private::listTexts() const
{
    const ColumnLayout *layout = columnLayout(column);
    QStringList texts;
    if (layout->edit == EditStyle::Choice) {
        for (const CodeText &code : layout->codes)
            texts.append(code.text);
        return texts;
    }
    // Only a lookup: openList() calls list() first, which creates the store.
    const RecordStore *rows = lists.value(layout->name);
    if (!rows)
        return texts;
    const QString shown = layout->listShows.isEmpty() ? layout->listStores : layout->listShows;
    // Columns count from 1; anything lower means that the name has to be sought among the computed
    // cells.
    const int number = rows->column(shown);
    const auto computed = std::find_if(
        rows->layout().computed.begin(), rows->layout().computed.end(),
        [&shown](const ComputedLayout &cell) { return cell.name.compare(shown, Qt::CaseInsensitive) == 0; });
    // Neither test depends on the entry, so there is a text for each row or none at all, and
    // position 0 stays row 1.
    for (int entry = 1; entry <= rows->rowCount(); ++entry) {
        if (number > 0)
            texts.append(shownText(rows->value(entry, number), rows->layout().columns.at(number - 1)));
        else if (computed != rows->layout().computed.end())
            texts.append(formatted(computed->compute(*rows, entry), computed->format));
    }
    return texts;
}

bool RecordView::Private::openList()
{
    // The text of the cell is compared with the entries below, so a word still being composed has
    // to be in it by then.
    editor->finishWord();
    const ColumnLayout *layout = columnLayout(column);
    const RecordPainter::Part *part = painter->column(column);
    if (!open || !part || !part->lists)
        return false;
    list(layout->name);
    const QStringList texts = listTexts();
    // True says that the cell has a list, even if nothing opens because it is empty.
    if (texts.isEmpty())
        return true;
    // Before cellArea(), since scrolling changes the cell's place on the screen.
    showCell(row, column);
    const QRect cell = cellArea(row, *part);
    entries->open(editor->widget(), texts, QRect(view->mapToGlobal(cell.topLeft()), cell.size()), part->font);
    choiceText.clear();
    if (layout->edit == EditStyle::Choice)
        entries->mark(int(texts.indexOf(editor->text())));
    else
        entries->markFirst(editor->text());
    return true;
}

// Taking an entry accepts it at once.
void RecordView::Private::pick(int entry)
{
    const ColumnLayout *layout = columnLayout(column);
    entries->hide();
    editor->finishWord();
    // The entry is below 0 if Enter or Tab comes while nothing is marked; the list closes and the
    // cell keeps its text.
    if (!open || entry < 0)
        return;
    if (layout->edit == EditStyle::Choice) {
        const QString code = layout->codes.at(entry).code;
        // Taking the code that already stands there is not a change, so nothing is accepted.
        if (code != store->value(row, column).text())
            acceptValue(Value(code), code);
        if (open)
            showValue();
        return;
    }
    // Entries count from 0 and rows from 1: entry 0 is row 1. The stored column is read, which may
    // differ from the one shown.
    QString text = lists.value(layout->name)->text(entry + 1, layout->listStores);
    if (layout->limit > 0)
        text = gbk::left(text, layout->limit);
    editor->setText(text, int(text.size()));
    acceptText();
}

bool RecordView::Private::listKey(QKeyEvent *event)
{
    const int key = event->key();
    const bool alt = event->modifiers() & Qt::AltModifier;
    switch (key) {
    case Qt::Key_Up:
    case Qt::Key_Down:
    case Qt::Key_PageUp:
    case Qt::Key_PageDown:
        if (alt) {
            entries->hide();
            return true;
        }
        entries->moveMark(key);
        return true;
    case Qt::Key_Return:
    case Qt::Key_Enter:
        pick(entries->marked());
        return true;
    case Qt::Key_Tab:
    case Qt::Key_Backtab:
        pick(entries->marked());
        // Backwards may arrive as Backtab or as Tab with Shift; only a plain Tab goes forward.
        step(key == Qt::Key_Tab && !(event->modifiers() & Qt::ShiftModifier));
        return true;
    case Qt::Key_Escape:
    case Qt::Key_F4:
        entries->hide();
        return true;
    default:
        break;
    }
    // False leaves the key to the editor, so typing goes on in the cell while the list is open.
    if (columnLayout(column)->edit != EditStyle::Choice)
        return false;
    typeInChoice(event->text());
    return true;
}

void RecordView::Private::typeInChoice(const QString &text)
{
    if (text.isEmpty() || !text.at(0).isPrint())
        return;
    // If "a" and then "x" are typed, "ax" is sought first; if that marks nothing, the search
    // begins again with "x".
    choiceText += text;
    entries->markFirst(choiceText);
    if (entries->marked() < 0) {
        choiceText = text;
        entries->markFirst(choiceText);
    }
    // The clerk may know the code better than its text.
    const QList<CodeText> &codes = columnLayout(column)->codes;
    // Runs only while nothing is marked, and compares the codes with this key's text alone, not
    // with choiceText.
    for (int i = 0; i < codes.size() && entries->marked() < 0; ++i) {
        if (codes.at(i).code == text)
            entries->mark(i);
    }
}
