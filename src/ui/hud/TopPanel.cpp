#include "ui/hud/TopPanel.h"

#include "core/EvtDispatcher.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"
#include "framework/ui/widgets/RollingNumber.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "ui/pieces/FlightTarget.h"

class TopPanelCom : public PanelView {
    LISTED
public:
    Ref<RollingNumber> MoneyNum;
    Ref<Text> IncomeNum, GemNum, StarNum;
    void Awake() override {
        Bind(MoneyNum, "Top/Currency/Money/Numbers/MoneyNum");
        Bind(IncomeNum, "Top/Currency/Money/Numbers/IncomeNum");
        Bind(GemNum, "Top/Currency/Other/GemRoot/GemNum");
        Bind(StarNum, "Top/Currency/Other_1/Star/StarNum");
    }
};
FIELDS_OF(TopPanelCom, PanelView)
PANEL(TopPanel)

void TopPanel::Init() {
    canBack = false;
    m_panel = View<TopPanelCom>();
    for (Events change : {Events::OnUpdateUI, Events::OnMainMoneyChange, Events::OnMachineUpgrade, Events::OnMachineUnlock, Events::OnUpdateBuffs})
        Listen(change, {this, [this](const EventArgs&) { UpdateMoney(); }});
    Listen(Events::OnCurrencyChange, {this, &TopPanel::UpdateCurrency});
    UpdateMoney();
}

// What comes in each second; a small harbour's part of a coin counts too.
static std::string PerSecond(const BigInteger& perMinute) {
    if (perMinute.Sign() <= 0) return "";
    if (perMinute >= 600) return "+" + StringUtils::GetNumStr(perMinute / 60) + "/s";
    return fmt::format("+{:g}/s", std::max(std::round(perMinute.ToFloat() / 6), 1.0f) / 10);
}

void TopPanel::UpdateMoney() {
    PlayerModel& player = *DataStatic::player();
    if (BigInteger money = player.GetMoney(); money != m_panel->MoneyNum->Amount()) m_panel->MoneyNum->Show(money);
    m_panel->IncomeNum->SetText(PerSecond(player.GetAllMachineIncomePerMin()));
    m_panel->GemNum->SetText(std::to_string(player.GetGem()));
    m_panel->StarNum->SetText(std::to_string(player.GetStar()));
}

// What is shown to be won flies up first, and counts when it has landed.
void TopPanel::UpdateCurrency(const EventArgs& args) {
    if (!m_go()->ActiveInHierarchy()) return;
    bool flies = args.GetOr(1, false);
    FlightTarget* counter = flies ? FlightTarget::Of(args.Get<ePropId>(0)) : nullptr;
    if (flies && !counter) counter = FlightTarget::Of(ePropId::Money);
    if (counter) counter->Fly({0, 0, 0}, 15, {this, &TopPanel::Landed});
    else EvtDispatcher::Trigger(Events::OnUpdateUI);
}

void TopPanel::Landed() {
    m_panel->MoneyNum->RollTo(DataStatic::player()->GetMoney());
    EvtDispatcher::Trigger(Events::OnUpdateUI);
}
