#include "models/AchievementModel.h"

#include "core/DebugMode.h"
#include "data/tables/DicStatic.h"

AchievementModel::AchievementModel(std::shared_ptr<IServiceAchievement> service)
    : service_(std::move(service)), data_(DicStatic::GetAchievementData(service_->Id())) {
    if (!data_) Log::Error("[AchievementModel] id = {} Create Faild!!!", service_->Id());
}

std::string AchievementModel::ToString() const {
    return fmt::format("AchievementID ={} PercentCompleted = {}% ", service_->Id(), service_->PercentCompleted());
}

void AchievementModel::ReportProgress(double progress, std::function<void(bool)> callback) {
    double known = service_->PercentCompleted();
    if (progress <= known) return;
    reported_ = progress >= 100;
    DebugLog("[AchievementModel] ReportProgress {} {}%/{}%", service_->Id(), progress, known);
    service_->ReportProgress(progress, std::move(callback));
}
