#pragma once
// Which tutorials are finished, and the progress of each event's hints. Lower layers use it through ITutorials.
//
//     if (!TutorialModel::Inst().HasFinishMapTutorial()) ...
#include "data/records/TutorialInfo.h"
#include "models/interfaces/ITutorials.h"

class TutorialModel : public ITutorials {
public:
    using Flag = TutorialFlag;
    using Hint = int TutorialInfo::*;  // progress of the hints of an event or pass, from 0
    static TutorialModel& Inst();

    bool IsFinished(const Flag& flag) const override;
    void Set(const Flag& flag, bool isOver = true) override;  // saves immediately, together with all other records
    bool HasTownChest() const override;
    int At(Hint hint) const;
    void SetAt(Hint hint, int index);
    // Marks all tutorials as finished when the player's record is loaded, so call it before that. For tools and tests.
    void SkipTutorials();

    void FinishConveyorTutorial() override;
    void CheckStarts() override;
    bool IsOneDue() override;
    void StartVipAd() override;
    bool StartMap() override;
    int StartedEventTutorials() override;
    bool IsPanelOpen() override;

    // ---- flags of the first tutorials, and progress of hints. Later tutorials have no functions: use Has("Pier")
    bool HasFinishNewerTutorial() override { return IsFinished(&TutorialInfo::hasFinishNewerTutorial); }
    void SetFinishNewerTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishNewerTutorial, hasFinish); }
    bool HasFinishConveyorTutorial() override { return IsFinished(&TutorialInfo::hasFinishConveyorTutorial); }
    void SetFinishConveyorTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishConveyorTutorial, hasFinish); }
    bool HasFinishCollectTutorial() override { return IsFinished(&TutorialInfo::hasFinishCollectTutorial); }
    void SetFinishCollectTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishCollectTutorial, hasFinish); }
    bool HasFinishOpenMarketTutorial() const { return IsFinished(&TutorialInfo::hasFinishOpenMarketTutorial); }
    void SetFinishOpenMarketTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenMarketTutorial, hasFinish); }
    bool HasFinishMarketTutorial() override { return IsFinished(&TutorialInfo::hasFinishMarketTutorial); }
    void SetFinishMarketTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishMarketTutorial, hasFinish); }
    bool HasFinishOpenMapTutorial() override { return IsFinished(&TutorialInfo::hasFinishOpenMapTutorial); }
    void SetFinishOpenMapTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenMapTutorial, hasFinish); }
    bool HasFinishMapTutorial() override { return IsFinished(&TutorialInfo::hasFinishMapTutorial); }
    void SetFinishMapTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishMapTutorial, hasFinish); }
    bool HasFinishOrderTutorial() override { return IsFinished(&TutorialInfo::hasFinishOrderTutorial); }
    void SetFinishOrderTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOrderTutorial, hasFinish); }
    bool HasFinishVipAdTutorial() override { return IsFinished(&TutorialInfo::hasFinishVipAdTutorial); }
    void SetFinishVipAdTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishVipAdTutorial, hasFinish); }
    bool HasFinishShopTutorial() override { return IsFinished(&TutorialInfo::hasFinishShopTutorial); }
    void SetFinishShopTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishShopTutorial, hasFinish); }
    bool HasFinishWharfTutorial() const { return IsFinished(&TutorialInfo::hasFinishWharfTutorial); }
    void SetFinishWharfTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishWharfTutorial, hasFinish); }
    bool HasFinishOpenResantTutorial() override { return IsFinished(&TutorialInfo::hasFinishOpenResantTutorial); }
    void SetFinishOpenResantTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenResantTutorial, hasFinish); }
    bool HasFinishResantTutorial() override { return IsFinished(&TutorialInfo::hasFinishResantTutorial); }
    void SetFinishResantTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishResantTutorial, hasFinish); }
    bool HasFinishOpenSailingAdventureTutorial() override { return IsFinished(&TutorialInfo::hasFinishOpenSailingAdventureTutorial); }
    void SetFinishOpenSailingAdventureTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenSailingAdventureTutorial, hasFinish); }
    bool HasFinishSailingAdventureTutorial() const { return IsFinished(&TutorialInfo::hasFinishSailingAdventureTutorial); }
    void SetFinishSailingAdventureTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishSailingAdventureTutorial, hasFinish); }
    bool HasFinishTownTutorial() override { return IsFinished(&TutorialInfo::hasFinishTownTutorial); }
    void SetFinishTownTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishTownTutorial, hasFinish); }
    bool HasFinishOpenAquariumAdventureTutorial() const { return IsFinished(&TutorialInfo::hasFinishOpenAquariumAdventureTutorial); }
    void SetFinishOpenAquariumAdventureTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenAquariumAdventureTutorial, hasFinish); }
    bool HasFinishAquariumTutorial() const { return IsFinished(&TutorialInfo::hasFinishAquariumAdventureTutorial); }
    void SetFinishAquariumTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishAquariumAdventureTutorial, hasFinish); }
    bool HasFinishOpenChristmasAdventureTutorial() const { return IsFinished(&TutorialInfo::hasFinishOpenChristmasAdventureTutorial); }
    void SetFinishOpenChristmasAdventureTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenChristmasAdventureTutorial, hasFinish); }
    bool HasFinishOpenLegoLandAdventureTutorial() const { return IsFinished(&TutorialInfo::hasFinishOpenLegoLandAdventureTutorial); }
    void SetFinishOpenLegoLandAdventureTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishOpenLegoLandAdventureTutorial, hasFinish); }
    bool HasFinishLegoLandTutorial() const { return IsFinished(&TutorialInfo::hasFinishLegoLandAdventureTutorial); }
    void SetFinishLegoLandTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishLegoLandAdventureTutorial, hasFinish); }
    bool HasFinishNetFishTutorial() const { return IsFinished(&TutorialInfo::hasFinishNetFishTutorial); }
    void SetFinishNetFishTutorial(bool hasFinish) { Set(&TutorialInfo::hasFinishNetFishTutorial, hasFinish); }
    int OpenSailingAdventureTutorialIndex() const { return At(&TutorialInfo::OpenSailingAdventureTutorialIndex); }
    void SetSailingAdventureTutorialIndex(int index) { SetAt(&TutorialInfo::OpenSailingAdventureTutorialIndex, index); }
    int OpenTownTutorialIndex() const { return At(&TutorialInfo::OpenTownTutorialIndex); }
    void SetTownTutorialIndex(int index) { SetAt(&TutorialInfo::OpenTownTutorialIndex, index); }
    int OpenAquariumTutorialIndex() const { return At(&TutorialInfo::OpenAquariumTutorialIndex); }
    void SetAquariumTutorialIndex(int index) { SetAt(&TutorialInfo::OpenAquariumTutorialIndex, index); }
    int OpenAquariumBattlePassTutorialIndex() const { return At(&TutorialInfo::OpenAquariumBattlePassTutorialIndex); }
    void SetAquariumBattlePassTutorialIndex(int index) { SetAt(&TutorialInfo::OpenAquariumBattlePassTutorialIndex, index); }
    int OpenChristmasTutorialIndex() const { return At(&TutorialInfo::OpenChristmasTutorialIndex); }
    void SetChristmasTutorialIndex(int index) { SetAt(&TutorialInfo::OpenChristmasTutorialIndex, index); }
    int OpenLegoLandTutorialIndex() const { return At(&TutorialInfo::OpenLegoLandTutorialIndex); }
    void SetLegoLandTutorialIndex(int index) { SetAt(&TutorialInfo::OpenLegoLandTutorialIndex, index); }
    int OpenLegoLandBattlePassTutorialIndex() const { return At(&TutorialInfo::OpenLegoLandBattlePassTutorialIndex); }
    void SetLegoLandBattlePassTutorialIndex(int index) { SetAt(&TutorialInfo::OpenLegoLandBattlePassTutorialIndex, index); }
    int OpenNetFishTutorialIndex() const { return At(&TutorialInfo::OpenNetFishTutorialIndex); }
    void SetNetFishTutorialIndex(int index) { SetAt(&TutorialInfo::OpenNetFishTutorialIndex, index); }
};
