#pragma once
// Offers a video for nothing: for who tries advertisements.
#include "framework/ui/UIObject.h"

class ADPanel : public CFramework::UIObject {
public:
    static void ShowSample();
    void Init() override;
};
