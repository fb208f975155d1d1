#pragma once
// A mission of the player's chapter. The table's row has its target and reward, the saved record its progress. Progress never decreases,
// and stops when the mission is finished.
#include "core/Kinds.h"
#include "data/records/PropInfo.h"
#include "engine/scene/Ref.h"

struct MissionData;
struct MissionInfo;

class MissionModel : public Tracked {
public:
    explicit MissionModel(const MissionData& row);

    int Id() const;         // number of the mission's row in the table
    int MissionId() const;  // identifies the mission's record and text
    std::string Desc() const;
    eMissionType MissionType() const;
    eMissionChildType MissionChildType() const;
    int ExtParam() const;   // id of the machine, wharf, manager and so on; -1 for any
    int StarGroup() const;  // the mission can be shown once the chapter has this many stars
    bool IsMainTask() const;
    int Exp() const;
    const PropInfo& Prop() const { return prop_; }

    int CurrentValue() const;
    const BigInteger& MaxValue() const { return max_; }
    std::string ProgressStr() const;  // such as "3/5"; the first number is never above the second
    float Progress() const;           // share of the target, in steps of 0.01; may be above 1
    bool IsFinish() const { return Progress() >= 1; }
    bool IsGet() const;  // whether it was claimed
    void SetGet();
    bool UpdateCurrentValue(int value);  // returns whether this finishes the mission

    // Reads "kind_amount", such as "1_7500". Throws if there is no "_". The amount may be larger than an int.
    static PropInfo ReadReward(const std::string& reward);

private:
    MissionInfo* Info() const;  // null once the player is in another chapter
    const MissionData& row_;
    BigInteger max_;
    PropInfo prop_;
};
