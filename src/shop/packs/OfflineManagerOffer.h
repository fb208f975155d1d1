#pragma once
// The offer below the dialogs that speak of the player's absence: a longer one pays, or in the town a partner. Whoever has it sees nothing.
#include <memory>

#include "framework/ui/PanelView.h"

class ShopPackageItem;

class OfflineManagerOffer : public PanelView {
    LISTED
public:
    OfflineManagerOffer();
    ~OfflineManagerOffer() override;
    void Start() override;

private:
    void Show();
    std::string page_;  // the dialog, under whose name the purchase is counted
    std::unique_ptr<ShopPackageItem> row_;
};
