#pragma once
// The panel of the jewel board: the cells with their jewels, the coins earned so far, and the buttons to collect them.
#include "core/Kinds.h"
#include "engine/Math.h"
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"

class GemsRecevier;
class MergeGemsPanelCom;

class MergeGemsPanel : public CFramework::UIObject {
public:
    // Except for ShowSample(), the static functions act on the open panel and do nothing without one.
    static void Select(GemType type);
    static void Update();
    static void CreatBgLightEff(Vector3 position);  // marks the position of a merge
    static void CreatBoxOpenEff(Vector3 position);
    // Moves a jewel of the highest level to its counter. If GetNewGemPanel is open, waits until it is closed.
    static void TryPlayMaxGemAnim();
    static void ShowSample();

    void Init() override;
    void Close() override;

private:
    void UpdateUI();
    void UpdateImage();
    void SetSlots();
    void BindCells();
    GemsRecevier& Cell(int slot) const;
    void ShowGrid();
    void ShowCollect(bool canCollect);
    void RefreshNoAdNode();
    void Claim(int times);
    void OnClickPromptBtn();
    void OnGain(const EventArgs& args);
    void PlayMaxGemAnim();
    void ShowHand();
    void MoveHand();
    void DragForPlayer(std::pair<int, int> slots);
    void HideHand();

    Ref<MergeGemsPanelCom> m_panel;
    bool m_btnState = true;  // the coins can be collected
    bool _canPlayGemAnim = true;
    Sequence handSequence;
    double handShown_ = 0;  // real time at which the hand appeared
};
