#pragma once
// The jewel board's button on the main screen. It fills up with the board's counter, and shows whether boxes are waiting, the board is
// full, or coins can be collected.
#include "engine/ui/Widget.h"
#include "minigames/mergegems/MergeGemSystem.h"

class TweenPlayer;

class MergeGemNodeCom : public Component, public IMergeGemNode {
    REFLECTED
public:
    void ChangeState(State state, int Num) override;
    void GetNewBox(int boxCount, int extraId) override;
    void Awake() override;
    void Update() override;

private:
    void OnTutorialFinish();
    Routine CreateNewBox(int extraId);
    Ref<GameObject> m_tipsImage, m_redPoint, m_redPoint_money, m_newBox;
    Ref<Text> m_text;
    Ref<Image> m_box;
    Ref<TweenPlayer> m_anim;
};
