#pragma once
// Gives the record its start values if its resetEvent is true, then clears the flag. Returns whether it did so.
template <class Record>
bool ResetOnce(Record& record) {
    if (!record.resetEvent) return false;
    record.InitDefault();
    record.resetEvent = false;
    return true;
}
