#include "events/christmas/BingoCell.h"

#include "engine/data/Fields.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"

FIELDS_OF(BingoCellCom, PanelView)

void BingoCellCom::Awake() {
    PanelView::Awake();
    BingoCellImg = Object()->Get<Image>();
}

void BingoCell::Init(GameObject* gameObject) {
    BaseItemAdapter::Init(gameObject);
    m_panel = Need<BingoCellCom>(gameObject);
}

void BingoCell::UpdateView(int at, const ItemValue& param) {
    BaseItemAdapter::UpdateView(at, param);
    IBingoCell* cell = param.Is<IBingoCell*>() ? param.Get<IBingoCell*>() : nullptr;
    if (!cell || _bingoCell == cell) return;
    if (_bingoCell) _bingoCell->Unregister(this);
    OnBingoCellChanged(_bingoCell.Get(), cell);
    _animateData.clear();
    _bingoCell = cell;
    cell->Register(this);
    _lastBingoState = cell->IsRewarded();
    UpdateView();
}

void BingoCell::Dispose() {
    if (_bingoCell) _bingoCell->Unregister(this);
    BaseItemAdapter::Dispose();
}

void BingoCell::Turn(GameObject* card, Callback<void()> atEdge) {
    Tweens::Scale(card, {0, 1, 1}, AnimationTime).SetEase(Ease::Linear).OnComplete({card, [card, atEdge] {
                                                                                        atEdge();
                                                                                        Tweens::Scale(card, 1, AnimationTime).SetEase(Ease::Linear);
                                                                                    }});
}

float BingoCell::OnGetReward() {
    if (_lastBingoState) return 0;
    _lastBingoState = _bingoCell->IsRewarded();
    Turn(m_panel->imgImg->Object(), {this, [this] { m_panel->imgImg->SetColor({1, 0, 0, 1}); }});
    return 2 * AnimationTime;
}

// ---------------------------------------------------------------- animations of the board
bool BingoCell::Add(const AnimateData& data) {
    if (std::find(_animateData.begin(), _animateData.end(), data) != _animateData.end()) return false;
    _animateData.push_back(data);
    return true;
}
void BingoCell::Drop(AnimateData data) { std::erase(_animateData, data); }

void BingoCell::AddAnimation(const AnimateData& data) {
    if (!Add(data)) return;
    Tweens::KillAll(m_panel->imgImg->Object());
    m_panel->imgImg->SetAlpha(1);
    Tweens::Fade(m_panel->imgImg.Get(), 0.5f, AnimationTime).SetLoops(2, Loop::Yoyo).SetDelay(AnimationTime * float(data.Index)).OnComplete({this, [this, data] { Drop(data); }});
}
