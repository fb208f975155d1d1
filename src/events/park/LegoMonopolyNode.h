#pragma once
// A square of the park's board with what lies on it. A tap tells what it brings.
#include "engine/physics/Collider.h"
#include "events/park/LegoLandSystem.h"
#include "models/BubbleInfo.h"

class LegoMonopolyPartCom : public Component, public IOnClick {
    LISTED
public:
    void SetMonopolyTypes(LegoMonopolyTypes type);
    void OnClick() override;

private:
    BubbleInfo _partBubbleInfo;
};

class LegoMonopolyNode {
public:
    LegoMonopolyNode(GameObject& place, LegoMonopolyTypes type);
    GameObject& Place() const { return *place_; }
    GameObject& Part() const { return *part_; }
    Vector3 GetPlayerPosition() const;  // where the piece stands
    void SetItemState(bool isShown);
    void ShowTitle(bool isShown);
    void SetTittle();                    // in the player's language
    void Shake();

private:
    Ref<GameObject> place_, part_;
    LegoMonopolyTypes type_;
};
