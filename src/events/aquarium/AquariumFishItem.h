#pragma once
// An animal's tile in a tank's panel. A tap opens the animal's details.
#include "events/aquarium/AquariumModel.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class AquariumFishItemCom : public PanelView {
    REFLECTED
public:
    Ref<Image> TileImg;
    Part<Image> FishIconImg{this, "FishIcon"};
    Part<GameObject> ActiveImg{this, "Active"};
    Part<GameObject> warningImg{this, "warning"};
    void Awake() override;
};

class AquariumFishItem : public BaseItemAdapter {
public:
    void Init(GameObject* gameObject) override;
    void UpdateView(int idx, const ItemValue& param) override;  // param: an AquariumFishModel
    void OnClickItem() override;

private:
    void RefreshView(const AquariumFishModel& model);
    Ref<AquariumFishItemCom> m_panel;
    AquariumFishModel shown_{};
};
