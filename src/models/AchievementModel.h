#pragma once
// An achievement of the platform's games service, with its row. GetProgress() returns either 0 or 100%.
#include <functional>
#include <memory>
#include <string>

#include "core/Kinds.h"
#include "data/tables/TradeRows.h"

// The games service's own object for an achievement.
struct IServiceAchievement {
    virtual ~IServiceAchievement() = default;
    virtual std::string Id() = 0;
    virtual double PercentCompleted() = 0;
    virtual bool Completed() = 0;
    // From this call on, PercentCompleted() must return the new value.
    virtual void ReportProgress(double percent, std::function<void(bool)> callback) = 0;
};

class AchievementModel {
public:
    explicit AchievementModel(std::shared_ptr<IServiceAchievement> service);
    bool HasData() const { return data_ != nullptr; }
    AchievementType Type() const { return data_ ? AchievementType(data_->Type) : AchievementType::Empty; }
    int ExtraId() const { return data_ ? data_->SubType2 : 0; }
    int Id() const { return data_ ? data_->Id : 0; }
    std::string AchievementID() const { return service_->Id(); }
    std::string ToString() const;
    bool IsCompleted() const { return reported_ || service_->Completed(); }
    double GetProgress(int value) const { return data_ && value >= data_->SubType1 ? 100 : 0; }
    void ReportProgress(double progress, std::function<void(bool)> callback);  // does nothing if the service already has this progress or more

private:
    std::shared_ptr<IServiceAchievement> service_;
    const AchievementData* data_;
    bool reported_ = false;
};
