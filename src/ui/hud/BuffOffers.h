#pragma once
// The buffs on a world's main panel: a list of active buffs, and a strip with offers. Each kind has its own timer: an offer stays for 60
// seconds, and the next one comes 90 seconds after it has disappeared.
#include <array>

#include "core/Kinds.h"
#include "data/records/TradeInfo.h"
#include "engine/scene/Ref.h"

class UGUIListAdapter;

class BuffOffers : public Tracked {
public:
    BuffOffers(UGUIListAdapter& running, UGUIListAdapter& offers);
    void BuffLogic();                      // call it each frame
    void Show(BuffType type);              // offers the buff now
    void ResetBuffActTime(BuffType type);  // call it when the offer was taken or declined
    bool IsShown(BuffType type) const;
    static std::string Picture(BuffType type);  // sprite; for doubled income in event worlds, their coin
    static BuffOffers* Current();               // null in worlds without offers

private:
    static constexpr float PauseSeconds = 90;
    static constexpr int OfferSeconds = 60;
    struct Offer {
        ActivityInfo info;
        float waited = 0, neededWait = 0;  // seconds waited so far, and needed before the next offer
        bool runs = false;                 // whether the buff was active at the last check
    };
    void InitBuff(BuffType type, float firstWait);
    void CheckEnds();
    void OnBuffChanged();
    void ShowLists();
    Offer& Of(BuffType type) { return offers_[size_t(type) - 1]; }
    std::array<Offer, 2> offers_;
    Ref<UGUIListAdapter> running_, strip_;
    float shown_ = 0;  // game time at which the lists were last updated
};
