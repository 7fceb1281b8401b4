#pragma once

#include "records/record_layout.h"

// The criteria by which invoices are chosen. A form has one row with a field for each:
//   kprq, kpsj                first and last day of issue
//   jddm, jdhm, skm           code, first and last number
//   jqbh                      machine that issued it
//   shrsbh, fhrsbh, cyrsbh    taxpayer ids of consignee, consignor and carrier
//   nsrsbh                    taxpayer id of consignee or consignor; the field's column is shrsbh
//   zgswjg_dm, kpr            tax office and drawer
struct CriteriaForm {
    QString name;
    const char *left;         // the fields from top to bottom, as "kprq kpsj jddm"; Tab follows them
    const char *right;
    int top = 0;              // of the first line
    int lineHeight = 0;
};

RecordLayout criteriaForm(const CriteriaForm &form);

// The condition of a select over the invoice headers. Besides the fields above it knows dkbz and fpbz.
// CriteriaWindow::criteria() has the values for its arguments.
struct CriteriaCondition {
    QString text;
    QList<ArgumentLayout> arguments;
};

CriteriaCondition criteriaCondition(const char *criteria);

// The pattern of "like ? escape '!'" for texts that contain this one; all for an empty one. In a query "%" and "_"
// stay wildcards; the disk knows none, so what is compared with it takes them literally.
QString containing(const QString &text);
QString containingLiterally(const QString &text);
