#include "spare/widgets/InfinityScrollList.h"

#include "engine/data/Fields.h"

FIELDS_OF(InfinityScrollList, Component, item, ShowItemCount)

void InfinityScrollList::Init() {
    if (!item) return Log::Error("item is null");
    item->SetActive(false);
    if (ShowItemCount < 1) Log::Error("ShowItemCount can not less than one");
}

int InfinityScrollList::CycleGetItem(int index) const {
    int count = int(Data.size());
    if (count > 0) return (index % count + count) % count;
    Log::Error("Data is null or Length is zero");
    return -1;
}
