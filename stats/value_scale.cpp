/*
 * Chooses the ends and the step of a value axis from the values to be shown, then derives its
 * marks and their texts from these three numbers.
 */
#include "stats/value_scale.h"

#include "values/decimal.h"

#include <algorithm>
#include <cmath>

ValueScale ValueScale::around(const QList<double> &values, int mostSteps)
{
    double least = 0;
    double most = 0;
    bool isWhole = true;
    for (const double value : values) {
        least = std::min(least, value);
        most = std::max(most, value);
        isWhole = isWhole && value == std::floor(value);
    }
    // An empty list or nothing but zeros gets the default axis from 0 to 1; the logarithm below
    // needs a range above 0.
    if (least == most)
        return {};

    const double range = most - least;
    const double power = std::pow(10, std::floor(std::log10(range / mostSteps)));
    ValueScale scale;
    // Takes the first round step that suffices: a range of 37 in 5 steps gives power 1, and 1, 2
    // and 5 reach only 5, 10 and 25, so the step is 10.
    for (const double digit : {1, 2, 5, 10}) {
        scale.step = digit * power;
        if (scale.step * mostSteps >= range)
            break;
    }
    if (isWhole)
        scale.step = std::max(scale.step, 1.0);
    // The ends needn't be marked, but no value lies more than half a step beyond the last mark, and something besides
    // 0 is marked.
    const auto end = [step = scale.step](double value) {
        // With step 10, 37 is past the half and goes up to 40, while 33 goes up to 34, the next
        // fifth of a step.
        const double part = std::fmod(value, step) > step / 2 ? step : step / 5;
        return std::ceil(value / part) * part;
    };
    scale.low = -end(-least);
    scale.high = end(most);
    // Values -2 and 2 in one step give step 5 and ends of 2, so the upper end is moved to 5.
    if (-scale.low < scale.step && scale.high < scale.step)
        (most > 0 ? scale.high : scale.low) = most > 0 ? scale.step : -scale.step;
    return scale;
}

QList<double> ValueScale::marks() const
{
    QList<double> marks;
    // The small tolerance keeps a mark that lies on an end: 0.3 / 0.1 comes out just below 3 in
    // floating point.
    const qint64 first = std::llround(std::ceil(low / step - 1e-9));
    const qint64 last = std::llround(std::floor(high / step + 1e-9));
    for (qint64 mark = first; mark <= last; ++mark)
        marks.append(double(mark) * step);
    return marks;
}

QString ValueScale::text(double mark) const
{
    // Step 0.5 needs one decimal place, 0.05 two, and 1 or more none.
    const int places = std::max(0, int(-std::floor(std::log10(step) + 1e-9)));
    return Decimal::fromDouble(mark, places).toGroupedString(places);
}
