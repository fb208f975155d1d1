#pragma once
// A player who pays nothing and watches no video. He is after the open missions, then the next chapter, and first buys
// whatever pays back before he could afford them. He plays when the given visits say so. Meanwhile the factory earns what its
// scene would; time away is paid by the game's own rule.
#include "BareGame.h"
#include "GemBoard.h"
#include "Missions.h"
#include "Trade.h"

#include "core/Kinds.h"
#include "models/DataStatic.h"
#include "models/interfaces/IMissions.h"
#include "models/interfaces/IPanels.h"

class PatientPlayer {
public:
    PatientPlayer(std::shared_ptr<const DataSources> tables, uint64_t seed);
    // Until the visits end, or two days after he has come to the last chapter.
    const Diary& Play(const std::vector<Visit>& visits);
    void MergeGems() { gemBoard_ = std::make_unique<GemBoard>(); }  // from now on, beside everything else
    void StayOn() { staysOn_ = true; }  // in the last chapter, until the visits end

private:
    struct Reports : IMissions {
        PatientPlayer& player;
        explicit Reports(PatientPlayer& player) : player(player) {}
        void AddMissionCurrentValueByType(eMissionType type, eMissionChildType child, int object) override;
    };
    struct Panels : IPanels {
        PatientPlayer& player;
        explicit Panels(PatientPlayer& player) : player(player) {}
        void OpenStarReward(const std::vector<PropInfo>& rewards, int star) override;
        void OpenChest(ChestType type) override;
    };

    void EnterChapter();
    void LookAtBenches();
    void ComeBack(double secondsAway);
    void CountWaiting(Entry& visit);
    void Stay(double until);
    void Pass(double seconds);
    bool Shop();  // false when there is nothing to buy now
    std::optional<Offer> Choose();
    const Offer* FindInvestment(double limit);
    double Income() { return factory_->Income() + factory_->Boxed() + trade_->Income() + (gemBoard_ ? gemBoard_->Income() : 0); }  // coins a minute
    double WaitFor(double coins);  // minutes
    bool CanPay(const Offer& offer);  // in gems
    bool IsWorthIt(const Offer& offer);
    void LookAfter();  // rewards, managers, the next chapter: what costs no time
    void LookForCards();
    void CollectRecipes();
    void RaiseManagers();
    bool MoveOn();
    void WorkOnOrder();
    void TakeOrder();
    Entry& Note(Entry::Kind kind, std::string what = {});

    PlayerModel& Model() { return *DataStatic::player(); }
    BareGame game_;
    Reports reports_{*this};
    Panels panels_{*this};
    std::unique_ptr<SimulatedFactory> factory_;
    std::unique_ptr<Trade> trade_;
    double tradeSeen_ = 0;          // when it was looked at last
    std::unique_ptr<Missions> missions_;
    std::unique_ptr<GemBoard> gemBoard_;  // none for who leaves it alone
    Diary diary_;
    double clock_ = 0, played_ = 0, lastPurchase_ = 0;
    double due_ = 0;                // coins that make no whole one yet
    double saveFor_ = 0;            // coins until the next purchase
    double idle_ = -1;              // see Entry; below 0 while he hasn't waited
    std::map<int, double> posts_;   // since when a manager's cards can be drawn; 0 while they can't; below 0 once he has one
    int gemsSeen_ = 20, gemsSpent_ = 0;
    double marketDone_ = 0;         // by the clock
    double orderAt_ = 60;           // when the truck is back, or the desk open again
    double orderMinutes_ = 0;       // what it brings, in minutes of income
    int orderStars_ = 0;
    std::pair<SeafoodType, int> orderCrates_;
    bool isLookingAfter_ = false, staysOn_ = false;
};
