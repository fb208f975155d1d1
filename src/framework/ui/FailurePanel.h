#pragma once
// Tells players what doesn't work, and what they can do about it.
#include "framework/ui/UIObject.h"

namespace CFramework {

class FailurePanel : public UIObject {
public:
    static void Open(const std::string& textKey, Callback<void()> tryAgain);
    // For when no panel can be shown: uses the message box of SetMessageBox(), and then quits the game.
    static void ShowMessageBox(const std::string& textKey);
    static void SetMessageBox(std::function<void(const std::string& sentence)> tell);
    int GetCurrentSortLayer() override { return int(eUILayer::FailurePanel); }
    void Init() override;

private:
    void OnTryAgain();
    Callback<void()> tryAgain_;
};

}  // namespace CFramework
