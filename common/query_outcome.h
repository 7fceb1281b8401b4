#pragma once

class QString;
class RecordStore;

// What the user is told after a read that was asked for. Look-ups that run by themselves stay silent.

// The database's own words behind "读取数据失败！".
void tellReadFailure(const QString &errorText);

// After RecordStore::retrieve: that it failed or found nothing; not a word if there are rows.
void tellQueryOutcome(const RecordStore &store);
