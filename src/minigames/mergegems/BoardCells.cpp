#include "minigames/mergegems/BoardCells.h"

#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Fingers.h"
#include "framework/AppStatic.h"
#include "minigames/mergegems/MergeGemsPanel.h"

FIELDS_OF(GemsRecevier, Component)
FIELDS_OF(MergeGemImage, Component)
FIELDS_OF(DefalutDropHandler, Component)
FIELDS_OF(GemMaxLevelNode, Component, gemCount)

std::string HolidayBox(int look) {
    if (AppStatic().OpenEasterEgg) return fmt::format("Main/MergeGem/egg{}", look);
    return AppStatic().IsInChristmas ? fmt::format("Main/MergeGem/christmas{}", look) : "";
}

std::string GemPicture(GemType type) {
    if (type == GemType::None) return "";
    if (type == GemType::Box)
        if (std::string festive = HolidayBox(Random::Shared().Range(1, 6)); !festive.empty()) return festive;
    return fmt::format("MergeGemsAtlas/{}", int(type));
}

static void ShowGain(const GameObject& from, const BigInteger& reward) {
    if (reward.Sign() > 0) EvtDispatcher::Trigger(Events::OnMergeGemPanelAddMoney, {from.Position(), "+" + StringUtils::GetNumStr(reward)});
}

// ---------------------------------------------------------------- a cell
void GemsRecevier::Awake() {
    m_selectedTypeImg = Need<Image>(Object(), "MainGame");
    m_selectedSelfImg = Need<Image>(Object(), "Selected");
}

// Makes the cell the owner of the image and scales the image to the cell.
void GemsRecevier::Take(MergeGemImage& gem) {
    constexpr float Part = 0.83f;
    img = &gem;
    gem.SetRecevier(this);
    gem.Object()->MakeRect()->SetSize(Object()->MakeRect()->Size() * Part);
}

void GemsRecevier::Init(int index, MergeGemImage* target) {
    img = target;
    Index = index;
    if (!target) return;
    Take(*target);
    target->Object()->SetPosition(Object()->Position());
    MergeGemSystem::Inst().Register(index, this);
    SwitchType(Gem());
}

GameObject* GemsRecevier::GetReceiver() { return img ? img->Object() : nullptr; }

void GemsRecevier::SwitchType(GemType type) {
    if (!img) return;
    GameObject& gem = *img->Object();
    Tweens::KillAll(&gem);
    gem.SetLocalScale(Vector3(1));
    gem.SetLocalAngles(Vector3(0));
    gem.SetPosition(Object()->Position());
    Image& picture = *Need<Image>(&gem);
    picture.SetTakesTouches(type != GemType::None);
    picture.SetAlpha(type == GemType::None ? 0.0f : 1.0f);
    picture.SetSprite(GemPicture(type));
    if (type == GemType::Box && MergeGemSystem::Inst().NewBoxSet.erase(Index) > 0) Arrive(gem);
}

// The box falls from above and bounces twice.
void GemsRecevier::Arrive(GameObject& box) {
    auto bounce = [&box](float height, float half, float after) {
        Tweens::LocalMove(&box, {0, height, 0}, half, Tweens::Y).SetRelative().SetEase(Ease::InOutQuad).SetLoops(2, Loop::Yoyo).SetDelay(after);
    };
    constexpr float Height = 1000;
    Vector3 place = box.LocalPosition();
    box.SetLastSibling();
    Need<Image>(&box)->SetAlpha(0);
    Tweens::Fade(Need<Image>(&box), 1, 0.3f);
    box.SetLocalPosition(place + Vector3(0, Height, 0));
    Tweens::LocalMove(&box, place, 1).SetEase(Ease::InQuad).SetDelay(0.3f);
    bounce(150, 0.2f, 1.3f);
    bounce(50, 0.1f, 1.7f);
}

void GemsRecevier::Catch(GameObject* target) {
    if (!target) return;
    Take(*Need<MergeGemImage>(target));
    Image* picture = Need<Image>(target);
    auto rest = [this, picture] { picture->SetTakesTouches(Gem() != GemType::None); };
    constexpr float Near = 1e-5f;
    if (glm::distance(target->Position(), Object()->Position()) < Near) return rest();
    Tweens::KillAll(target);
    target->SetLocalScale(Vector3(1));
    picture->SetTakesTouches(false);
    Tweens::Move(target, Object()->Position(), 0.2f).OnComplete({this, rest});
}

void GemsRecevier::SelectType(GemType type) {
    Tweens::KillAll(m_selectedTypeImg->Object());
    Tweens::Fade(m_selectedTypeImg.Get(), type != GemType::None && type == Gem() ? 1.0f : 0.0f, 0.2f).SetEase(Ease::Linear);
}

void GemsRecevier::Shake(const BigInteger& reward) {
    if (Gem() == GemType::None || !img) return;
    img->Shake(Gem() == GemType::Box);
    ShowGain(*img->Object(), reward);
}

void GemsRecevier::OnPointerEnter(PointerEvent&) {
    if (MergeGemSystem::Inst().StartType() == GemType::None || isShowing) return;
    Tweens::KillAll(m_selectedSelfImg->Object());
    isShowing = true;
    isFading = false;
    Tweens::Fade(m_selectedSelfImg.Get(), 0.7f, 0.2f).OnComplete({this, [this] { isShowing = false; }});
}

void GemsRecevier::OnPointerExit(PointerEvent&) {
    if (m_selectedSelfImg->Alpha() == 0 || isFading) return;
    Tweens::KillAll(m_selectedSelfImg->Object());
    isFading = true;
    isShowing = false;
    Tweens::Fade(m_selectedSelfImg.Get(), 0, 0.2f).OnComplete({this, [this] { isFading = false; }});
}

void GemsRecevier::OnDrop(PointerEvent& event) {
    if (Pointers::Count() > 1 || MergeGemSystem::Inst().StartIndex() < 0) return;
    MergeGemSystem::Inst().SetExitIndex(Index);
    event.used = true;
}

void DefalutDropHandler::OnDrop(PointerEvent& event) {
    if (!event.used && MergeGemSystem::Inst().StartIndex() >= 0) MergeGemSystem::Inst().SetExitIndex(-1);
}

// ---------------------------------------------------------------- a jewel
void MergeGemImage::SetRecevier(GemsRecevier* recevier) { m_recevier = recevier; }

void MergeGemImage::Shake(bool isBox) {
    GameObject* gem = Object();
    m_shake.Kill();  // stop only the shake: the jewel may also be moving
    gem->SetLocalAngles(Vector3(0));
    gem->SetLocalScale(Vector3(1));
    if (!isBox) {
        m_shake = Tweens::Punch(gem, Tweens::Punched::Scale, Vector3(0.6f), 0.2f, 1, 0.1f);
        return;
    }
    Sequence wobble;
    for (float degrees : {-30.0f, 30.0f, -15.0f, 0.0f}) wobble.Append(Tweens::LocalRotate(gem, {0, 0, degrees}, 0.15f).SetEase(Ease::Linear));
    m_shake = wobble;
}

void MergeGemImage::OnPointerDown(PointerEvent&) {
    if (!m_recevier || m_recevier->Gem() != GemType::Box) return;
    m_changed = true;
    MergeGemSystem::Inst().OpenBox(m_recevier->Index);
    onClick();
}

void MergeGemImage::OnPointerUp(PointerEvent&) { m_changed = false; }

void MergeGemImage::OnDragBegin(PointerEvent& event) {
    MergeGemSystem& board = MergeGemSystem::Inst();
    if (m_changed || !m_recevier || board.StartIndex() >= 0) return;  // drag only one jewel at a time
    m_finger = event.finger;
    m_follows = Pointers::Count() <= 1;
    MergeGemsPanel::Select(m_recevier->Gem());
    board.SetStartIndex(m_recevier->Index);
    Object()->SetLastSibling();
}

void MergeGemImage::OnDrag(PointerEvent& event) {
    if (m_finger != event.finger || !m_follows) return;
    Object()->SetPosition({event.position, Object()->Position().z});
    GemsRecevier* below = nullptr;
    for (GameObject* hit : Pointers::HitsAt(event.position))
        if ((below = hit->Get<GemsRecevier>())) break;
    Hover(below, event);
}

void MergeGemImage::Hover(GemsRecevier* cell, PointerEvent& event) {
    if (m_hovered == cell) return;
    if (m_hovered) m_hovered->OnPointerExit(event);
    m_hovered = cell;
    if (cell) cell->OnPointerEnter(event);
}

void MergeGemImage::OnDragEnd(PointerEvent& event) {
    m_changed = false;
    if (m_finger != event.finger) return;
    Drop(event);
}

void MergeGemImage::Drop(PointerEvent& event) {
    m_finger = -1;
    Hover(nullptr, event);
    // If no drop has ended the drag, for example because the game has paused, return the jewel to its cell.
    if (m_recevier && MergeGemSystem::Inst().StartIndex() == m_recevier->Index) MergeGemSystem::Inst().SetExitIndex(-1);
}

void MergeGemImage::OnDisable() {
    PointerEvent none;
    if (m_finger >= 0) Drop(none);
}

// ---------------------------------------------------------------- jewels of the highest level
void GemMaxLevelNode::SetGemCount(int count) {
    gemCount->SetText(std::to_string(count));
    SetNodeState(count > 0);
}

void GemMaxLevelNode::Shake(const BigInteger& reward) {
    m_shake.Kill();
    Object()->SetLocalScale(Vector3(1));
    m_shake = Tweens::Punch(Object(), Tweens::Punched::Scale, Vector3(0.6f), 0.2f, 1, 0.1f);
    ShowGain(*Object(), reward);
}
