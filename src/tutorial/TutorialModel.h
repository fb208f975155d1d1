#pragma once
// How far the player has been shown around: which lessons are over, and where the small hints of the event worlds stand. Everybody
// asks this model, or ITutorials from below it; lessons and event worlds move it on.
//
//     if (!TutorialModel::Inst().Has(&TutorialInfo::hasFinishMapTutorial)) ...
#include "engine/data/Fields.h"
#include "models/neighbours/ITutorials.h"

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
    std::vector<std::string> finished;  // the lessons that have come since, by their names
    FIELDS(hasFinishNewerTutorial, hasFinishConveyorTutorial, hasFinishCollectTutorial, hasFinishOpenMarketTutorial, hasFinishMarketTutorial,
           hasFinishOpenMapTutorial, hasFinishMapTutorial, hasFinishOrderTutorial, hasFinishVipAdTutorial, hasFinishShopTutorial,
           hasFinishWharfTutorial, hasFinishOpenResantTutorial, hasFinishResantTutorial, hasFinishOpenSailingAdventureTutorial,
           hasFinishSailingAdventureTutorial, OpenSailingAdventureTutorialIndex, hasFinishTownTutorial, OpenTownTutorialIndex,
           hasFinishOpenAquariumAdventureTutorial, hasFinishAquariumAdventureTutorial, OpenAquariumTutorialIndex,
           OpenAquariumBattlePassTutorialIndex, hasFinishOpenChristmasAdventureTutorial, OpenChristmasTutorialIndex,
           hasFinishOpenLegoLandAdventureTutorial, hasFinishLegoLandAdventureTutorial, OpenLegoLandTutorialIndex,
           OpenLegoLandBattlePassTutorialIndex, hasFinishNetFishTutorial, OpenNetFishTutorialIndex, finished)
    void InitDefault() {}
};

// What says that a lesson is over: a field of the record or, for all that have come since, the lesson's name.
struct TutorialFlag {
    TutorialFlag() = default;
    TutorialFlag(bool TutorialInfo::*field) : field(field) {}
    TutorialFlag(const char* name) : name(name) {}
    bool operator==(const TutorialFlag&) const = default;
    bool TutorialInfo::*field = nullptr;
    std::string_view name;
};

class TutorialModel : public ITutorials {
public:
    using Flag = TutorialFlag;
    using Hint = int TutorialInfo::*;  // how many hints of an event world were shown
    static TutorialModel& Inst();

    bool Has(Flag flag) const;
    void Set(Flag flag, bool isOver = true);  // stored in the same frame as all that belongs to it
    int At(Hint hint) const;
    void SetAt(Hint hint, int index);
    void SkipLessons();  // before the game begins, for tools and tests: their players know everything already

    bool HasFinishNewerTutorial() override { return Has(&TutorialInfo::hasFinishNewerTutorial); }
    bool HasFinishConveyorTutorial() override { return Has(&TutorialInfo::hasFinishConveyorTutorial); }
    bool HasFinishShopTutorial() override { return Has(&TutorialInfo::hasFinishShopTutorial); }
    bool HasFinishOrderTutorial() override { return Has(&TutorialInfo::hasFinishOrderTutorial); }
    bool HasFinishResantTutorial() override { return Has(&TutorialInfo::hasFinishResantTutorial); }
    bool HasFinishTownTutorial() override { return Has(&TutorialInfo::hasFinishTownTutorial); }
    bool HasFinishVipAdTutorial() override { return Has(&TutorialInfo::hasFinishVipAdTutorial); }
    bool HasFinishMarketTutorial() override { return Has(&TutorialInfo::hasFinishMarketTutorial); }
    bool HasFinishOpenSailingAdventureTutorial() override { return Has(&TutorialInfo::hasFinishOpenSailingAdventureTutorial); }
    void FinishConveyorTutorial() override;
    int StartedEventTutorials() override;
    bool IsPanelOpen() override;
};
