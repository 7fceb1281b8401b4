/*
 * Speaks IPP with the CUPS server. survey() asks for the queues in one request, cuts the flat
 * answer into Queue values by means of the attributes table, and then marks the default one.
 * Queue::paperFor works on those values alone and yields the Paper whose name submit() puts into
 * its job as the media. submit() sends that request with the PDF behind it, piece by piece. Both
 * open a Connection of their own, so they share no open connection, only its way of limiting the
 * wait.
 */
#include "printing/print_service.h"

#include <QDeadlineTimer>

#include <cups/cups.h>

#include <chrono>
#include <memory>
#include <utility>

namespace print_service {

namespace {

using namespace std::chrono_literals;
using Message = std::unique_ptr<ipp_t, decltype(&ippDelete)>;

// Has to do for the whole of survey(): connecting, the list of queues and the name of the default.
constexpr auto patienceForAnAnswer = 3s;
// Longer, because a job that has been given up too early may come out after all.
constexpr auto patienceForAJob = 8s;
// The deadline starts anew after each piece, so this is also the least that has to get through
// within patienceForAJob.
constexpr qsizetype bytesAtOnce = 64 * 1024;

// The library's own timeout counts anew for each of its many waits; here they share one.
class Connection {
public:
    // The members are set up in the order of their declaration: m_end runs before httpConnect2 is
    // called, so the time spent on connecting counts too.
    explicit Connection(std::chrono::milliseconds patience)
        : m_patience(patience)
        , m_end(patience)
        , m_http(httpConnect2(cupsServer(), ippPort(), nullptr, AF_UNSPEC, cupsEncryption(), 1, int(patience.count()),
                              nullptr))
    {
        // Whenever 0.1 seconds of a wait have passed, the library asks waitsOn whether to go on.
        // It keeps the address of m_end, which must therefore stay where it is.
        httpSetTimeout(m_http, 0.1, waitsOn, &m_end);
        cupsSetPasswordCB2(noPassword, nullptr);
    }
    ~Connection() { httpClose(m_http); }
    Connection(const Connection &) = delete;
    Connection &operator=(const Connection &) = delete;

    // Null if the service can't be reached.
    http_t *get() const { return m_http; }
    // Grants the full patience again. A long document may so take longer than 8 seconds in all, as
    // long as none of its pieces does.
    void noteProgress() { m_end.setRemainingTime(m_patience); }

private:
    static int waitsOn(http_t *, void *end) { return !static_cast<QDeadlineTimer *>(end)->hasExpired(); }
    // The library would ask on the terminal, and wait there.
    static const char *noPassword(const char *, http_t *, const char *, const char *, void *) { return nullptr; }

    std::chrono::milliseconds m_patience;
    QDeadlineTimer m_end;
    http_t *m_http;
};

// IPP and PWG count in hundredths of a millimetre: 21000 by 29700 becomes 210 by 297.
QSizeF millimetres(int width, int length)
{
    return QSizeF(width, length) / 100;
}

// A missing or unknown name gives a Paper whose size is invalid, which readPapers drops and
// paperFor takes as "no usual paper".
Paper paperNamed(const char *name)
{
    const pwg_media_t *media = name ? pwgMediaForPWG(name) : nullptr;
    return media ? Paper{name, millimetres(media->width, media->length)} : Paper{};
}

void readPapers(Queue &queue, ipp_attribute_t *names)
{
    for (int i = 0; i < ippGetCount(names); ++i) {
        const Paper paper = paperNamed(ippGetString(names, i, nullptr));
        // These two names stand for the bounds of custom sizes; in the list they would be matched
        // as if such sheets could be fed.
        if (paper.size.isValid() && !paper.name.startsWith("custom_min_") && !paper.name.startsWith("custom_max_"))
            queue.papers.append(paper);
    }
}

void readCustomSizes(Queue &queue, ipp_attribute_t *sizes)
{
    for (int i = 0; i < ippGetCount(sizes); ++i) {
        // Fixed sizes have plain integers as dimensions, so a search for ranges finds nothing and
        // passes them over. Of several entries with ranges the last one counts.
        ipp_attribute_t *widths = ippFindAttribute(ippGetCollection(sizes, i), "x-dimension", IPP_TAG_RANGE);
        ipp_attribute_t *lengths = ippFindAttribute(ippGetCollection(sizes, i), "y-dimension", IPP_TAG_RANGE);
        if (!widths || !lengths)
            continue;
        int widest = 0;
        int longest = 0;
        queue.smallestCustom = millimetres(ippGetRange(widths, 0, &widest), ippGetRange(lengths, 0, &longest));
        queue.largestCustom = millimetres(widest, longest);
    }
}

// Takes the widest of the margins listed for one edge, so that the result holds for whichever
// paper is fed: 300 and 635 give 6.35 mm.
template <void (QMarginsF::*setEdge)(qreal)> void readEdge(Queue &queue, ipp_attribute_t *widths)
{
    int widest = 0;
    for (int i = 0; i < ippGetCount(widths); ++i)
        widest = qMax(widest, ippGetInteger(widths, i));
    (queue.edges.*setEdge)(widest / 100.0);
}

struct Attribute {
    const char *name;
    void (*read)(Queue &queue, ipp_attribute_t *values);
};

// Serves twice: requestForQueues asks for these names, and queuesIn looks up the reader for each
// attribute that comes back. A new property needs just an entry here. What the service leaves out
// keeps its default in Queue.
const Attribute attributes[] = {
    {"printer-name", [](Queue &queue, ipp_attribute_t *name) { queue.name = ippGetString(name, 0, nullptr); }},
    {"printer-is-accepting-jobs",
     [](Queue &queue, ipp_attribute_t *accepts) { queue.acceptsJobs = ippGetBoolean(accepts, 0); }},
    {"printer-state",
     [](Queue &queue, ipp_attribute_t *state) { queue.isPaused = ippGetInteger(state, 0) == IPP_PSTATE_STOPPED; }},
    {"media-default",
     [](Queue &queue, ipp_attribute_t *name) { queue.usualPaper = paperNamed(ippGetString(name, 0, nullptr)); }},
    {"media-supported", readPapers},
    {"media-size-supported", readCustomSizes},
    {"media-left-margin-supported", readEdge<&QMarginsF::setLeft>},
    {"media-top-margin-supported", readEdge<&QMarginsF::setTop>},
    {"media-right-margin-supported", readEdge<&QMarginsF::setRight>},
    {"media-bottom-margin-supported", readEdge<&QMarginsF::setBottom>},
};

// A bare pointer, because cupsDoRequest frees the request that it is given.
ipp_t *requestForQueues()
{
    QList<const char *> names;
    for (const Attribute &attribute : attributes)
        names.append(attribute.name);
    ipp_t *request = ippNewRequest(IPP_OP_CUPS_GET_PRINTERS);
    ippAddString(request, IPP_TAG_OPERATION, IPP_TAG_NAME, "requesting-user-name", nullptr, cupsUser());
    ippAddStrings(request, IPP_TAG_OPERATION, IPP_TAG_KEYWORD, "requested-attributes", int(names.size()), nullptr,
                  names.constData());
    return request;
}

// The answer is one flat run of attributes, in which a separator that belongs to no group stands
// between two printers. The readers must not move the answer's own cursor; readCustomSizes
// searches in the collections, which have theirs.
QList<Queue> queuesIn(ipp_t *answer)
{
    QList<Queue> queues;
    bool inQueue = false;
    for (ipp_attribute_t *values = ippFirstAttribute(answer); values; values = ippNextAttribute(answer)) {
        // A queue begins where the printer group follows something else: operation, printer A,
        // separator, printer B makes two queues.
        const bool wasInQueue = std::exchange(inQueue, ippGetGroupTag(values) == IPP_TAG_PRINTER);
        if (!inQueue)
            continue;
        if (!wasInQueue)
            queues.emplaceBack();
        for (const Attribute &attribute : attributes) {
            if (qstrcmp(ippGetName(values), attribute.name) == 0)
                attribute.read(queues.last(), values);
        }
    }
    return queues;
}

// The user's own, else the machine's.
QString defaultName(http_t *connection)
{
    cups_dest_t *destination = cupsGetNamedDest(connection, nullptr, nullptr);
    if (!destination)
        return {};
    // The name belongs to the destination, so it is copied before that is freed.
    const QString name = destination->name;
    cupsFreeDests(1, destination);
    return name;
}

// Handed over as a Message, because cupsSendRequest, unlike cupsDoRequest, leaves the request to
// its caller.
Message requestForJob(const QString &queue, const QString &title, const Paper &paper)
{
    char address[HTTP_MAX_URI];
    // Assembling it this way encodes what a URI can't hold: a queue "A B" gets the path
    // /printers/A%20B.
    httpAssembleURIf(HTTP_URI_CODING_ALL, address, sizeof address, "ipp", nullptr, "localhost", ippPort(),
                     "/printers/%s", qUtf8Printable(queue));
    Message request(ippNewRequest(IPP_OP_PRINT_JOB), ippDelete);
    const auto add = [&request](ipp_tag_t group, ipp_tag_t type, const char *name, const QString &value) {
        // The library copies the string, so the temporary UTF-8 bytes need to last no longer than
        // this call.
        ippAddString(request.get(), group, type, name, nullptr, qUtf8Printable(value));
    };
    add(IPP_TAG_OPERATION, IPP_TAG_URI, "printer-uri", address);
    add(IPP_TAG_OPERATION, IPP_TAG_NAME, "requesting-user-name", cupsUser());
    add(IPP_TAG_OPERATION, IPP_TAG_NAME, "job-name", title);
    add(IPP_TAG_OPERATION, IPP_TAG_MIMETYPE, "document-format", "application/pdf");
    // From here on the attributes are the job's; IPP wants them behind the operation's.
    add(IPP_TAG_JOB, IPP_TAG_KEYWORD, "media", paper.name);
    // The queue's own habits would shrink or turn the page.
    add(IPP_TAG_JOB, IPP_TAG_KEYWORD, "print-scaling", "none");
    ippAddInteger(request.get(), IPP_TAG_JOB, IPP_TAG_INTEGER, "number-up", 1);
    ippAddInteger(request.get(), IPP_TAG_JOB, IPP_TAG_ENUM, "orientation-requested", IPP_ORIENT_PORTRAIT);
    return request;
}

// An invalid size is -1 by -1, so no real paper fits into an unset largestCustom. A queue without
// custom sizes needs no check of its own.
bool fitsInto(const QSizeF &size, const QSizeF &room)
{
    return size.width() <= room.width() && size.height() <= room.height();
}

// Drivers round their sizes to whole points.
bool isAlike(const QSizeF &one, const QSizeF &other)
{
    // A4 in whole points, 595 by 842, is 209.9 by 297.04 mm and still counts as 210 by 297.
    return qAbs(one.width() - other.width()) < 1 && qAbs(one.height() - other.height()) < 1;
}

// A square counts as upright.
bool liesAcross(const QSizeF &size)
{
    return size.width() > size.height();
}

}

// Tries the named papers, then a custom size, then the usual paper. The result has the name of the
// paper as it is fed, but the size and edges of the page as it is drawn, so the two may lie
// differently.
Paper Queue::paperFor(const QSizeF &size, bool usualAcross) const
{
    // Which way round a page is turned onto its paper is the driver's matter, so the wider of two edges counts.
    const auto pageOn = [this](const Paper &fed, const QSizeF &page) -> Paper {
        // With edges of 3 left and right, 5 at the top and 12 at the bottom, a page across on
        // upright paper gets 12 left and right, and 3 at the top and bottom.
        const double side = qMax(edges.top(), edges.bottom());
        const double end = qMax(edges.left(), edges.right());
        return {fed.name, page, liesAcross(page) == liesAcross(fed.size) ? edges : QMarginsF(side, end, side, end)};
    };
    for (const Paper &paper : papers) {
        // The size asked for is passed on, not the driver's rounded one.
        if (isAlike(paper.size, size) || isAlike(paper.size.transposed(), size))
            return pageOn(paper, size);
    }
    // If custom sizes go up to 216 by 356, a page of 241 by 140 is too wide as it is, but fits
    // turned: it is fed as Custom.140x241mm and still drawn 241 by 140. Without a valid usual
    // paper there is nothing to fall back on, so the size is asked for unchecked.
    for (const QSizeF &fed : {size, size.transposed()}) {
        if (!usualPaper.size.isValid() || (fitsInto(smallestCustom, fed) && fitsInto(fed, largestCustom)))
            return pageOn({QString("Custom.%1x%2mm").arg(fed.width()).arg(fed.height()), fed}, size);
    }
    // Turns upright paper only; one that already lies across stays so, even for an upright page.
    const bool turned = (usualAcross || liesAcross(size)) && !liesAcross(usualPaper.size);
    return pageOn(usualPaper, turned ? usualPaper.size.transposed() : usualPaper.size);
}

Survey survey()
{
    Connection connection(patienceForAnAnswer);
    if (!connection.get())
        return {Presence::Absent};
    const Message answer(cupsDoRequest(connection.get(), requestForQueues(), "/"), ippDelete);
    // Codes up to this one are successes. CUPS says "not found" when it has no printers at all,
    // which is an answer with an empty list, not a failure.
    if (!answer || (cupsLastError() > IPP_STATUS_OK_CONFLICTING && cupsLastError() != IPP_STATUS_ERROR_NOT_FOUND))
        return {Presence::Silent};

    QList<Queue> queues = queuesIn(answer.get());
    const QString usual = queues.isEmpty() ? QString() : defaultName(connection.get());
    // CUPS doesn't tell names apart by case.
    for (Queue &queue : queues)
        queue.isDefault = queue.name.compare(usual, Qt::CaseInsensitive) == 0;
    return {Presence::Answers, queues};
}

// Refused and Unanswered must be kept apart: after a break in the connection or a missing answer
// nobody knows whether the job has arrived, and a second try could print it twice.
Receipt submit(const QString &queue, const QString &title, const Paper &paper, const QByteArray &document)
{
    Connection connection(patienceForAJob);
    if (!connection.get())
        return {Receipt::Refused, cupsLastErrorString()};
    const Message request = requestForJob(queue, title, paper);
    const QByteArray resource = "/printers/" + queue.toUtf8();
    // The server is told the length of request and document together, before the first byte of the
    // document goes out.
    const size_t length = ippLength(request.get()) + size_t(document.size());
    http_status_t status = cupsSendRequest(connection.get(), request.get(), resource, length);
    // Another status than "continue" ends the sending early. A document of 150000 bytes goes out
    // as 65536, 65536 and 18928.
    for (qsizetype sent = 0; sent < document.size() && status == HTTP_STATUS_CONTINUE; sent += bytesAtOnce) {
        const qsizetype bytes = qMin(bytesAtOnce, document.size() - sent);
        status = cupsWriteRequestData(connection.get(), document.constData() + sent, size_t(bytes));
        if (status == HTTP_STATUS_CONTINUE)
            connection.noteProgress();
    }
    if (status == HTTP_STATUS_ERROR)
        return {Receipt::Unanswered};

    const Message answer(cupsGetResponse(connection.get(), resource), ippDelete);
    // Without an IPP answer the HTTP status decides: from 400 on the server has turned the request
    // down, below that the outcome is open.
    if (!answer) {
        status = httpGetStatus(connection.get());
        return status >= HTTP_STATUS_BAD_REQUEST ? Receipt{Receipt::Refused, httpStatus(status)}
                                                 : Receipt{Receipt::Unanswered};
    }
    // A job whose attributes were partly ignored or replaced is in the queue all the same.
    if (ippGetStatusCode(answer.get()) > IPP_STATUS_OK_CONFLICTING)
        return {Receipt::Refused, cupsLastErrorString()};
    return {Receipt::Queued};
}

}
