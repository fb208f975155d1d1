#include "ui/dialogs/SettingsPanel.h"

#include "core/TimeUtils.h"
#include "core/components/VibationUtils.h"
#include "data/records/SaveStatic.h"
#include "data/tables/ConstStr.h"
#include "engine/assets/Settings.h"
#include "engine/platform/Device.h"
#include "framework/AppStatic.h"
#include "framework/GameAudioManager.h"
#include "framework/text/LocalizationManager.h"
#include "framework/ui/Panel.h"
#include "framework/ui/widgets/UIToggleCom.h"
#include "services/cloud/CloudLogin.h"
#include "services/consent/AdsUmp.h"
#include "ui/dialogs/LanguagePanel.h"
#include "ui/dialogs/SupportMail.h"

class SettingsPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Root/CloseBtn"};
    Part<Button> DebugBtn{this, "Root/DebugBtn"};
    Part<Button> LanguageBtn{this, "Root/List/Language/Btn"};
    Part<Button> PrivacyPolicyBtn{this, "Root/Foot/PrivacyPolicyBtn"};
    Part<Button> PrivacyUmpBtn{this, "Root/Foot/PrivacyUmpBtn"};
    Part<Button> MailBtn{this, "Root/Foot/MailBtn"};
    Part<Button> GiftCodeBtn{this, "Root/Foot/GiftCodeBtn"};
    Part<Button> LoginBtn{this, "Root/List/Login/Btn"};
    Part<Button> SaveDataBtn{this, "Root/List/SaveData/Btn"};
    Part<UIToggleCom> MButton{this, "Root/List/Music/Switch"};
    Part<UIToggleCom> SButton{this, "Root/List/Sound/Switch"};
    Part<UIToggleCom> VButton{this, "Root/List/Vibration/Switch"};
    Part<Text> LanguageBtnTitle{this, "Root/List/Language/Btn/Title"};
    Part<Text> BundleVersionTxt{this, "Root/VersionTxt"};
    Part<GameObject> Root{this, "Root"};
    Part<GameObject> Foot{this, "Root/Foot"};
    Part<GameObject> LoginNode{this, "Root/List/Login"};
    Part<GameObject> SaveDataNode{this, "Root/List/SaveData"};
};
FIELDS_OF(SettingsPanelCom, PanelView)
PANEL(SettingsPanel)

int SettingsPanel::GetCurrentSortLayer() { return int(CFramework::eUILayer::SettingsPanel); }

void SettingsPanel::Init() {
    m_panel = View<SettingsPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    CloudLogin::ChangeCheckCloudSave(false);
    m_panel->BundleVersionTxt->SetText(std::string("v") + AppVersion);
    BindSwitches();
    BindButtons();
    ShowLanguage();
    InitCloudData();
    Listen(Events::ChangeLanguage, {this, &SettingsPanel::ShowLanguage});
}

void SettingsPanel::Close() {
    CloudLogin::ChangeCheckCloudSave(true);
    UIObject::Close();
}

// ---------------------------------------------------------------- switches
void SettingsPanel::BindSwitches() {
    auto bind = [this](UIToggleCom& toggle, bool isOn, void (*set)(bool)) {
        toggle.SetEnable(isOn, true);
        toggle.toggleCallback = {this, [set](bool now) {
                                     set(now);
                                     SaveStatic::SaveSettingInfo();
                                 }};
    };
    bind(*m_panel->MButton, SaveStatic::GetSettinginfoBgm(), [](bool isOn) {
        SaveStatic::SaveSettinginfoBgm(isOn);
        Mgr::audioMgr()->EnableMusic(isOn);
    });
    bind(*m_panel->SButton, SaveStatic::GetSettinginfoSound(), [](bool isOn) {
        SaveStatic::SaveSettinginfoSound(isOn);
        Mgr::audioMgr()->EnableSound(isOn);
        EvtDispatcher::Trigger(Events::Control3DSound);
    });
    bind(*m_panel->VButton, SaveStatic::GetSettinginfoVibrate(), [](bool isOn) {
        SaveStatic::SaveSettinginfoVibrate(isOn);
        VibationUtils::Change(isOn);
    });
}

// ---------------------------------------------------------------- buttons
void SettingsPanel::BindButtons() {
    auto close = [] { Mgr::uiMgr()->Close<SettingsPanel>(); };
    m_panel->CloseBtn->OnClick().Add({this, close});
    m_panel->LanguageBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Add<LanguagePanel>(); }});
    for (const Ref<Button>& button : {m_panel->LoginBtn, m_panel->SaveDataBtn})
        button->OnClick().Add({this, [this] { CloudLogin::Begin({this, &SettingsPanel::InitCloudData}); }});
    m_panel->DebugBtn->OnClick().Add({this, &SettingsPanel::OnClickDebugBtn});
    m_panel->MailBtn->OnClick().Add({this, [close] {
                                         WriteToSupport();
                                         close();
                                     }});
    const std::string& privacy = Settings::Text("service.PRIVACY_URL");
    m_panel->PrivacyPolicyBtn->OnClick().Add({this, [privacy] { Device::OpenLink(privacy); }});
    m_panel->PrivacyUmpBtn->OnClick().Add({this, &VelmAds::AdsUmp::ShowUmp});
    // Hide the buttons for mail and privacy if their address isn't configured.
    m_panel->MailBtn->Object()->SetActive(HasSupportMail());
    bool wasAsked = VelmAds::AdsUmp::IsUmpRequired();  // whether players can change their answer about consent
    m_panel->PrivacyUmpBtn->Object()->SetActive(wasAsked);
    m_panel->PrivacyPolicyBtn->Object()->SetActive(!wasAsked && !privacy.empty());
    m_panel->GiftCodeBtn->Object()->SetActive(AppStatic().IsOpenGiftCode && CFramework::FindPanel("GiftCodePanel"));
    auto isShown = [](const Ref<Button>& button) { return button->Object()->ActiveSelf(); };
    if (!wasAsked && !isShown(m_panel->MailBtn) && !isShown(m_panel->PrivacyPolicyBtn) && !isShown(m_panel->GiftCodeBtn))
        m_panel->Root->Rect()->SetHeight(m_panel->Root->Rect()->Size().y - m_panel->Foot->Rect()->Size().y);
}

void SettingsPanel::ShowLanguage() { m_panel->LanguageBtnTitle->SetText(ConstStr::LanguageStr[size_t(Mgr::localizationMgr()->GetCurLanguage())]); }

// Three taps, each at most two seconds after the one before, open the tools for testers if the build has them.
void SettingsPanel::OnClickDebugBtn() {
    float now = TimeUtils::GetGameTime();
    onClickTime = now - resetTime > 2 ? 1 : onClickTime + 1;
    resetTime = now;
    if (onClickTime >= 3) EvtDispatcher::Trigger(Events::GMPanelOpen);
}

// ---------------------------------------------------------------- the cloud
void SettingsPanel::InitCloudData() {
    bool isIn = Mgr::cloudMgr()->IsLogin();
    m_panel->LoginNode->SetActive(!isIn);
    m_panel->SaveDataNode->SetActive(isIn);
}
