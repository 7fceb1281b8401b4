/*
 * Declares layouts that are global objects. As const objects they need extern to be seen outside
 * their own files. Files are initialised in no fixed order, so building one layout mustn't read
 * another.
 */
#pragma once

#include "records/record_layout.h"

extern const RecordLayout d_lomt_fpbd_main;
extern const RecordLayout d_lomt_fpbd_qtxm;
extern const RecordLayout d_lomt_fpbd_ysxm;
extern const RecordLayout d_lomt_fpkj_main;
extern const RecordLayout d_lomt_fpkj_qtxm;
extern const RecordLayout d_lomt_fpkj_ysxm;
extern const RecordLayout d_lomt_fptp_main;
extern const RecordLayout d_lomt_fptp_qtxm;
extern const RecordLayout d_lomt_fptp_ysxm;
extern const RecordLayout d_lomt_fpzfsj_main;
extern const RecordLayout d_lomt_fpzfsj_qtxm;
extern const RecordLayout d_lomt_fpzfsj_ysxm;
extern const RecordLayout d_lomt_fpzfzz_main;
extern const RecordLayout d_lomt_fpzfzz_qtxm;
extern const RecordLayout d_lomt_fpzfzz_ysxm;
