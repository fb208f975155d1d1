#include "shop/GiftCodePanel.h"

#include <sstream>

#include "data/records/PropInfo.h"
#include "engine/text/Unicode.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "services/AppUtils.h"
#include "ui/dialogs/GetPropsPanel.h"
#include "ui/pieces/PromptPopPanel.h"

PANEL(GiftCodePanel)

void GiftCodePanel::Init() {
    Mgr::uiMgr()->AddMask(this);
    for (const char* path : {"Mask", "Bg/Bg2/CloseBtn", "Bg/Bg2/ButtonSet/CancelBtn"})
        Need<Button>(m_go(), path)->OnClick().Add({this, [] { Mgr::uiMgr()->Close<GiftCodePanel>(); }});
    Need<Button>(m_go(), "Bg/Bg2/ButtonSet/ConfirmBtn")->OnClick().Add({this, &GiftCodePanel::OnClickConfirmBtn});
}

// Codes in the remote configuration must be in lower case. Players may also type capitals, and spaces around a code.
static std::string Plain(const std::string& typed) {
    constexpr std::u16string_view Spaces = u" \u00A0\u3000";  // the last two are from web pages, and from Chinese and Japanese keyboards
    std::u16string code = Unicode::ToUtf16(typed);
    code.erase(code.find_last_not_of(Spaces) + 1);
    code.erase(0, code.find_first_not_of(Spaces));
    return Unicode::ToLower(Unicode::FromUtf16(code));
}

void GiftCodePanel::OnClickConfirmBtn() {
    auto* input = Need<InputField>(m_go(), "Bg/Bg2/InputField");
    std::string code = Plain(input->GetText()), reward = code.empty() ? "" : AppUtils::GetGiftCodeValue(code);
    if (reward.empty()) return PromptPopPanel::ShowStr(Localized("GiftCodePanel_CorrectCodeTip"));
    PlayerRecordModel& record = *DataStatic::playerRecord();
    const auto& used = record.GetUsedGiftCodes();
    if (std::find(used.begin(), used.end(), code) != used.end()) return PromptPopPanel::ShowStr(Localized("GiftCodePanel_UsedCodeTip"));
    std::vector<PropInfo> gifts;
    std::istringstream entries(reward);
    for (std::string entry; std::getline(entries, entry, ';');) gifts.push_back(PropInfo::GetNew(std::string_view(entry)));
    record.AddUsedGiftCodes(code);
    DataStatic::player()->AddProp(gifts, false);
    DataStatic::SaveAllData();  // saves the code and its reward in one step
    GetPropsPanel::OpenUI(gifts, true, Localized("GiftCodePanel_RewardReceived"), {});
    input->SetText("");
}
