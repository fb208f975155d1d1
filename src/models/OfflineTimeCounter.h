#pragma once
// Measures how long the player was away from the world he is in, and offers what it earned meanwhile. Being in another world
// counts as away. The offline panel reckons and pays the reward from the minutes that it is given.
#include <memory>

#include "core/MonoSingleton.h"
#include "engine/numbers/BigInteger.h"
#include "framework/AppStatic.h"

class IOfflineTimeHandler {
public:
    virtual ~IOfflineTimeHandler() = default;
    virtual void Initialize() = 0;
    virtual void HandleOfflineReward() = 0;
    virtual void RecordTime() = 0;  // the player leaves now
    virtual void Dispose() = 0;
    virtual void OnAnswered() = 0;
    virtual bool IsWaiting() const = 0;  // with an offer, until nothing lies over the world
};

class OfflineTimeCounter : public MonoSingleton<OfflineTimeCounter> {
    REFLECTED
public:
    static constexpr int showOfflinePanelGapTime = 2;  // minutes
    static constexpr float saveGapTime = 3;            // seconds after which a return counts as being here

    static void Init();  // each time a world has been set up
    void Initialize();
    void Forget();  // another saved game has taken the place of this one: its time away is still to be paid
    void HandleOfflineReward();
    // The player took what was offered, or declined it: only now the time away is used up.
    void OnAnswered();
    bool IsWaiting() const { return offlineTimeHandler && offlineTimeHandler->IsWaiting(); }  // whoever greets him comes after what he has earned
    void Save();
    void OnFocus(bool focused) override;
    void OnQuit() override;

    static int Cap(int minutes);  // as many as can be paid for
    // What a world earns in these minutes without the player, `away` minutes after he left. Asked by all who pay or promise it.
    static BigInteger Earned(GameType world, int minutes, int away);
    static BigInteger Earned(GameType world, int minutes) { return Earned(world, minutes, minutes); }
    static BigInteger Estimate(const BigInteger& incomePerMin, int minutes);  // of this income of the main game

private:
    std::unique_ptr<IOfflineTimeHandler> offlineTimeHandler;  // none before the first world
    GameType lastGameType = GameType::Normal;
    bool isInitHandler = false, isAway = false;
};
