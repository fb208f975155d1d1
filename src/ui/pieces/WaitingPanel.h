#pragma once
// Blocks touches while the game waits, for example for the store or the cloud. The code that opens it must close it; the Back key doesn't.
#include "framework/ui/UIObject.h"

class WaitingPanel : public CFramework::UIObject {
public:
    int GetCurrentSortLayer() override;
    void Init() override;
};
