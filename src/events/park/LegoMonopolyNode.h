#pragma once
// A square of the park's board and the thing on it. A tap shows what the square brings.
#include "engine/physics/Collider.h"
#include "events/park/LegoMonopolyTypes.h"
#include "models/BubbleInfo.h"

class ClipPlayer;

void ShrinkOrGrow(GameObject& thing, bool isShown, float seconds);

// The visible part of a square: its base, its name, and what is on it. The functions for the cannon's clips return the length of the clip in seconds.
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
    GameObject* GetItemTransform() const;    // the reward or sign on the square; null for the cannon's square
    GameObject* GetBottomTransform() const;  // what the token stands on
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
    bool GetReward() const;                                    // gives the reward; false for a corner, where the turn ends later
    static std::string GetPartTittle(LegoMonopolyTypes type);  // name in the player's language; empty for a corner
    static Vector3 GetPlayerPositionOffset(LegoMonopolyTypes type);

    Vector3 GetPlayerPosition() const;  // world position of the token on this square
    Vector3 GetPlayerLocalPosition() const { return GetPlayerPositionOffset(MonopolyTypes()); }
    void AddTransformToParent(GameObject& target);  // attaches the target, so that it moves with the square
    float Shake();
    // Shows or hides the reward or sign on the square. It grows or shrinks within `seconds`.
    void SetItemState(bool value, float seconds = 0) { partCom->SetItemState(value, seconds); }
    void ShowTittle(bool isShown) { partCom->ShowTittle(isShown); }

    float PlayArtillery() { return partCom->PlayArtilleryAnimation(); }
    float PlayArtilleryShoot();  // returns the seconds until the pearl leaves the barrel
    float StopArtillery() { return partCom->StopArtilleryAnimation(); }
    GameObject* GetArtilleryTransform() const { return partCom->GetArtilleryBulletPosition(); }

private:
    void OnChangeLanguage();
    const LegoMonopolyPartModel<LegoMonopolyTypes> partModel;
    Ref<GameObject> _partParentTransform;
    Ref<LegoMonopolyPartCom> partCom;
};
