#pragma once
// Keeps the saved game of this device and that of the cloud in sync. It remembers what is due: to check the cloud, to save, or to ask the
// player which game to keep, if the cloud has one that this device neither saved nor loaded. It does one of these at a time. Other code
// only says what is due; what fails stays due.
#include <memory>
#include <optional>

#include "engine/scene/Object.h"
#include "services/cloud/CloudDataPanel.h"
#include "services/cloud/CloudManager.h"

class CloudLogin : public Component {
    REFLECTED
public:
    static void Arrive();                         // call it when the player starts or returns to the game; a check is due
    static void SaveSoon();                       // call it after a purchase, for example
    static void Begin(Callback<void()> changed);  // for the buttons "Sign in" and "Save now": checks and saves while the player waits
    static void ChangeCheckCloudSave(bool isOn);  // false: saves only when the player asks for it
    // Whether a check can begin now or a request is under way; the start of the game waits briefly for it.
    static bool IsChecking();

    void Update() override;
    void OnFocus(bool focused) override;

private:
    void CheckAgain();
    void WatchPlayer();
    bool IsPlayerHere() const;
    bool IsAsked() const { return other_ && !choose_; }
    void Remember();
    void DoWhatIsDue();
    void AskWhichCounts();

    // Wraps a callback for the cloud. It isn't called any more after talk_ was reset.
    template <class... A>
    Callback<void(A...)> Hear(void (CloudLogin::*answer)(A...));
    void OnSignedIn(bool isIn, const std::string& status);
    void OnChecked(int64_t choice, const CloudSaveData* game);
    void OnOtherGame(const CloudSaveData& game, CloudManager::Choose choose);
    void OnSaved(bool isSaved);
    void OnFailed(const std::string& error);
    void EndTalk(double rest = 0);
    void Notify(bool isSaved);

    bool isCheckDue_ = false;
    double savedAt_ = 0;                  // real time from which the wait until the next save counts
    std::optional<CloudSaveData> other_;  // the cloud's other game: the player must be asked about it, or has chosen it
    CloudManager::Choose choose_;         // empty once the player has been asked

    // This device's game when the visit began or at its last save, for CloudDataPanel: a short visit doesn't make the game newer.
    CloudDataPanel::Game here_;
    double hereSince_ = 0;
    double asksAgainAt_ = 0;         // prevents repeated questions while another device plays and saves the same game
    std::unique_ptr<Tracked> talk_;  // exists from a request until its answer, including the player's
    double next_ = 0, givesUpAt_ = 0, lastTouch_ = 0;
    bool hasBegun_ = false, isOn_ = true, isWaitedFor_ = false;
    Callback<void()> changed_;  // for Begin(): called after signing in, and after a save or a failure
};

// Replaces this device's game with the cloud's.
struct ICloudGame : Tracked {
    virtual void TakeOver(const CloudSaveData& /*game*/) {}
};
