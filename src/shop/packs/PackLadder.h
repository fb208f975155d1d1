#pragma once
// Packs that the player takes one after another: some are free, some are for a video, some for money. The daily ladder begins anew on
// Wednesdays and Saturdays; that of Christmas lasts as long as the event.
#include <string>
#include <vector>

#include "data/records/PropInfo.h"
#include "framework/AppStatic.h"

class ShopItemInfo;
struct PopUpPackData;

class PackLadder {
public:
    enum class Pay { Free = 1, Money, Video };
    explicit PackLadder(GameType world) : world_(world) {}
    std::vector<const PopUpPackData*> Packs() const;
    int Next() const;                          // the one that can be taken now
    bool IsOpen() const;                       // on offer today, and not all are taken
    double SecondsLeft() const;
    static std::vector<PropInfo> GoodsOf(const PopUpPackData& pack);  // coins are minutes of income: a hundred at least
    static const ShopItemInfo* ItemOf(const PopUpPackData& pack);     // none, or what the store sells
    void Take(int place);                      // free; nothing when it isn't the next
    void Deliver(int place);                   // its video was seen
    static void Deliver(const std::string& shopId);  // bought

private:
    void SetNext(int next);
    GameType world_;
};
