#pragma once
// Something that the shop gives for a video. Chests and gems have a number a day, the gifts of event worlds only a rest in between.
#include <optional>

#include "data/records/PropInfo.h"
#include "engine/time/DateTime.h"

class ShopItemInfo;

class VideoOffer {
public:
    struct Kind;
    static VideoOffer Gem();                                        // each one of a day gives more
    static std::optional<VideoOffer> Of(const ShopItemInfo& item);  // none: it is sold for something else

    int Today() const;
    int Limit() const;  // 0: none
    bool IsLeft() const { return Limit() == 0 || Today() < Limit(); }
    double SecondsLeft() const;  // until the next one
    bool CanWatch() const { return IsLeft() && SecondsLeft() <= 0; }
    DateTime Last() const;
    int Rest() const;  // seconds
    // Seen to its end, it is counted, paid and stored in one step, also when the shop is closed by then.
    void Watch() const;

private:
    VideoOffer(const Kind& kind, std::vector<PropInfo> goods) : kind_(&kind), goods_(std::move(goods)) {}
    const Kind* kind_;
    std::vector<PropInfo> goods_;
};
