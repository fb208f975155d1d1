#pragma once
// What all rows that sell levels share. Their button buys as long as it is held, and rests once before each leap. While it can't be
// pressed, a press leads to what is missing. Who was led here by a mission sees a hand at it until he has pressed. Who derives from it says
// what is shown and what a level does.
#include "ui/pieces/UpgradeRowCom.h"

class UpgradeRow : public Tracked {
public:
    void ShakeButton() { view_->Pulse(); }

protected:
    explicit UpgradeRow(GameObject& row);
    virtual bool OnClickLvUpBtn() = 0;  // whether a level was bought
    virtual void OnClickDisBtn();  // more coins, if nothing else

    void OnItemChanged();           // another thing is shown: a finger that still holds the button doesn't buy for it
    void RestBefore(int jump);
    // Says whether the next level can be bought, and draws the eye to the button if that was asked for.
    void Allow(bool canBuy, bool isPointedOut);
    UpgradeRowCom& View() const { return *view_; }
    bool IsShown() const { return bool(view_); }

private:
    Ref<UpgradeRowCom> view_;
    std::vector<int> rested_;
    bool isPointedOut_ = false;
};

template <class T>
bool Contains(const std::vector<T>& all, const T& one) {
    return std::find(all.begin(), all.end(), one) != all.end();
}
