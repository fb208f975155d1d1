#pragma once
// The piggy bank on the main screen: it fills with gems that fly into it, and shakes once it is full.
#include "framework/ui/PanelView.h"

class DiamondCollectionNodeCom : public PanelView {
    LISTED
public:
    void Start() override;

private:
    void UpdateUI();
    void OnBackToMain();
    void Fly(int count);
    void Shake(bool isFull);
    int collected_ = 0, level_ = -1;
    bool isShaking_ = false;
};
