/*
 * Sorts the invoices and folds neighbours with the same code and consecutive numbers into one line
 * each.
 */
#include "other/invoice_runs.h"

QString invoiceRuns(QStringList invoices)
{
    constexpr int mostLines = 6;
    invoices.sort();
    const auto code = [&](qsizetype i) { return invoices.at(i).section(' ', 0, 0); };
    const auto number = [&](qsizetype i) { return invoices.at(i).section(' ', 1); };
    QStringList runs;
    for (qsizetype first = 0, last = 0; first < invoices.size(); first = ++last) {
        // Six lines are full and invoices remain: the closing line gives the total of all
        // invoices, not of those left out.
        if (runs.size() == mostLines)
            return runs.join('\n') + QString("\n等 %1 张。").arg(invoices.size());
        // 00000129, 00000130 and 00000132 give two runs; a repeated number also begins a new one.
        while (last + 1 < invoices.size() && code(last + 1) == code(first)
               && number(last + 1).toLongLong() == number(last).toLongLong() + 1)
            ++last;
        runs.append(invoices.at(first) + (last > first ? "－" + number(last) : QString()));
    }
    return runs.join('\n');
}
