#pragma once
// All tokens of the board, with the player's own first, and the sum of their effects.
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
