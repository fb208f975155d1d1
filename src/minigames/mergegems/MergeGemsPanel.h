#pragma once
// The gem board on the screen: the cells with their gems, the money that they have brought, and the ways to take it.
#include "core/Kinds.h"
#include "engine/Math.h"
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"

class MergeGemsPanelCom;

class MergeGemsPanel : public CFramework::UIObject {
public:
    // Of the panel that is open; without one these do nothing.
    static void Select(GemType type);
    static void Update();
    static void CreatBgLightEff(Vector3 position);  // two have merged
    static void CreatBoxOpenEff(Vector3 position);
    static void TryPlayMaxGemAnim();  // the highest gem flies to its counter, once nothing lies over the board
    static void ShowSample();

    void Init() override;
    void Close() override;

private:
    void UpdateUI();
    void UpdateImage();
    void SetSlots();
    void BindCells();
    void ShowGrid();
    void ShowCollect(bool canCollect);
    void RefreshNoAdNode();
    void Claim(int times);
    void OnClickPromptBtn();
    void OnGain(const EventArgs& args);
    void PlayMaxGemAnim();
    void ShowHand();
    void HideHand();

    Ref<MergeGemsPanelCom> m_panel;
    bool m_btnState = true;     // the money can be taken
    bool _canPlayGemAnim = true;
    Sequence handSequence;
};
