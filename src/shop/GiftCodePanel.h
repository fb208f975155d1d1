#pragma once
// Pays the reward of a gift code, once for each player. The codes come from the remote configuration.
#include "framework/ui/UIObject.h"

class GiftCodePanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return int(CFramework::eUILayer::GiftCodePanel); }
    void Init() override;

private:
    void OnClickConfirmBtn();
};
