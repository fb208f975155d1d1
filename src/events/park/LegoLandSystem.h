#pragma once
// The rules of the park's board: 40 squares, what each brings, the cards, the star turntable, and the cannon that shoots at sea monsters. It
// also tells the missions what the player does. Whatever is won is booked in the frame that decides it; the board on the island hears of it by
// the signals here, and shows it. What a throw still owes stands in the record, so it survives everything: Settle gives the player the rest
// of it at once, without a show.
#include <array>

#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "engine/time/Routine.h"
#include "events/park/LegoLandMissionModel.h"
#include "events/park/LegoMonopolyTypes.h"
#include "events/shared/DiceRoller.h"

class LegoLandModel;
class LegoLandTokenModel;
struct LegoMonsterData;
enum class EventSystemState;

class LegoLandSystem : public DiceRoller {
public:
    static constexpr int Squares = 40, DefaultLegoBlocks = 100;  // so many come instead of a figure once all are his
    static const std::array<LegoMonopolyTypes, Squares> Map;
    static std::vector<LegoMonopolyPartModel<LegoMonopolyTypes>> MonopolyMap();
    static LegoLandSystem& Inst();
    void Initial(LegoLandModel& legoLandModel);
    bool IsInited() const { return bool(model); }
    LegoLandModel& GetModel() const { return *model; }

    // ---- its days, as the model reckons them; before there is one nobody can enter
    EventSystemState GetEventSystemState() const;
    int GetPriority() const;
    void OpenEvent();
    bool CanEnterEvent() const;
    double GetLeftTime() const;  // in seconds

    // ---- the way
    float GetMonopolyRewardProbability(LegoMonopolyTypes rewardType) const;  // against the others
    int GetCurrentPlayerIndex() const;
    void SetCurrentPlayerIndex(int value);  // round and round
    int OwedSquares() const;
    Routine Step();                                // the piece is on the next square; at the cannon it waits for a shot
    bool GetReward(LegoMonopolyTypes rewardType);  // it has stopped there; false: more follows, as the signals tell
    void Win(ePropId kind, const BigInteger& amount);  // shown by a pop-up, and paid when that closes
    bool IsOwing() const;                              // the last throw isn't settled
    std::vector<PropInfo> Settle();                    // all that is still owed, at once; the gems among it

    // ---- the corners, and who shows them
    void StarTurnTable(int rewards);
    Signal<int> onGetTurntableValueIndex;  // its segment
    float LastStarValue() const { return lastStarValue_; }
    int OwedByStar() const { return owedByStar_; }  // its number in OwedRewards

    void CardEventDrawCards();
    Signal<LegoMonopolyCards> onDrawCards;
    void GetCardRewards(LegoMonopolyCards card);  // he has taken it; again, it brings nothing
    Signal<int> pieceGoForward;

    void PieceUnlock(int rewards);
    Signal<LegoLandTokenModel*> onGetNewToken;  // none: blocks instead

    // The cannon fires all shots that he has. The piece has stopped there, and callBack runs after the last one; or it is passing by, and goes
    // on when the routine ends.
    void ArtilleryAttack(Callback<void()> callBack) { onArtilleryShoot(std::move(callBack)); }
    Routine ArtilleryAttack() { return onCrossArtillery(); }
    Signal<Callback<void()>> onArtilleryShoot;
    Callback<Routine()> onCrossArtillery;
    int RemainedArtilleryBullet() const;
    void SetArtilleryRemainBullet(int remained);
    const LegoMonsterData& CurrentBoss() const;
    int CurrentBossHealth() const;
    bool SetBoosHitTimes();  // one more hit; true: the monster is beaten

    // ---- missions
    static LegoLandMissions& MissionSystem() { return LegoLandMissions::Inst(); }
    static std::vector<EventMission*> GetTopMissionModels();  // the one of each line whose turn it is
    static LegoLandMissionModel* GetMissionModel(int id) { return MissionSystem().GetMissionById(id); }
    void RollDice(int times);

protected:
    int NumberOfThrows() const override;
    int DicePlayTimes() const override;
    std::vector<int> PlayResult() const override;
    int DiceMagnification() const override;
    float WeightOf(int total) const override;
    void Begin(int total) override;

private:
    Routine CrossArtillery();
    bool OwesCard() const;
    bool EventCheck() const;
    void UpdateUpgradeUnlock(int buildingId);
    void UpdateUpgradeBuilding(int buildingId);
    void ManagerLevelUp(int managerId, int lv);
    void GetCoin(const BigInteger& coin);
    Ref<LegoLandModel> model;
    float lastStarValue_ = 0;
    int owedByStar_ = 0;
};
