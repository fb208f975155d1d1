#include "models/OwedRewards.h"

#include "core/Try.h"
#include "data/records/StoredRecord.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/interfaces/IPanels.h"

struct OwedReward {
    PropInfo prop;
    int extNum = 0;  // _extNum of the prop, because PropInfo doesn't save it
    bool needShow = false;
    int chapter = 0;
    int number = 0;
    FIELDS(prop, extNum, needShow, chapter, number)
};
struct OwedInfo {
    std::vector<OwedReward> rewards;
    int lastNumber = 0;
    FIELDS(rewards, lastNumber)
    void InitDefault() {}
};
static const StoredRecord<OwedInfo> record;

int OwedRewards::Add(const PropInfo& prop, bool needShow, int chapter) {
    OwedInfo& info = record.Live();
    info.rewards.push_back({prop, prop.GetExtNum(), needShow, chapter, ++info.lastNumber});
    return info.lastNumber;
}

const PropInfo* OwedRewards::Find(int number) {
    const std::vector<OwedReward>& rewards = record.Live().rewards;
    auto owed = std::ranges::find(rewards, number, &OwedReward::number);
    return owed == rewards.end() ? nullptr : &owed->prop;
}

static void PayOne(OwedReward& owed) {
    PlayerModel& player = *DataStatic::player();
    owed.prop.SetExtNum(owed.extNum);
    ChapterModel* earnedIn = player.GetChapterById(owed.chapter);
    // Pay coins to the reward's chapter, because each chapter has its own.
    if (owed.prop.PropId == int(ePropId::Money) && earnedIn && earnedIn != player.GetCurrentNormalChapter())
        earnedIn->SetMoney(earnedIn->GetMoney() + owed.prop.GetBigPropNum(), false);
    else
        player.AddProp(owed.prop, owed.needShow);
}

static void PayNow(std::vector<OwedReward> rewards) {
    if (rewards.empty()) return;
    for (OwedReward& owed : rewards) {
        bool isPaid = false;
        Try("paying a reward", [&] {
            PayOne(owed);
            isPaid = true;
        });
        if (!isPaid) record.Live().rewards.push_back(owed);
    }
    DataStatic::SaveAllData();
}

void OwedRewards::Pay() {
    if (DataStatic::isSceneChange()) return;  // some balances can't be changed now
    std::vector<OwedReward>& rewards = record.Live().rewards;
    bool isCovered = Service<IPanels>().IsLoadingScreenShown();
    auto waiting = std::ranges::stable_partition(rewards, [isCovered](const OwedReward& owed) { return !isCovered || !owed.needShow; });
    std::vector<OwedReward> due(rewards.begin(), waiting.begin());
    rewards.erase(rewards.begin(), waiting.begin());
    PayNow(std::move(due));
}

void OwedRewards::Pay(int number) {
    std::vector<OwedReward>& rewards = record.Live().rewards;
    auto owed = std::ranges::find(rewards, number, &OwedReward::number);
    if (owed == rewards.end()) return;
    std::vector<OwedReward> one{*owed};
    rewards.erase(owed);
    PayNow(std::move(one));
}
