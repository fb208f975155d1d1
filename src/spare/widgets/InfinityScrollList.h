#pragma once
// The beginnings of a list that uses a few rows again and again for any number of elements.
#include "framework/ui/widgets/BaseItemAdapter.h"

class InfinityScrollList : public Component {
    REFLECTED
public:
    std::vector<ItemValue> Data;
    int CycleGetItem(int index) const;  // wrapped into the data; -1 without any
    GameObject* CreateItem() { return item->Clone(Object()); }
    void ReleaseItem(GameObject* object) { object->SetActive(false); }
    void DestoryItem(GameObject* object) { object->Destroy(); }

protected:
    void Init();

private:
    Ref<GameObject> item;
    int ShowItemCount = 0;
};
