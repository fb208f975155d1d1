#pragma once
// Doubles the income of the town, the aquarium or the theme park: an hour for each video, six hours at most. Every third video also brings
// a chest; after that, videos don't count towards a chest for a day.
#include "engine/time/Routine.h"
#include "framework/AppStatic.h"
#include "framework/ui/UIObject.h"

class TownRevenueBuffPanelCom;

class TownRevenueBuffPanel : public CFramework::UIObject {
public:
    static void OpenUI(GameType world);
    static void ShowSample() { OpenUI(GameType::Aquarium); }
    static void ReceiveReward(GameType world);  // call it after the video
    void Init() override;

private:
    void InitData(GameType world);
    Routine Tick();
    void RefreshLastSec();
    void RefreshCount();
    Ref<TownRevenueBuffPanelCom> m_panel;
    GameType _gameType = GameType::Town;
};
