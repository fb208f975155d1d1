#pragma once
// What a finger touches on the board: each slot has a cell, and above the cells lies a picture for each gem. A cell owns one
// picture at a time; merging and moving hands pictures on. The rules are those of MergeGemSystem.
#include "engine/tween/Tween.h"
#include "engine/ui/Widget.h"
#include "minigames/mergegems/MergeGemSystem.h"

class MergeGemImage;

class GemsRecevier : public Component, public IMergeGemsHandler, public IDrop, public IPointerEnter, public IPointerExit {
    REFLECTED
public:
    int Index = -1;
    void Init(int index, MergeGemImage* target);
    GemType Gem() const { return MergeGemSystem::Inst().GetGemTypeByIndex(Index); }

    void Catch(GameObject* target) override;
    GameObject* GetReceiver() override;
    void SelectType(GemType type) override;
    void SwitchType(GemType type) override;
    void Shake(const BigInteger& reward) override;

    void Awake() override;
    void OnDrop(PointerEvent& event) override;
    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerExit(PointerEvent& event) override;

private:
    void Take(MergeGemImage& gem);
    void Arrive(GameObject& box);
    Ref<MergeGemImage> img;
    Ref<Image> m_selectedTypeImg, m_selectedSelfImg;
    bool isShowing = false, isFading = false;
};

class MergeGemImage : public Component,
                      public IPointerDown,
                      public IPointerUp,
                      public IDragBegin,
                      public IDrag,
                      public IDragEnd,
                      public IDrop {
    REFLECTED
public:
    Signal<> onClick;  // a press has opened a box
    void SetRecevier(GemsRecevier* recevier);
    GemsRecevier* GetRecevier() const { return m_recevier.Get(); }
    void Shake(bool isBox);

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnDragBegin(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnDragEnd(PointerEvent& event) override;
    void OnDrop(PointerEvent&) override {}  // the cell below takes it
    void OnDisable() override;              // a pause or a closed panel: the gem goes home

private:
    void Hover(GemsRecevier* cell, PointerEvent& event);
    void LetGo(PointerEvent& event);
    Ref<GemsRecevier> m_recevier, m_hovered;
    Tween m_shake;
    int m_finger = -1;       // that drags it
    bool m_follows = false;  // not when two fingers began
    bool m_changed = false;  // this touch has opened a box, and does nothing more
};

// Behind the board: what no cell took goes back.
class DefalutDropHandler : public Component, public IDrop {
    REFLECTED
public:
    void OnDrop(PointerEvent& event) override;
};

// How many of the highest gems have left the board.
class GemMaxLevelNode : public Component {
    REFLECTED
public:
    void SetGemCount(int count);
    void SetNodeState(bool state) { Object()->SetActive(state); }
    void Shake(const BigInteger& reward);

private:
    Ref<Text> gemCount;
    Tween m_shake;
};

// The picture of a gem or of a closed box, which looks festive in season.
std::string GemPicture(GemType type);
std::string HolidayBox(int look);  // empty out of season
