#pragma once
// The gem board's button on the main screen: it fills with the common counter, and says whether boxes wait, the board is full, or
// money can be taken.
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
