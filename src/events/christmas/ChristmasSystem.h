#pragma once
// The Christmas event as its village, its tasks and its bingo board know it: it tells the tasks what the player does, which counts while the
// event is open, and the parts of the board how far its shows are.
#include "engine/numbers/BigInteger.h"
#include "engine/time/Callback.h"

class ChristmasMissionModel;
class ChristmasModel;
struct IBingoCell;

class ChristmasSystem : public Tracked {
public:
    static ChristmasSystem& Instance();
    void Initial(ChristmasModel& model);         // its record is there, or another one
    void Refresh();                              // so is the player: his day counts
    ChristmasModel* GetModel() const { return model_.Get(); }  // none before

    // ---- its tasks
    std::vector<ChristmasMissionModel*> ChristmasMissionModels() const;  // that are shown: of each line the first that isn't claimed, or its last one
    bool CanGetMissionReward() const;
    Signal<ChristmasMissionModel&, ChristmasMissionModel*> OnClaimMission;  // and the one that takes its place, or none
    void SignIn();
    void OnUnlockMachine(int machineId);
    void OnUpgradeMachine(int machineId);
    void OnUpgradeShip(int shipId);
    void CompleteOrders();
    void UpgradeManager();
    void OnGetMoney(const BigInteger& money);

    // ---- the shows of its bingo board
    Signal<IBingoCell&> OnBingoCellGetReward;  // it was paid
    bool SkipAnimation() const;                // the player wants no lines to light up
    void SetSkipAnimation(bool value);
    bool bingoPanelInitialized = false;        // it is open
    bool isChangingBingoMap = false;
    int isLineAnimationPlaying = 0;            // how many lines
    bool canShowLineAnimation() const;         // nothing lies over the board, such as what has just been won
    bool BingoAnimationNotPlaying() const { return notPlaying_; }
    void SetBingoAnimationNotPlaying(bool value);
    Signal<bool> onBingoAnimationPlayStateChanged;
    void EndBingoShows();                      // the board has gone

private:
    Ref<ChristmasModel> model_;
    bool notPlaying_ = true;
};
