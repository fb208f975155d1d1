#include "missions/events/EventMissionSystem.h"

#include "models/Texts.h"

int IMissionItem::SortOrder(MissionState state) { return state == MissionState::Ready ? 0 : state == MissionState::NotReady ? 1 : 2; }

std::string IMissionItem::KindOf(bool isChallenge) {
    return fmt::format("<color={}>[{}]</color>", isChallenge ? "#8B2FC9" : "#1F66C4", Localized(isChallenge ? "SailingAdventure_Mission_Challenge" : "MissionPanel_Daily"));
}

std::string IMissionItem::PlateOf(bool isChallenge) { return isChallenge ? "ManagerAvatar/bg_sail_mission_purple" : "ManagerAvatar/bg_sail_mission_blue"; }
