#include "spare/text/LocalizationComs.h"

#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/text/Bidi.h"
#include "framework/Mgr.h"
#include "framework/text/LocalizationManager.h"

FIELDS_OF(TMPLocalizationCom, Component, assetType, key)
FIELDS_OF(UGUILocalizationCom, TMPLocalizationCom)
FIELDS_OF(VelmText, Text)

void TMPLocalizationCom::Show(GameObject& object, eUGUIType assetType, const std::string& text) {
    if (assetType == eUGUIType::Image) {
        if (Image* image = object.Get<Image>()) image->SetSprite(text);
    } else if (VelmText* shaped = object.Get<VelmText>()) {
        shaped->SetText(text);
    } else if (Text* label = object.Get<Text>()) {
        label->SetText(text);
    } else if (WorldText* sign = object.Get<WorldText>()) {
        sign->SetText(text);
    }
}

// Empty while the texts aren't loaded, and for a missing key. The component then keeps what it shows.
static std::string Localized(const std::string& key) { return Mgr::localizationMgr() ? Mgr::localizationMgr()->GetStr(key) : ""; }

void TMPLocalizationCom::OnEnable() {
    std::string text = Localized(key);
    if (!text.empty()) Show(*Object(), assetType, text);
}

void UGUILocalizationCom::UpdateView() {
    std::string text = key.empty() ? "" : Localized(key);
    if (!text.empty()) Show(*Object(), assetType, text);
}
void UGUILocalizationCom::OnEnable() {
    UpdateView();
    Listen();
    // Subscribe again after a change of scene, which removes listeners but not all panels.
    EvtDispatcher::AfterSweep({this, &UGUILocalizationCom::Listen});
}
void UGUILocalizationCom::Listen() {
    EvtDispatcher::RemoveListener(Events::ChangeLanguage, {this, &UGUILocalizationCom::UpdateView});
    EvtDispatcher::AddListener(Events::ChangeLanguage, {this, &UGUILocalizationCom::UpdateView});
}
void UGUILocalizationCom::OnDestroy() { EvtDispatcher::RemoveListener(Events::ChangeLanguage, {this, &UGUILocalizationCom::UpdateView}); }

void VelmText::SetText(const std::string& value) {
    if (originalText == value) return;
    originalText = value;
    UpdateText();
}

void VelmText::UpdateText() {
    bool shaped = Mgr::localizationMgr() && Mgr::localizationMgr()->NeedRTL();
    SetInDisplayOrder(shaped);
    Text::SetText(shaped ? GetFixedText(originalText) : originalText);
}

std::string VelmText::GetFixedText(const std::string& input) {
    if (input.empty()) return input;
    std::string shaped = Bidi::ToDisplayOrder(input);
    try {
        return SwapTags(shaped);
    } catch (const std::exception& e) {
        Log::Error("Fail to swap tags {}", e.what());
        return shaped;
    }
}

// A closing tag begins a part, and its opening tag ends the part.
std::string VelmText::SwapTags(const std::string& shaped) {
    struct Piece {
        std::string closing, text;
    };
    std::vector<Piece> open{{"", ""}};
    for (size_t at = 0; at < shaped.size();) {
        size_t start = shaped.find('<', at), end = start == std::string::npos ? start : shaped.find('>', start);
        if (end == std::string::npos) {
            open.back().text += shaped.substr(at);
            break;
        }
        open.back().text += shaped.substr(at, start - at);
        std::string tag = shaped.substr(start, end + 1 - start);
        if (tag.starts_with("</")) {
            open.push_back({tag, ""});
        } else {
            if (open.size() == 1) throw std::runtime_error("an opening tag has no closing tag");
            Piece piece = std::move(open.back());
            open.pop_back();
            open.back().text += tag + piece.text + piece.closing;
        }
        at = end + 1;
    }
    std::string whole = open[0].text;
    for (size_t i = 1; i < open.size(); ++i) whole += open[i].text;
    return whole;
}
