#pragma once
// One mission of the player's chapter: its row says what is asked for and what it pays, the saved record how far he is. Progress
// never goes back, and ends when the mission is finished.
#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "engine/scene/Ref.h"

struct MissionData;
struct MissionInfo;

class MissionModel : public Tracked {
public:
    explicit MissionModel(const MissionData& row);

    int Id() const;         // its place among the others
    int MissionId() const;  // names its record and its text
    std::string Desc() const;
    eMissionType MissionType() const;
    eMissionChildType MissionChildType() const;
    int ExtParam() const;  // which machine, wharf, manager ...; -1: any
    int StarGroup() const; // shown from this star on
    bool IsMainTask() const;
    int Exp() const;
    const PropInfo& Prop() const { return prop_; }

    int CurrentValue() const;
    const BigInteger& MaxValue() const { return max_; }
    std::string ProgressStr() const;  // "3/5", never beyond its end
    float Progress() const;  // in hundredths; may go beyond 1
    bool IsFinish() const { return Progress() >= 1; }
    bool IsGet() const;  // it was claimed
    void SetGet();
    void UpdateCurrentValue(int value);

    static PropInfo ReadReward(const std::string& reward);  // "1_7500"; the amount may be larger than a whole number

private:
    MissionInfo* Info() const;  // the chapter's; none once the chapter is left
    const MissionData& row_;
    BigInteger max_;
    PropInfo prop_;
};
