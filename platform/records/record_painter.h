#pragma once

#include "records/fonts.h"
#include "records/record_view.h"

#include <QFontMetricsF>

// What the screen shows of a row besides its contents.
struct RowSituation {
    bool enabled = true;
    bool current = false;
    bool selected = false;
    bool followsSelected = false;
    bool precedesSelected = false;
    int column = 0; // the one with the caret
    bool editing = false; // the open editor shows that column's text
    // The painter finds these out.
    int row = 0;
    QColor color = {};
};

// Draws the bands of a layout. Screen and paper differ in their measures, and in that the screen also shows
// which fields can be typed in, where the caret is and which rows are selected.
class RecordPainter {
public:
    enum class Kind { Text, Line, Picture, Computed, Column };

    struct Part {
        Kind kind;
        int index;             // in the layout's list of its kind
        QString name;
        QRect place;           // in layout units
        QRectF area;           // in dots, from the corner of its band
        QRectF cell;           // the same, with what surrounds it in a grid
        FontLook look;
        QFont font;
        QFontMetricsF metrics;
        Qt::Alignment align;
        Border border;
        bool joined = false;   // lies in a grid on the screen, or heads one of its columns
        bool typed = false;    // can be typed in
        bool lists = false;    // has a button that opens a list
        bool isText = true;    // neither a number nor a date
    };

    RecordPainter(const RecordLayout &look, const RecordStore &store);
    // Works out the places anew; also after a change to the layout.
    void setScreen();
    void setPaper(double dotsPerInch);
    // So many pixels across are there for a grid on the screen; its rows fill them.
    void setRoom(int width) { m_room = width; }

    const QList<Part> &parts(Band band) const { return m_parts[int(band)]; }
    double height(Band band) const { return m_heights[int(band)]; }
    double width() const { return m_width; }
    double unitsWidth() const { return m_unitsWidth; }
    // The part of a column of the detail band; null if it isn't shown.
    const Part *column(int number) const;

    // Draws a band with its corner there. Texts are also noted down, from the given place in layout units on.
    void draw(QPainter &painter, Band band, int row, const QPointF &corner, RowSituation situation = {}) const;
    void noteTexts(QList<DrawnText> *texts, const QPointF &origin);

    // Where the text of a cell stands, inside its edge and beside the button of its list.
    QRectF textArea(const Part &part, bool enabled) const;
    QRectF listButton(const Part &part) const;
    QColor fieldColor(const Part &part, const RowSituation &situation) const;
    QString text(const Part &part, int row) const;
    // Whether the screen shows only a part of that text.
    bool isCut(const Part &part, int row, bool enabled) const;
    bool isProtected(const Part &part, int row) const;

    // Behind the text in the cell with the caret.
    static QColor caretGround(bool selected, bool isProtected);

private:
    void arrange();
    void setFont(Part &part) const;
    void add(Band band, Part part, bool visible);
    void joinGridCells();
    QRectF toDots(const QRect &place) const;
    static QStringList linesOf(const QString &text);
    bool isTypedInLines(const Part &part) const;
    QStringList shownLines(const Part &part, const QString &text, const QRectF &area) const;
    static bool hasCaret(const Part &part, const RowSituation &situation);

    void drawPaperBand(QPainter &painter, Band band, const QPointF &corner, const QColor &rowColor) const;
    // Gives what the lines take, in layout units.
    QRectF drawPaperText(QPainter &painter, const Part &part, const QString &text, QRectF area) const;
    QRect wholeBand(Band band, const QPointF &corner) const;
    QRectF groundOf(const Part &part) const;
    Qt::ArrowType arrowOf(const Part &part) const;

    void drawRowGround(QPainter &painter, const QPointF &corner, const RowSituation &situation) const;
    void drawSelection(QPainter &painter, const QPointF &corner, const RowSituation &situation) const;
    void drawTotalsGround(QPainter &painter, const QPointF &corner) const;
    void drawSortArrow(QPainter &painter, const Part &part, const QPointF &corner) const;
    void drawGround(QPainter &painter, const Part &part, const QRectF &cell, const RowSituation &situation) const;
    void drawHeading(QPainter &painter, const Part &part, const QRectF &cell) const;
    void drawField(QPainter &painter, const Part &part, const QRectF &cell, const RowSituation &situation) const;
    void drawText(QPainter &painter, const Part &part, const QString &text, const QRectF &area) const;
    void drawPicture(QPainter &painter, const QString &file, const QRectF &area) const;

    const RecordLayout &m_look;
    const RecordStore &m_store;
    bool m_onPaper = false;
    double m_dotsX = 1;
    double m_dotsY = 1;
    double m_dotsPerPoint = 1;
    double m_pen = 1;
    double m_width = 0;
    double m_unitsWidth = 0;
    int m_room = 0;
    double m_heights[3] = {};
    QList<Part> m_parts[3];
    QList<DrawnText> *m_texts = nullptr;
    QPointF m_origin;
};
