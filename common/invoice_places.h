#pragma once

#include <QRect>

// Where the invoice form lies in its window, and on it the two lists and the marks of consignee and consignor.
struct InvoicePlaces {
    int formTop, formHeight, gridTop, gridHeight, consigneeTop, consignorTop;

    QRect form() const { return {14, formTop, 3022, formHeight}; }
    QRect transportItems() const { return {128, gridTop, 1472, gridHeight}; }
    QRect otherFees() const { return {1682, gridTop, 809, gridHeight}; }
    QRect consigneeReceives() const { return {1056, consigneeTop, 256, 52}; }
    QRect consignorReceives() const { return {1056, consignorTop, 256, 52}; }
    QRect consigneeDeducts() const { return {1312, consigneeTop, 210, 52}; }
    QRect consignorDeducts() const { return {1312, consignorTop, 210, 52}; }
};

inline constexpr InvoicePlaces wholeWindow = {16, 1640, 736, 640, 484, 660};
inline constexpr InvoicePlaces belowChooser = {112, 1544, 772, 612, 540, 692};
