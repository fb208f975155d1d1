#pragma once
// The unfinished base of a list that reuses a few rows for any number of elements.
#include "framework/ui/widgets/BaseItemAdapter.h"

class InfinityScrollList : public Component {
    REFLECTED
public:
    std::vector<ItemValue> Data;
    int CycleGetItem(int index) const;  // `index` wrapped into the range of Data; -1 without data
    GameObject* CreateItem() { return item->Clone(Object()); }
    void ReleaseItem(GameObject* object) { object->SetActive(false); }
    void DestoryItem(GameObject* object) { object->Destroy(); }

protected:
    void Init();

private:
    Ref<GameObject> item;
    int ShowItemCount = 0;
};
