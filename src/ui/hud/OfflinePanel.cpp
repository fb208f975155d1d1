#include "ui/hud/OfflinePanel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "core/components/VibationUtils.h"
#include "engine/data/Fields.h"
#include "engine/text/FillText.h"
#include "engine/ui/Widget.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "framework/ui/IUIManager.h"
#include "framework/ui/PanelSamples.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/OfflineTimeCounter.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "models/neighbours/IPanels.h"
#include "models/neighbours/IShop.h"
#include "services/IRewardedVideos.h"

class OfflinePanelCom : public PanelView {
    LISTED
public:
    Ref<Button> continueBtn, AdPassBtn, DemPassBtn;
    Ref<Text> DescTxt, MoneyNumTxt, AdTitle;
    Ref<Image> MoneyIcon;
    void Awake() override {
        Bind(continueBtn, "Bottom/Continue");
        Bind(AdPassBtn, "Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn");
        Bind(AdTitle, "Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn/Title");
        Bind(DemPassBtn, "Bottom/Top/Bg/Bottom/ButtonSet/DemPassBtn");
        Bind(DescTxt, "Bottom/NewOrder/Desc");
        Bind(MoneyIcon, "Bottom/Top/Bg/Bottom/MoneyNode/MoneyBg/Icon");
        Bind(MoneyNumTxt, "Bottom/Top/Bg/Bottom/MoneyNode/MoneyBg/MoneyNum");
    }
};
FIELDS_OF(OfflinePanelCom, PanelView)
PANEL(OfflinePanel)
PANEL_SAMPLE(OfflinePanel)

namespace {
PlayerModel& Player() { return *DataStatic::player(); }
PlayerRecordModel& Record() { return *DataStatic::playerRecord(); }

// What a world pays for time away, and in which coins. The event worlds pay a tenth of their income, a hundred at least.
struct WorldEarnings {
    GameType world;
    const char *icon, *text;
    int (*minutesAway)();
    BigInteger (*incomePerMin)();
    BigInteger (*money)();
    void (*setMoney)(const BigInteger&);
};
const WorldEarnings Worlds[] = {
    {GameType::Normal, "", "OfflinePanel_RewardDes", [] { return Record().GetOfflineMins(); }, [] { return Player().GetAllMachineIncomePerMin(); },
     [] { return Player().GetMoney(); }, [](const BigInteger& m) { Player().SetMoney(m, true); }},
    {GameType::Aquarium, "Common/ic_aquarium_coin", "OfflinePanel_AquariumDes", [] { return Record().GetAquariumOfflineMin(); },
     [] { return Player().GetAllAquariumBuildingIncomePer(); }, [] { return Player().GetAquariumMoney(); },
     [](const BigInteger& m) { Player().SetAquariumMoney(m, true); }},
    {GameType::Christmas, "Common/ic_money_christmas", "OfflinePanel_RewardDes", [] { return Record().GetChristmasOfflineMin(); },
     [] { return Player().GetAllChristmasMachineIncomePerMin(); }, [] { return Player().GetChristmasMoney(); },
     [](const BigInteger& m) { Player().SetChristmasMoney(m, true); }},
    {GameType::LegoLand, "Common/ic_money_lego", "OfflinePanel_LegoLandDes", [] { return Record().GetLegoLandOfflineMin(); },
     [] { return Player().GetAllLegoBuildingIncomePer(); }, [] { return Player().GetLegoLandMoney(); },
     [](const BigInteger& m) { Player().SetLegoLandMoney(m, true); }},
};
const WorldEarnings& EarningsOf(GameType world) {
    auto found = std::find_if(std::begin(Worlds), std::end(Worlds), [world](const WorldEarnings& w) { return w.world == world; });
    return found == std::end(Worlds) ? Worlds[0] : *found;
}

// The time away is used up in the same step, so that a power cut can't part the two.
void Pay(GameType type, const BigInteger& reward) {
    const WorldEarnings& world = EarningsOf(type);
    world.setMoney(world.money() + reward);
    OfflineTimeCounter::inst()->OnAnswered();
}

const CFramework::PanelClass* Shop() { return CFramework::FindPanel("ShopPanel"); }

void Touch() {
    VibationUtils::VibrateLight();
    Mgr::audioMgr()->PlayTap();
}
}  // namespace

void OfflinePanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    m_panel = View<OfflinePanelCom>();
    m_panel->continueBtn->OnClick().Add({this, &OfflinePanel::OnClickConBtn});
    m_panel->AdPassBtn->OnClick().Add({this, &OfflinePanel::OnClickAd});
    m_panel->DemPassBtn->OnClick().Add({this, &OfflinePanel::OnClickDiamondBtn});
}

void OfflinePanel::Close() {
    Mgr::uiMgr()->CloseMask(this);
    // Back declines; a change of world that takes the panel away is no answer.
    if (!Mgr::sceneMgr()->IsLoadingScene()) OfflineTimeCounter::inst()->OnAnswered();
    if (_gameType == GameType::Normal) Ask<IPanels>().StartPopUps();
    if (auto action = std::exchange(_closeAction, {})) action();
    UIObject::Close();
}

// Who leaves and comes back while the panel is open never loses what it already offers.
void OfflinePanel::SetData(int offlineMins) {
    _offlineMins = std::max(offlineMins, 1);
    if (_offlineMins < _lastOfflineMins) return;
    _lastOfflineMins = _offlineMins;
    InitData();
}

void OfflinePanel::ShowSample() {
    if (auto* panel = Mgr::uiMgr()->Add<OfflinePanel>()) panel->SetData(500);
}

void OfflinePanel::InitData() {
    const WorldEarnings& world = EarningsOf(_gameType);
    if (_gameType == GameType::Normal) {
        Reward = NumberUtils::MultiFloat(OfflineTimeCounter::Estimate(world.incomePerMin(), _offlineMins), Player().GetOfflineCashByNoAd());
    } else {
        Reward = std::max(BigInteger(100), NumberUtils::MultiFloat(world.incomePerMin(), float(_offlineMins) * 0.1f));
    }
    if (*world.icon) m_panel->MoneyIcon->SetSprite(world.icon);
    int away = world.minutesAway();
    m_panel->DescTxt->SetText(FillText(Localized(world.text), FormatTime(away), FormatTime(std::min(away, Ask<IShop>().GetOfflineDuration() * 60))));
    m_panel->MoneyNumTxt->SetText(StringUtils::GetNumStr(Reward));
    m_panel->AdTitle->SetText(fmt::format("{} X{}", Localized("Common_Get"), AdAddValue));
    m_panel->AdPassBtn->Object()->SetActive(Ask<IRewardedVideos>().IsRewardADReady());
    m_panel->DemPassBtn->SetInteractable(Player().GetGem() > GemConsume || Shop());
}

std::string OfflinePanel::FormatTime(int min) {
    auto part = [](int count, const char* unit) {
        std::string name = Localized(unit);
        for (char& c : name) c = char(std::tolower(uint8_t(c)));
        return std::to_string(count) + name;
    };
    min = std::max(min, 1);
    return (min >= 60 ? part(min / 60, "Common_SingleHour") : "") + (min % 60 ? part(min % 60, "Common_SingleMinute") : "");
}

void OfflinePanel::OnClickConBtn() {
    Touch();
    PayAndClose(Reward);
}

// What a video owes is paid even when the panel is gone by then.
void OfflinePanel::OnClickAd() {
    IRewardedVideos& videos = Ask<IRewardedVideos>();
    if (!videos.IsRewardADReady()) return;
    auto seen = [world = _gameType, reward = Reward * AdAddValue](bool isSeen) {
        if (!isSeen) return;
        Pay(world, reward);
        Mgr::uiMgr()->Close<OfflinePanel>();
    };
    videos.ShowRewardAD("RV_G_DoubleOffLineReward", {Process, seen});
}

void OfflinePanel::OnClickDiamondBtn() {
    Touch();
    int gems = Player().GetGem();
    if (gems <= GemConsume) {
        if (Shop()) Mgr::uiMgr()->Add(*Shop(), true);
        return;
    }
    Player().SetGem(gems - GemConsume, true);
    PayAndClose(Reward * DiamonAddValue);
}

void OfflinePanel::PayAndClose(const BigInteger& reward) {
    Pay(_gameType, reward);
    Mgr::uiMgr()->Close<OfflinePanel>();
}
