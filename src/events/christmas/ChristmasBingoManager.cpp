#include "events/christmas/ChristmasBingoManager.h"

#include "core/KindNames.h"
#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/time/Clock.h"
#include "engine/tween/Tween.h"
#include "framework/Mgr.h"
#include "framework/assets/EffectManager.h"

FIELDS_OF(ChristmasBingoManager, Component)

using Model = ChristmasBingoCellModel;
static constexpr int N = ChristmasBingoModel::Dimension;

// Prizes stand at the end of their line: right of a row, below a column, and of the diagonals in both right corners.
void ChristmasBingoManager::Awake() {
    for (int row = 0; row < N; ++row)
        for (int column = 0; column < N; ++column) Add(row, column, row + column);
    for (int i = 0; i < N; ++i) Add(i, N, N + i);
    for (int i = 0; i < N; ++i) Add(N, i, N + i);
    Add(N, N, 2 * N);
    Add(-1, N, N - 1);
    Need<GameObject>(Object(), "Cell")->SetActive(false);
}

void ChristmasBingoManager::Add(int row, int column, int step) {
    constexpr float Pitch = 110;
    const GameObject* original = Need<GameObject>(Object(), "Cell");
    GameObject* look = original->Clone(Object());
    look->SetActive(true);
    look->SetName(row < 0 ? "Corner" : fmt::format("Cell{}{}", row, column));
    look->Rect()->SetAnchoredPosition(original->Rect()->AnchoredPosition() + Pitch * Vector2(float(column), float(-row)));
    size_t place = squares_.size();
    Need<Button>(look)->OnClick().Add({this, [this, place] {
                                           Model* model = squares_[place].model.Get();
                                           if (model && model->CanGetReward()) OnTake(*model);
                                       }});
    squares_.push_back({look, nullptr, step});
}

void ChristmasBingoManager::Hold(const ChristmasBingoModel& board) {
    size_t place = 0;
    for (int row = 0; row < N; ++row)
        for (int column = 0; column < N; ++column) squares_[place++].model = &board.Cell(row, column);
    for (const Line& line : board.Lines()) squares_[place++].model = line.prize;
}

void ChristmasBingoManager::Show(const ChristmasBingoModel& board) {
    Hold(board);
    Refresh();
}
void ChristmasBingoManager::Refresh() {
    for (const Square& square : squares_)
        if (square.model) Dress(square, square.model->IsRewarded());
}

// ---------------------------------------------------------------- one square
static const char* ColourOf(ePropId prize) {
    switch (prize) {
        case ePropId::Gem:
        case ePropId::LengendChest:
        case ePropId::ChristmasLegendManagerCard: return "yellow";
        case ePropId::EpicChest:
        case ePropId::ChristmasAdvancedChest:
        case ePropId::ChristmasEpicManagerCard: return "purple";
        case ePropId::ChristmasMoney: return "grey";
        default: return "blue";
    }
}

void ChristmasBingoManager::Dress(const Square& square, bool isOpen) const {
    const Model& model = *square.model;
    const ePropId prize = model.GetRewardItem().GetPropId();
    bool isCovered = model.IsGameCell() && !isOpen, isReady = model.CanGetReward(), isLocked = !model.IsGameCell() && !isOpen && !isReady;
    GameObject* look = square.look.Get();
    auto show = [look](const char* part, bool isShown) { Need<GameObject>(look, part)->SetActive(isShown); };
    Need<Image>(look)->SetSprite(isCovered ? "ChristmasAtlas/rec_chris_star" : fmt::format("ChristmasAtlas/rec_chris_{}", isLocked ? "locked" : ColourOf(prize)));
    auto* icon = Need<Image>(look, "Icon");
    icon->Object()->SetActive(!isCovered);
    icon->SetSprite(fmt::format("ChristmasAtlas/ic_{}", EnumName(prize)));
    icon->SetAlpha(isLocked ? 0.6f : 1);
    auto* amount = Need<Text>(look, "Num");
    amount->Object()->SetActive(!isCovered);
    amount->SetText(model.GetRewardStr());
    amount->SetOutline({0.082f, 0.275f, 0.361f, 1}, isLocked ? 0 : 2);
    show("Lock", isLocked);
    show("Ready", isReady);
    show("Paid", isOpen && !model.IsGameCell());
}

// It turns like a card; at its edge it changes.
void ChristmasBingoManager::Flip(const Square& square, float delay, Callback<void()> atEdge) {
    constexpr float Half = 0.15f;
    GameObject* look = square.look.Get();
    Tweens::CompleteAll(look);
    Tweens::Scale(look, {0, 1, 1}, Half).SetDelay(delay).SetEase(Ease::InSine).OnComplete({look, [look, atEdge] {
                                                                                                atEdge();
                                                                                                Tweens::Scale(look, 1, Half).SetEase(Ease::OutBack);
                                                                                            }});
}

void ChristmasBingoManager::Open(const Model& cell) {
    for (const Square& square : squares_)
        if (square.model == &cell) Flip(square, 0, {this, [this, &square] { if (square.model) Dress(square, true); }});
}

// Small pictures of the prize fly out of it, all round.
void ChristmasBingoManager::Burst(const Model& cell) {
    constexpr float Lasts = 0.7f, Way = 96;
    for (const Square& square : squares_) {
        GameObject* burst = square.model == &cell ? Mgr::effectMgr()->CreateEffect("PrizeBurst", {0, 0, 0}, true, Lasts) : nullptr;
        if (!burst) continue;
        burst->SetParent(Object(), false);
        burst->SetLocalScale(Vector3(1));
        burst->SetPosition(square.look->Position());
        int i = 0, count = burst->ChildCount();
        for (GameObject* piece : burst->Children()) {
            float turn = 2 * Math::Pi * (float(i++) + 0.25f) / float(count);
            Need<Image>(piece)->SetSprite(fmt::format("ChristmasAtlas/ic_{}", EnumName(cell.GetRewardItem().GetPropId())));
            piece->Rect()->SetAnchoredPosition({0, 0});
            piece->SetLocalScale(Vector3(1));
            Tweens::AnchorMove(piece, Way * Vector2(std::cos(turn), std::sin(turn)), Lasts).SetEase(Ease::OutCubic);
            Tweens::Scale(piece, 0, Lasts).SetEase(Ease::InQuad);
        }
    }
}

// ---------------------------------------------------------------- many of them
Routine ChristmasBingoManager::Turn(const ChristmasBingoModel& board) {
    constexpr float StepTime = 0.15f, FlipTime = 0.3f;
    Hold(board);
    for (const Square& square : squares_)
        Flip(square, StepTime * float(square.step), {this, [this, &square] { if (square.model) Dress(square, square.model->IsRewarded()); }});
    co_await Seconds(StepTime * 2 * N + FlipTime);
}

ChristmasBingoManager::Squares ChristmasBingoManager::Of(const Line& line) const {
    Squares found;
    auto add = [&](const Model* model) {
        for (const Square& square : squares_)
            if (square.model == model) found.push_back(square.look);
    };
    for (const Model* cell : line.cells) add(cell);
    add(line.prize);
    return found;
}

Routine ChristmasBingoManager::LightUp(Squares squares) {
    constexpr float StepTime = 0.15f, Lasts = 1.1f, Fades = 0.15f;
    double begun = Clock::Now();
    auto glow = [](GameObject* square) { return Need<CanvasGroup>(square, "Glow"); };
    for (size_t i = 0; i < squares.size(); ++i) {
        Need<GameObject>(squares[i].Get(), "Glow")->SetActive(true);
        glow(squares[i].Get())->SetAlpha(0);
        Tweens::Fade(glow(squares[i].Get()), 1, Fades).SetDelay(StepTime * float(i));
    }
    co_await Seconds(Lasts);
    for (const auto& square : squares) Tweens::Fade(glow(square.Get()), 0, Fades);
    co_await Seconds(float(begun + Lasts + Fades - Clock::Now()));
}
