#pragma once

#include "database/transaction.h"

#include <QColor>
#include <QList>
#include <QRect>
#include <QString>

#include <functional>

class RecordStore;
struct RecordLayout;

// The definition of a data object: plain data, one object a file, written with designated initialisers.
// Places are in layout units, relative to the band that the part lies in.

struct FontLook {
    QString family = "宋体"; // as designed; one table maps it to an installed font
    double points = 9;
    bool bold = false;
    QColor color = {};       // invalid: the colour of text on the screen, black on paper
};

enum class Band { Header, Detail, Summary };

enum class Border { None, Box, Lowered, Raised };

// How a cell is edited. A Choice shows a text for each stored code; Lines wraps a text over the lines of its place.
enum class EditStyle { Plain, Lines, Mask, List, Choice };

struct CodeText {
    QString code;
    QString text;
};

struct ColumnLayout {
    QString name;                        // lower case; the database column is its upper case unless named
    ValueType type = ValueType::Text;
    int places = 0;
    int limit = 0;                       // most GBK bytes that a cell takes; 0: no limit
    bool key = false;
    bool updatable = true;
    QString databaseName = {};           // or what the database computes for it: "count(*)"

    QRect place = {};                    // an empty one: the column isn't shown
    Band band = Band::Detail;
    bool visible = true;
    FontLook font = {};
    Qt::Alignment align = Qt::AlignLeft;
    Border border = Border::None;
    QString format = {};                 // "#,##0.00", "yyyy-mm-dd"; empty or "[general]": as it is

    int tabOrder = 0;                    // 0: can't be typed in
    // The rows in which code works the cell out: the caret stops there, but nothing can be typed.
    std::function<bool(const RecordStore &store, int row)> isProtected = {};
    EditStyle edit = EditStyle::Plain;
    QString mask = {};                   // of EditStyle::Mask
    int typedLimit = 0;                  // most GBK bytes that can be typed, where that is less than the cell takes
    bool inputMethod = true;             // false for a text of digits and Latin letters
    bool secret = false;                 // typed characters are masked
    QString tag = {};                    // its tip
    const RecordLayout *list = nullptr;  // of EditStyle::List: rows to pick from ...
    QString listStores = {};             // ... the column taken over ...
    QString listShows = {};              // ... and the column or computed cell shown in the opened list
    QList<CodeText> codes = {};          // of EditStyle::Choice
};

struct TextLayout {
    QString name;
    QString text;
    QRect place;
    Band band = Band::Detail;
    bool visible = true;
    FontLook font = {};
    Qt::Alignment align = Qt::AlignLeft;
    Border border = Border::None;
    Qt::ArrowType arrow = Qt::NoArrow;   // behind a heading by which the rows are sorted
};

struct LineLayout {
    QString name;
    QPoint from;
    QPoint to;
    Band band = Band::Detail;
    bool visible = true;
    QColor color = Qt::black;
    int width = 1;                       // dots at 96 an inch
};

struct PictureLayout {
    QString name;
    QString file;                        // ".\image\sign.bmp", inside the installation
    QRect place;
    Band band = Band::Detail;
    bool visible = true;
};

// A cell that is computed from the rows when it is drawn.
struct ComputedLayout {
    QString name;
    std::function<Value(const RecordStore &store, int row)> compute;
    QRect place = {};
    Band band = Band::Detail;
    bool visible = true;
    FontLook font = {};
    Qt::Alignment align = Qt::AlignLeft;
    Border border = Border::None;
    QString format = {};
};

struct ArgumentLayout {
    QString name;
    ValueType type = ValueType::Text;
};

enum class RecordStyle { Form, Grid };

struct RecordLayout {
    QString name;                        // "d_lomt_fpkj_main"
    RecordStyle style = RecordStyle::Form;
    bool onBlankPaper = false;           // a form that brings its own frame: it may shrink to the paper, as grids do

    QString from = {};                   // what follows that word in the select of its columns; empty: never retrieved
    bool distinct = false;
    QList<ArgumentLayout> arguments = {}; // one for each "?" there
    QString sort = {};                   // retrieved rows are then sorted so; texts by GBK, which is pinyin's order
    QString updateTable = {};

    int headerHeight = 0;
    int detailHeight = 0;
    int summaryHeight = 0;
    QColor background = Qt::white;
    bool framed = true;                  // not where it is a part of its window or of a form

    QList<ColumnLayout> columns = {};
    QList<TextLayout> texts = {};
    QList<LineLayout> lines = {};
    QList<PictureLayout> pictures = {};
    QList<ComputedLayout> computed = {};
    std::function<QColor(const RecordStore &store, int row)> rowColor = {};

    QString select() const;
    // Of one row into the update table, with a "?" for each updatable column.
    QString insert() const;
    // The column has to exist.
    ColumnLayout &column(QStringView name);
};

QString databaseName(const ColumnLayout &column);
// "select A, B from ..."
QString selectOf(const QList<ColumnLayout> &columns, const QString &from, bool distinct = false);

// The heading of a grid's column whose cells have the same left edge and width.
inline TextLayout gridHeading(const QString &column, const QString &text, int x, int width)
{
    return {.name = column + "_t", .text = text, .place = {x, 8, width, 64}, .band = Band::Header,
            .align = Qt::AlignHCenter};
}
