#pragma once
// Which tutorials are over, and where the small hints of the event worlds stand.
#include "engine/data/Fields.h"

struct TutorialInfo {
    bool hasFinishNewerTutorial = false, hasFinishConveyorTutorial = false, hasFinishCollectTutorial = false, hasFinishOpenMarketTutorial = false,
         hasFinishMarketTutorial = false, hasFinishOpenMapTutorial = false, hasFinishMapTutorial = false, hasFinishOrderTutorial = false,
         hasFinishVipAdTutorial = false, hasFinishShopTutorial = false, hasFinishWharfTutorial = false, hasFinishOpenResantTutorial = false,
         hasFinishResantTutorial = false, hasFinishOpenSailingAdventureTutorial = false, hasFinishSailingAdventureTutorial = false;
    int OpenSailingAdventureTutorialIndex = 0;
    bool hasFinishTownTutorial = false;
    int OpenTownTutorialIndex = 0;
    bool hasFinishOpenAquariumAdventureTutorial = false, hasFinishAquariumAdventureTutorial = false;
    int OpenAquariumTutorialIndex = 0, OpenAquariumBattlePassTutorialIndex = 0;
    bool hasFinishOpenChristmasAdventureTutorial = false;
    int OpenChristmasTutorialIndex = 0;
    bool hasFinishOpenLegoLandAdventureTutorial = false, hasFinishLegoLandAdventureTutorial = false;
    int OpenLegoLandTutorialIndex = 0, OpenLegoLandBattlePassTutorialIndex = 0;
    bool hasFinishNetFishTutorial = false;
    int OpenNetFishTutorialIndex = 0;
    bool hasTownChest = false;          // the town's tutorial has given it, and nobody has opened it yet
    std::vector<std::string> finished;  // the tutorials that have come since, by their names
    FIELDS(hasFinishNewerTutorial, hasFinishConveyorTutorial, hasFinishCollectTutorial, hasFinishOpenMarketTutorial, hasFinishMarketTutorial,
           hasFinishOpenMapTutorial, hasFinishMapTutorial, hasFinishOrderTutorial, hasFinishVipAdTutorial, hasFinishShopTutorial,
           hasFinishWharfTutorial, hasFinishOpenResantTutorial, hasFinishResantTutorial, hasFinishOpenSailingAdventureTutorial,
           hasFinishSailingAdventureTutorial, OpenSailingAdventureTutorialIndex, hasFinishTownTutorial, OpenTownTutorialIndex,
           hasFinishOpenAquariumAdventureTutorial, hasFinishAquariumAdventureTutorial, OpenAquariumTutorialIndex,
           OpenAquariumBattlePassTutorialIndex, hasFinishOpenChristmasAdventureTutorial, OpenChristmasTutorialIndex,
           hasFinishOpenLegoLandAdventureTutorial, hasFinishLegoLandAdventureTutorial, OpenLegoLandTutorialIndex,
           OpenLegoLandBattlePassTutorialIndex, hasFinishNetFishTutorial, OpenNetFishTutorialIndex, hasTownChest, finished)
    void InitDefault() {}
};

// What says that a tutorial is over: a field of the record or, for all that have come since, the tutorial's name.
struct TutorialFlag {
    TutorialFlag() = default;
    TutorialFlag(bool TutorialInfo::*field) : field(field) {}
    TutorialFlag(const char* name) : name(name) {}
    bool operator==(const TutorialFlag&) const = default;
    bool TutorialInfo::*field = nullptr;
    std::string_view name;
};
