#include "ui/dialogs/RateUsPanel.h"

#include "engine/tween/Tween.h"
#include "framework/ui/Panel.h"
#include "models/DataStatic.h"
#include "models/PlayerRecordModel.h"
#include "models/Texts.h"
#include "services/InAppReviewUtil.h"
#include "ui/dialogs/SupportMail.h"

class RateUsPanelCom : public PanelView {
    REFLECTED
public:
    Part<Button> CloseBtn{this, "Android/CloseBtn"};
    Part<Button> RateBtn{this, "Android/RateBtn"};
    Part<Text> MessageText{this, "Android/MessageText"};
    Part<Text> RateBtnText{this, "Android/RateBtn/Title"};
    Part<GameObject> Stars{this, "Android/Stars"};
    Part<Image> Smile{this, "Android/Smile"};
    Part<Image> RateBtnImg{this, "Android/RateBtn"};
};
FIELDS_OF(RateUsPanelCom, PanelView)
PANEL(RateUsPanel)

void RateUsPanel::Init() {
    canBack = false;
    m_panel = View<RateUsPanelCom>();
    Mgr::uiMgr()->AddMask(this);
    m_panel->CloseBtn->OnClick().Add({this, [] { Mgr::uiMgr()->Close<RateUsPanel>(); }});
    m_panel->RateBtn->OnClick().Add({this, &RateUsPanel::OnRate});
    for (int i = 0; i < m_panel->Stars->ChildCount(); ++i) m_panel->Stars->Child(i)->Get<Button>()->OnClick().Add({this, [this, i] { Choose(i + 1); }});
}

void RateUsPanel::Choose(int stars) {
    num = stars;
    bool isBest = stars == 5;
    m_panel->Smile->SetSprite(fmt::format("RateUs/face_{}_star", stars));
    m_panel->MessageText->SetText(Localized(isBest ? "RateUsPanel_FiveStarMessage" : "RateUsPanel_MessageText"));
    m_panel->RateBtnText->SetText(Localized(isBest ? "RateUsPanel_RateText" : "RateUsPanel_Feedback"));
    m_panel->RateBtnImg->SetSprite(isBest ? "RateUs/btn_orange" : "RateUs/btn_blue");
    for (int i = 0; i < m_panel->Stars->ChildCount(); ++i)
        Need<Image>(m_panel->Stars->Child(i), "Picture")->SetSprite(i < stars ? "RateUs/star" : "RateUs/star_grey");
}

void RateUsPanel::OnRate() {
    if (num < 0) {
        Tweens::Punch(m_panel->Stars.Get(), Tweens::Punched::Position, {0.12f, 0.12f, 0}, 0.5f);
        return;
    }
    if (num < 5) WriteToSupport();
    else InAppReviewUtil::OpenReview({NoOwner, &InAppReviewUtil::OpenStorePage});
    Mgr::uiMgr()->Close<RateUsPanel>();
}

void RateUsPanel::Close() {
    DataStatic::playerRecord()->SetIsScore(true);
    UIObject::Close();
}
