#pragma once
// A record whose resetEvent is set begins anew, once. False when it wasn't due.
template <class Record>
bool ResetOnce(Record& record) {
    if (!record.resetEvent) return false;
    record.InitDefault();
    record.resetEvent = false;
    return true;
}
