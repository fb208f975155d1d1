#pragma once
// Somebody comes in from the side and says what is in the player's way, or what to do next. A tap on him leads there.
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "framework/ui/UIObject.h"

class ManagerRoastPanelCom;
class WharfModel;
struct IShipDetailPanelModel;

class ManagerRoastPanel : public CFramework::UIObject {
public:
    enum class RoastType { WharfUpgrade, WharfUnlock, MapButton, MarketPorter, MarketLocked, RestaurantLocked, RestaurantStock, Notification, NetFishLuck };

    static void OpenWharf(WharfModel& model, RoastType roastType);
    static void OpenWharf(IShipDetailPanelModel& model, bool IsMale);  // a worker of this wharf talks
    static void OpenWharf(RoastType roastType, bool isFirst = false);  // isFirst: the stock lacks fish, not cooks
    static void ShowSample();
    void Init() override;
    void Close() override;

private:
    static ManagerRoastPanel* Add(RoastType roastType, const std::string& text);
    Routine LateOpenClose();  // he is heard out first
    void OpenTween();
    void OnOpened();
    void OnClickClose();  // beside him: he comes to the point
    void ClickClose();
    void OnClickJump();
    void Jump();
    bool LeadsToMissions() const;
    Ref<ManagerRoastPanelCom> m_panel;
    Ref<IShipDetailPanelModel> wharf_;
    Sequence openTween;
    RoastType roastType = RoastType::WharfUpgrade;
    bool isFirst = false, CanClose = false;
    Vector2 figurePlace_{0, 0}, bubblePlace_{0, 0};
};
