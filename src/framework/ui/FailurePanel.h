#pragma once
// Tells the player that something can't go on, and what he can do about it.
#include "framework/ui/UIObject.h"

namespace CFramework {

class FailurePanel : public UIObject {
public:
    static void Open(const std::string& textKey, Callback<void()> tryAgain);
    int GetCurrentSortLayer() override { return 10000; }
    void Init() override;

private:
    void OnTryAgain();
    Callback<void()> tryAgain_;
};

}  // namespace CFramework
