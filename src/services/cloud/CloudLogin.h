#pragma once
// Keeps this device's game and the cloud's together. It knows what is due: a look at the cloud, a save, or, where the look has found a game that
// this device neither made nor took, the question which one counts. Once a second it begins the first of these that can be done. Whoever
// starts, comes back, buys something or presses a button only says what is due; what fails stays due.
#include <memory>
#include <optional>

#include "engine/scene/Object.h"
#include "services/cloud/CloudDataPanel.h"
#include "services/cloud/CloudManager.h"

class CloudLogin : public Component {
    REFLECTED
public:
    static void Arrive();                         // he begins to play, or comes back to it: a look is due
    static void SaveSoon();                       // he has bought something, say
    static void Begin(Callback<void()> changed);  // "Sign in" and "Save now": a look and a save, and he waits for them
    static void ChangeCheckCloudSave(bool isOn);  // off: only he himself saves
    static bool IsChecking();                     // the start waits for it a little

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

    // The cloud's answers; none is heard any more once the talk was given up.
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
    double savedAt_ = 0;                  // the last save's moment; the next is due some time after it
    std::optional<CloudSaveData> other_;  // he is to be asked about it, or was and wants it
    CloudManager::Choose choose_;         // until he is asked

    CloudDataPanel::Game here_;  // when this visit began, or it was last saved: what he has looked at since makes it no newer
    double hereSince_ = 0;
    double asksAgainAt_ = 0;         // somebody else plays the same game, and both save it again and again
    std::unique_ptr<Tracked> talk_;  // from a request to its answer, and to his
    double next_ = 0, givesUpAt_ = 0, lastTouch_ = 0;
    bool hasBegun_ = false, isOn_ = true, isWaitedFor_ = false;
    Callback<void()> changed_;  // of who waits: he is signed in, or it is over
};

// Whoever can put the cloud's game in the place of this device's.
struct ICloudGame : Tracked {
    virtual void TakeOver(const CloudSaveData& /*game*/) {}
};
