#pragma once
// Tells the player that something can't go on, and what he can do about it.
#include "framework/ui/UIObject.h"

namespace CFramework {

class FailurePanel : public UIObject {
public:
    static void Open(const std::string& textKey, Callback<void()> tryAgain);
    // When no panel can be shown: in a box of the machine's own. The game ends after it.
    static void ShowMessageBox(const std::string& textKey);
    static void SetMessageBox(std::function<void(const std::string& sentence)> tell);
    int GetCurrentSortLayer() override { return 10000; }
    void Init() override;

private:
    void OnTryAgain();
    Callback<void()> tryAgain_;
};

}  // namespace CFramework
