#include "ui/hud/TopPanel.h"

#include "core/Events.h"
#include "core/StringUtils.h"
#include "engine/data/Fields.h"
#include "engine/ui/Widget.h"
#include "framework/ui/PanelView.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

class TopPanelCom : public PanelView {
    LISTED
public:
    Ref<Text> MoneyNum, IncomeNum, GemNum, StarNum;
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
    for (Events change : {Events::OnMainMoneyChange, Events::OnCurrencyChange, Events::OnMachineUpgrade, Events::OnMachineUnlock, Events::OnUpdateBuffs})
        Listen(change, {this, [this](const EventArgs&) { UpdateMoney(); }});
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
    m_panel->MoneyNum->SetText(StringUtils::GetNumStr(player.GetMoney()));
    m_panel->IncomeNum->SetText(PerSecond(player.GetAllMachineIncomePerMin()));
    m_panel->GemNum->SetText(std::to_string(player.GetGem()));
    m_panel->StarNum->SetText(std::to_string(player.GetStar()));
}
