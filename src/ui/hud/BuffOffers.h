#pragma once
// The buffs of a world's main panel: a list of those that run, and a strip that offers one now and then. Each kind has its own
// clock: an offer stays for 60 seconds and comes back 90 seconds later.
#include <array>

#include "core/Kinds.h"
#include "data/records/TradeInfo.h"
#include "engine/scene/Ref.h"

class UGUIListAdapter;

class BuffOffers : public Tracked {
public:
    BuffOffers(UGUIListAdapter& running, UGUIListAdapter& offers);
    void BuffLogic();  // each frame
    void Show(BuffType type);              // offers it now
    void ResetBuffActTime(BuffType type);  // it was taken or declined
    bool IsShown(BuffType type) const;
    static std::string Picture(BuffType type);  // in the coins of the world
    static BuffOffers* Current();  // of the open main panel; none in worlds without offers

private:
    static constexpr float Rest = 90;
    static constexpr int Stay = 60;
    struct Offer {
        ActivityInfo info;
        float waited = 0, waits = 0;  // seconds
        bool runs = false;            // its buff was running at the last look
    };
    void InitBuff(BuffType type, float firstWait);
    void Refresh();
    void OnResume();
    void ShowLists();
    Offer& Of(BuffType type) { return offers_[size_t(type) - 1]; }
    std::array<Offer, 2> offers_;
    Ref<UGUIListAdapter> running_, strip_;
    float checked_ = 0;
};
