#pragma once
// Makes the records follow their table: one record for each row, in the table's order, matched by the row's number. Existing records keep
// their values, new rows get new records, and records without a row are removed:
//
//     SyncWithTable(info.machines, DicStatic::m_legoMachineDatas(), &LegoMachineData::Id, &LegoLandMachineInfo::id);
#include <algorithm>
#include <vector>

template <class Record, class Row, class Base>
void SyncWithTable(std::vector<Record>& records, const std::vector<Row>& rows, int Row::*number, int Base::*id) {
    std::vector<Record> before = std::exchange(records, {});
    for (const Row& row : rows) {
        auto known = std::find_if(before.begin(), before.end(), [&](const Record& record) { return record.*id == row.*number; });
        if (known != before.end()) {
            records.push_back(*known);
            continue;
        }
        Record& record = records.emplace_back();
        if constexpr (requires { record.InitDefault(); }) record.InitDefault();
        record.*id = row.*number;
    }
}
