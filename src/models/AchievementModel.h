#pragma once
// A milestone that the player's games service keeps as well. It is reported whole or not at all.
#include <functional>
#include <memory>
#include <string>

#include "core/Kinds.h"
#include "data/tables/TradeRows.h"

// One of the service's achievements.
struct IServiceAchievement {
    virtual ~IServiceAchievement() = default;
    virtual std::string Id() = 0;
    virtual double PercentCompleted() = 0;
    virtual bool Completed() = 0;
    // It knows the new percent from then on.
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
    void ReportProgress(double progress, std::function<void(bool)> callback);  // only what the service doesn't know yet

private:
    std::shared_ptr<IServiceAchievement> service_;
    const AchievementData* data_;
    bool reported_ = false;
};
