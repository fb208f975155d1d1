#pragma once
// The local store's dialog in which the player buys or cancels. It is above the shop and the waiting panel.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"
#include "shop/store/IStore.h"

class StoreSheet : public CFramework::UIObject {
public:
    static void Ask(const StoreProduct& product, Callback<void(bool)> answer);  // `answer` is called exactly once
    static void ShowSample();
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    Routine AwaitBack();
    Callback<void(bool)> answer_;
    bool isBought_ = false;
};
