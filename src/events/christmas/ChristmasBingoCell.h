#pragma once
// The view of a cell of the Christmas board, or of a line's prize. A cell is covered until a voucher opens it. A prize is locked until its
// line is full, and is then claimed with a tap.
#include "core/Kinds.h"
#include "events/christmas/BingoCell.h"

class ChristmasBingoCellCom : public BingoCellCom {
    REFLECTED
public:
    Ref<Text> numText;
    Ref<CanvasGroup> backGround;  // the glow around the card
    Ref<GameObject> frontGround;  // the cover of a closed cell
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
    static std::string GetSpriteByPropId(ePropId prize, bool isGameCell);  // sprite of the card behind the prize

protected:
    void UpdateView() override;

private:
    void ShowAmount();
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
    std::vector<Routine> animations_;
    bool isTurning_ = false;
};
