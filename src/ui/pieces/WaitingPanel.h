#pragma once
// Keeps fingers away while a shop or a saved game is waited for. Who opened it closes it; the Back key doesn't.
#include "framework/ui/UIObject.h"

class WaitingPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override;
    void Init() override;
};
