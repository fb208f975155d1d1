#pragma once
// A square of the park's board with what lies on it. A tap tells what it brings.
#include "engine/physics/Collider.h"
#include "events/park/LegoMonopolyTypes.h"
#include "models/BubbleInfo.h"

class ClipPlayer;

void ShrinkOrGrow(GameObject& thing, bool isShown, float seconds);

// The thing on the square. The one with the cannon plays its clips; each gives the seconds that it takes.
class LegoMonopolyPartCom : public Component, public IOnClick {
    REFLECTED
public:
    void SetMonopolyTypes(LegoMonopolyTypes types);
    void SetTittle(const std::string& content);
    void ShowTittle(bool isShown, float seconds = 0.25f);
    void SetItemState(bool value, float seconds);
    float PlayArtilleryAnimation();
    float PlayArtilleryAnimationShoot();
    float StopArtilleryAnimation();
    GameObject* GetItemTransform() const;    // what waits there; the corners have none
    GameObject* GetBottomTransform() const;  // what the piece stands on
    GameObject* GetTittleTransform() const;
    GameObject* GetArtilleryBulletPosition() const;  // where the pearl leaves the barrel
    void OnClick() override;

private:
    ClipPlayer& Cannon() const;
    BubbleInfo _partBubbleInfo;
};

class LegoMonopolyNode : public Tracked {
public:
    LegoMonopolyNode(const LegoMonopolyPartModel<LegoMonopolyTypes>& partModel, GameObject& partParentTransform);
    int Index() const { return partModel.Index; }
    LegoMonopolyTypes MonopolyTypes() const { return partModel.RewardType; }
    bool GetReward() const;  // false: a corner, which goes on with it
    static std::string GetPartTittle(LegoMonopolyTypes type);  // in the player's language
    static Vector3 GetPlayerPositionOffset(LegoMonopolyTypes type);

    Vector3 GetPlayerPosition() const;  // where the piece stands
    Vector3 GetPlayerLocalPosition() const { return GetPlayerPositionOffset(MonopolyTypes()); }
    void AddTransformToParent(GameObject& target);  // it moves with the square
    float Shake();
    void SetItemState(bool value, float seconds = 0) { partCom->SetItemState(value, seconds); }  // it shrinks and grows in this time
    void ShowTittle(bool isShown) { partCom->ShowTittle(isShown); }

    float PlayArtillery() { return partCom->PlayArtilleryAnimation(); }
    float PlayArtilleryShoot();  // until the pearl leaves
    float StopArtillery() { return partCom->StopArtilleryAnimation(); }
    GameObject* GetArtilleryTransform() const { return partCom->GetArtilleryBulletPosition(); }

private:
    void OnChangeLanguage();
    const LegoMonopolyPartModel<LegoMonopolyTypes> partModel;
    Ref<GameObject> _partParentTransform;
    Ref<LegoMonopolyPartCom> partCom;
};
