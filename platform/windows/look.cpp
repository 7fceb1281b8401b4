/*
 * Sets the look of the whole application: locale, toolkit texts, scale, style, palette and font.
 * Everything is sized from one number, the pixel height of the 9-point font, which set() derives
 * from the primary screen and turns into the scale of the layout units. The other functions give
 * windows fonts, text colours and icons to match.
 */
#include "windows/look.h"

#include "records/colors.h"
#include "records/fonts.h"
#include "records/layout_units.h"
#include "settings/installation.h"
#include "windows/program_style.h"

#include <QApplication>
#include <QFile>
#include <QLibraryInfo>
#include <QLocale>
#include <QScreen>
#include <QTranslator>
#include <QWidget>

#include <algorithm>

namespace look {

// The issuing window, the largest of all, in layout units.
static const QSize largestSheet(3802, 1796);

// The combined query with all its columns, the widest list that a screen can show whole.
static const int widestList = 5570;

// These are pixel heights of the 9-point font, which is 12 at scale 1.
static const int smallestFont = 9;
// A list is rather scrolled than read in smaller text than this.
static const int smallestFontForLists = 16;
static const int largestFont = 21;

// What the desktop's title bar takes from a maximised frame.
static const int desktopTitleBar = 30;

// Whether the largest sheet finds room in the maximised frame if the 9-point font has this height in pixels.
static bool fits(int fontHeight, const QSize &screen)
{
    const double scale = fontHeight / 12.0;
    const double line = fontHeight * 1.45;
    const double menuBar = line + 8 * scale;
    const double toolBar = ProgramStyle::toolBarPicture * scale + line + 10 * scale;
    const double statusBar = 20 * scale;
    const double room = screen.height() - desktopTitleBar - menuBar - toolBar - statusBar;
    // At scale 1 a layout unit is 7/32 pixel wide and 1/4 pixel high, so the sheet needs about 832
    // + 8 pixels across and 449 down.
    return largestSheet.height() * scale / 4 <= room && largestSheet.width() * scale * 7 / 32 + 8 <= screen.width();
}

static int fontHeight()
{
    const QSize screen = QGuiApplication::primaryScreen()->availableSize();
    // The widest list takes about 1218 pixels at height 12. A screen 1920 wide gives 18.9, cut to
    // 18 so that the list still fits; one 1366 wide gives 13, raised to 16.
    const int forLists = int(screen.width() / (widestList * 7.0 / 32) * 12);
    int height = std::clamp(forLists, smallestFontForLists, largestFont);
    // The sheet goes before the lists: the height may fall below their minimum, but ends at 9 even
    // if the sheet doesn't fit then.
    while (height > smallestFont && !fits(height, screen))
        height--;
    return height;
}

static QPalette palette()
{
    QPalette palette(colors::window, colors::window);
    for (const QPalette::ColorRole role : {QPalette::WindowText, QPalette::Text, QPalette::ButtonText}) {
        palette.setColor(role, colors::text);
        // Must follow the line above, which sets the colour for all states, the disabled one
        // included.
        palette.setColor(QPalette::Disabled, role, colors::disabled);
    }
    palette.setColor(QPalette::Base, colors::field);
    palette.setColor(QPalette::AlternateBase, colors::notTyped);
    palette.setColor(QPalette::Highlight, colors::accent);
    palette.setColor(QPalette::HighlightedText, colors::field);
    palette.setColor(QPalette::Link, colors::accent);
    palette.setColor(QPalette::PlaceholderText, colors::disabled);
    palette.setColor(QPalette::ToolTipBase, colors::field);
    palette.setColor(QPalette::ToolTipText, colors::text);
    return palette;
}

QFont font(double points, bool bold)
{
    FontLook look;
    look.bold = bold;
    return fonts::font(look, fonts::Medium::Screen, qRound(points * 12 / 9 * units::scale()));
}

QFont fontToFit(const QStringList &texts, int width)
{
    QFont fitting = font(9);
    const QFontMetrics metrics(fitting);
    int needed = 0;
    for (const QString &text : texts)
        needed = std::max(needed, metrics.horizontalAdvance(text));
    // One line height is kept free as a margin.
    const int room = width - metrics.height();
    // Narrows the letters in per cent: 200 pixels needed and 150 free give 75. Below 50 it doesn't
    // go, so very long texts may still not fit. The inner max() keeps the division valid when
    // there are no texts and the room is negative.
    if (needed > room)
        fitting.setStretch(std::max(50, 100 * room / std::max(1, needed)));
    return fitting;
}

void setTextColor(QWidget *control, const QColor &color)
{
    QPalette palette = control->palette();
    palette.setColor(QPalette::WindowText, color);
    control->setPalette(palette);
}

QIcon icon(const QString &name)
{
    // A missing picture gives a null icon, which callers can tell by isNull().
    const QString file = installation::path(".\\image\\item_" + name + ".png");
    return QFile::exists(file) ? QIcon(file) : QIcon();
}

void set()
{
    QLocale::setDefault(QLocale(QLocale::Chinese, QLocale::China));
    auto *texts = new QTranslator(qApp);
    if (texts->load("qtbase_zh_CN", QLibraryInfo::path(QLibraryInfo::TranslationsPath)))
        QCoreApplication::installTranslator(texts);

    // Comes before font(9), which multiplies by this scale: height 18 gives 1.5, and 9 points
    // become 18 pixels again.
    units::setScale(fontHeight() / 12.0);
    QApplication::setStyle(new ProgramStyle);
    QApplication::setPalette(palette());
    QApplication::setFont(font(9));
}

}
