#include "models/OwedRewards.h"

#include "core/Try.h"
#include "data/records/StoredRecord.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

struct OwedReward {
    PropInfo prop;
    int extNum = 0;  // which manager or wharf: a PropInfo doesn't store it
    bool needShow = false;
    int chapter = 0;
    FIELDS(prop, extNum, needShow, chapter)
};
struct OwedInfo {
    std::vector<OwedReward> rewards;
    FIELDS(rewards)
    void InitDefault() {}
};
static const StoredRecord<OwedInfo> record;

void OwedRewards::Add(const PropInfo& prop, bool needShow, int chapter) { record.Live().rewards.push_back({prop, prop.GetExtNum(), needShow, chapter}); }

static void PayOne(OwedReward& owed) {
    PlayerModel& player = *DataStatic::player();
    owed.prop.SetExtNum(owed.extNum);
    ChapterModel* earnedIn = player.GetChapterById(owed.chapter);
    // Each chapter has its own coins.
    if (owed.prop.PropId == int(ePropId::Money) && earnedIn && earnedIn != player.GetCurrentNormalChapter())
        earnedIn->SetMoney(earnedIn->GetMoney() + owed.prop.GetBigPropNum(), false);
    else
        player.AddProp(owed.prop, owed.needShow);
}

void OwedRewards::Pay() {
    std::vector<OwedReward> rewards = std::exchange(record.Live().rewards, {});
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
