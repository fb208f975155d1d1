#pragma once
// The view of a bingo cell: it follows the cell that it is given, shows that it is paid, and plays what the board asks for.
#include "engine/time/Routine.h"
#include "events/christmas/IBingoCell.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/BaseItemAdapter.h"

class BingoCellCom : public PanelView {
    REFLECTED
public:
    Ref<Image> BingoCellImg;  // the card, and the picture of its prize
    Part<Image> imgImg{this, "Icon"};
    void Awake() override;
};

class BingoCell : public BaseItemAdapter, public IBingoCellCom {
public:
    Signal<IBingoCell*, IBingoCell*> OnBingoCellChanged;  // the one before, if any, and the new one
    void Init(GameObject* gameObject) override;
    void UpdateView(int at, const ItemValue& param) override;
    void Dispose() override;
    float OnGetReward() override;
    void AddAnimation(const AnimateData& data) override;

protected:
    friend class BingoGameManager;  // which tells those of the diagonals when they go
    static constexpr float AnimationTime = 0.15f;
    virtual void UpdateView() {}
    bool Add(const AnimateData& data);  // false when it has an equal one
    void Drop(AnimateData data);        // by value, as it goes with its list
    static void Turn(GameObject* card, Callback<void()> atEdge = {});  // to its edge and back
    Ref<BingoCellCom> m_panel;
    Ref<IBingoCell> _bingoCell;
    bool _lastBingoState = false;  // whether it was seen to be paid
    std::vector<AnimateData> _animateData;
};
