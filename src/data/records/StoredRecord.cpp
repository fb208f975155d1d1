#include "data/records/StoredRecord.h"

namespace {
std::vector<const StoredRecordBase*>& Known() {
    static std::vector<const StoredRecordBase*> records;
    return records;
}
std::string NameOf(std::string_view className) {
    std::string name(className);
    name[0] = char(std::tolower(name[0]));
    return name;
}
}  // namespace

StoredRecordBase::StoredRecordBase(std::string_view className, bool progress) : name(NameOf(className)), isProgress(progress) {
    Known().push_back(this);
}
StoredRecordBase::~StoredRecordBase() { std::erase(Known(), this); }

void StoredRecordBase::Missing() const { throw std::logic_error(fmt::format("{} isn't loaded yet", name)); }

// Sorted, because the order in which static objects are created differs between builds.
std::vector<const StoredRecordBase*> StoredRecordBase::All() {
    auto place = [](const StoredRecordBase* record) { return std::make_pair(record->name != "tutorialInfo", std::string_view(record->name)); };
    auto records = Known();
    std::sort(records.begin(), records.end(), [&](auto* a, auto* b) { return place(a) < place(b); });
    return records;
}
