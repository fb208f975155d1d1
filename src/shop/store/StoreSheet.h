#pragma once
// Where the local store asks whether the player buys, above everything that the game shows.
#include "engine/time/Routine.h"
#include "framework/ui/UIObject.h"
#include "shop/store/IStore.h"

class StoreSheet : public CFramework::UIObject {
public:
    static void Ask(const StoreProduct& product, Callback<void(bool)> answer);  // answered exactly once
    static void ShowSample();
    int GetCurrentSortLayer() override;
    void Init() override;
    void Close() override;

private:
    Routine AwaitBack();
    Callback<void(bool)> answer_;
    bool isBought_ = false;
};
