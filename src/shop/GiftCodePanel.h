#pragma once
// Pays the reward of a gift code, once for each player. The codes come from the remote configuration.
#include "framework/ui/UIObject.h"

class GiftCodePanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9804; }
    void Init() override;

private:
    void OnClickConfirmBtn();
};
