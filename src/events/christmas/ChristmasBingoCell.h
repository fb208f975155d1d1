#pragma once
// A cell of the Christmas board, or the prize of one of its lines. A cell lies face down until it is drawn; a prize is locked until its line
// is full, and then taken with a tap.
#include "core/Kinds.h"
#include "events/christmas/BingoCell.h"

class ChristmasBingoCellCom : public BingoCellCom {
    REFLECTED
public:
    Ref<Text> numText;
    Ref<CanvasGroup> backGround;   // its glow
    Ref<GameObject> frontGround;   // what covers it
    Ref<GameObject> lockState, finishState, claimState;
    Signal<> onEnable, onDisable;
    void OnEnable() override { onEnable(); }
    void OnDisable() override { onDisable(); }
};

class ChristmasBingoCell : public BingoCell {
public:
    void Init(GameObject* gameObject) override;
    void OnClickItem() override;
    float OnGetReward() override;
    void AddAnimation(const AnimateData& data) override;
    static std::string GetSpriteByPropId(ePropId prize, bool isGameCell);  // of its card

protected:
    void UpdateView() override;

private:
    void Show();
    void Shine(float upTo, float delay = 0);
    void PlayParticle() const;
    Routine Open();
    void EndTurn();
    Routine HighlightLine(AnimateData data);
    Routine ChangeMap(AnimateData data);
    void CompleteAll();
    ChristmasBingoCellCom& View() const { return *_panel; }
    Ref<ChristmasBingoCellCom> _panel;
    std::vector<Routine> shows_;
    bool isTurning_ = false;
};
