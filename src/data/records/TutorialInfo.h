#pragma once
// Which tutorials are finished, and the step that the hints of each event world have reached.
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
    // The town's tutorial has given the player a chest that isn't opened yet.
    bool hasTownChest = false;
    std::vector<std::string> finished;  // names of finished tutorials that have no field of their own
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

// Where TutorialInfo stores whether a tutorial is finished: in a field, or as a name in `finished`. New tutorials use a name.
struct TutorialFlag {
    TutorialFlag() = default;
    TutorialFlag(bool TutorialInfo::*field) : field(field) {}
    TutorialFlag(const char* name) : name(name) {}
    bool operator==(const TutorialFlag&) const = default;
    bool TutorialInfo::*field = nullptr;
    std::string_view name;
};
