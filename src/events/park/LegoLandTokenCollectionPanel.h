#pragma once
// All figures of the board, those that the player has first, and what they bring together.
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
