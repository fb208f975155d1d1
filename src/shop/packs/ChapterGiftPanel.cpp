#include "shop/packs/ChapterGiftPanel.h"

#include "core/SupportBehavior.h"
#include "core/TimeUtils.h"
#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "services/AppUtils.h"
#include "shop/packs/ChapterGiftNodeCom.h"
#include "shop/ShopModel.h"

PANEL(ChapterGiftPanel)
PANEL_SAMPLE(ChapterGiftPanel)

constexpr int PerPage = 8;

void ChapterGiftPanel::AddPanel(GameType world, int index) { Open(GiftPack::Of(world, index)); }
void ChapterGiftPanel::AddPanel(const std::string& packId) {
    AppUtils::SendThinkingDataStrategyProperties(packId);
    Open(GiftPack::Of(packId));
}
void ChapterGiftPanel::ShowSample() { AddPanel(GameType::Normal, 1); }

void ChapterGiftPanel::Open(GiftPack pack) {
    if (!pack.item) return Log::Error("Type = {} ErrorId = {}", EnumName(pack.world), pack.index);
    auto* panel = Mgr::uiMgr()->Add<ChapterGiftPanel>();
    if (!panel) return;
    panel->pack_ = std::move(pack);
    panel->wasOnSale_ = panel->pack_.IsOnSale();
    panel->InitData();
}

void ChapterGiftPanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    auto on = [this](const char* path, Callback<void()> tapped) { Need<Button>(m_go(), path)->OnClick().Add(std::move(tapped)); };
    for (const char* path : {"CloseArea", "Bg/CloseBtn"}) on(path, {this, [] { Mgr::uiMgr()->Close<ChapterGiftPanel>(); }});
    on("Bg/LeftBtn", {this, [this] { ShowPage(PosIndex - 1); }});
    on("Bg/RightBtn", {this, [this] { ShowPage(PosIndex + 1); }});
    on("Bg/GetBtn", {this, [this] {
                         const ShopItemInfo* item = ShopModel::Inst()->GetShopItemInfoByShopId(pack_.item->ShopId());
                         if (item) ShopModel::Inst()->Buy(*item, "ChapterGiftPanel", {this, [](bool) { Mgr::uiMgr()->Close<ChapterGiftPanel>(); }});
                     }});
    SupportBehavior::AddUpdateAction({this, &ChapterGiftPanel::OnFrame});
}

void ChapterGiftPanel::InitData() {
    ShowTheme();
    Need<Text>(m_go(), "Bg/Title")->SetText(pack_.title);
    std::string promise = pack_.ContentsText();
    Need<Text>(m_go(), "Bg/UnlockTxt")->SetText(promise);
    Need<Text>(m_go(), "Bg/GetBtn/Title")->SetText(pack_.item->PriceString());
    Need<GameObject>(m_go(), "Bg/Discount")->SetActive(pack_.item->Discount() > 0);
    Need<Text>(m_go(), "Bg/Discount/discount")->SetText(pack_.item->DiscountString());
    Need<GameObject>(m_go(), "Bg/TitleBg")->SetActive(pack_.SecondsLeft() >= 0);
    int count = int(pack_.Goods().size()), rows = count > PerPage / 2 ? 2 : 1;
    MaxPos = std::max(count - 1, 0) / PerPage;
    constexpr float RowHeight = 184;
    float rest = promise.empty() ? 504 : 554;
    Need<GameObject>(m_go(), "Bg/Reward")->MakeRect()->SetHeight(RowHeight * float(rows) + 18);
    Need<GameObject>(m_go(), "Bg")->MakeRect()->SetHeight(RowHeight * float(rows) + rest);
    ShowPage(0);
    OnFrame();
}

void ChapterGiftPanel::ShowTheme() {
    auto picture = [this](const char* path, const std::string& name) { Need<Image>(m_go(), path)->SetSprite("Main/Chapter/" + name); };
    const ChapterGiftTheme& theme = pack_.theme;
    picture("Bg/Back", "tc_" + theme.name);
    picture("Bg/TopImage", "top_" + theme.name);
    picture("Bg/TopImage/TopIcon", "pic_" + theme.name);
    picture("Bg/TitleBg/Icon", "ic_time" + theme.clock);
    Need<Image>(m_go(), "Bg/TitleBg")->SetColor(theme.main);
    Need<Image>(m_go(), "Bg/Reward")->SetColor({theme.arrow.r, theme.arrow.g, theme.arrow.b, 0.35f});
}

void ChapterGiftPanel::ShowPage(int page) {
    int before = std::exchange(PosIndex, std::clamp(page, 0, MaxPos));
    Need<GameObject>(m_go(), "Bg/LeftBtn")->SetActive(PosIndex > 0);
    Need<GameObject>(m_go(), "Bg/RightBtn")->SetActive(PosIndex < MaxPos);
    for (const Ref<GameObject>& old : std::exchange(cells_, {}))
        if (old) old->Destroy();
    std::vector<PropInfo> goods = pack_.Goods();
    GameObject* cell = Need<GameObject>(m_go(), "Bg/Reward/content/RewardNode");
    for (size_t i = size_t(PosIndex) * PerPage; i < std::min(goods.size(), size_t(PosIndex + 1) * PerPage); ++i) {
        GameObject* copy = cell->Clone(Need<GameObject>(m_go(), "Bg/Reward/content"));
        Need<ChapterGiftNodeCom>(copy)->Init(goods[i], pack_.theme.arrow, "Main/Chapter/cell" + pack_.theme.name);
        copy->SetActive(true);
        cells_.emplace_back(copy);
    }
    if (PosIndex != before) SlideIn(PosIndex > before ? 1 : -1);
}

// Slides the page in from the right for side 1, from the left for -1.
void ChapterGiftPanel::SlideIn(int side) {
    GameObject* content = Need<GameObject>(m_go(), "Bg/Reward/content");
    Tweens::CompleteAll(content);
    Vector3 place = content->LocalPosition();
    content->SetLocalPosition(place + Vector3(float(side) * Need<GameObject>(m_go(), "Bg/Reward")->MakeRect()->Size().x, 0, 0));
    Tweens::LocalMove(content, place, 0.3f).SetEase(Ease::Linear);
}

void ChapterGiftPanel::OnFrame() {
    if (!pack_.item) return;
    Need<Text>(m_go(), "Bg/TitleBg/EndTime")->SetText(TimeUtils::GetTimeStrJustHour(std::max(pack_.SecondsLeft(), 0.0)));
    if (wasOnSale_ && !pack_.IsOnSale() && !IsLeaving()) Mgr::uiMgr()->Close<ChapterGiftPanel>();
}

void ChapterGiftPanel::Close() {
    SupportBehavior::RemoveUpdateAction({this, &ChapterGiftPanel::OnFrame});
    UIObject::Close();
}
