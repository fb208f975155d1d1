#pragma once
// Takes a gift code and pays what it stands for, once for each player. The codes come with the remote configuration.
#include "framework/ui/UIObject.h"

class GiftCodePanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override { return 9804; }
    void Init() override;

private:
    void OnClickConfirmBtn();
};
