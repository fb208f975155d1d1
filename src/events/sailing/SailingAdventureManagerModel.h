#pragma once
// A manager in the list of those who can sail.
#include "events/sailing/SailingAdventureModel.h"
#include "models/ManagerModel.h"

class SailingAdventureManagerModel {
public:
    SailingAdventureManagerModel(ManagerModel* model, bool isSelect) : model_(model), isSelect_(isSelect) {}
    int GetId() const { return model_->GetId(); }
    ManagerModel* GetManagerModel() const { return model_.Get(); }
    bool IsSelect() const { return isSelect_; }
    void SetSelect(bool value) { isSelect_ = value; }
    int GetEventPointReward() const { return SailingAdventureModel::GetEventPointRewardByManager(*model_); }  // points per minute
    // Below 0: x comes first. The list begins with the managers who earn most.
    static int Compare(const SailingAdventureManagerModel& x, const SailingAdventureManagerModel& y) {
        int points = y.GetEventPointReward() - x.GetEventPointReward();
        return points ? points : y.GetId() - x.GetId();
    }

private:
    Ref<ManagerModel> model_;
    bool isSelect_;
};
