#pragma once
// All tokens of the board, the player's own first, and the sum of the effects of the player's tokens.
#include "framework/ui/UIObject.h"

class LegoLandTokenCollectionPanel : public CFramework::UIObject {
public:
    static void AddPanel();
    void Init() override;

private:
    void OnClickClose();
    void OnClickDialogBtn();
    void UpdateAllToken();
};
