#include "models/AchievementModel.h"

#include "core/DebugMode.h"
#include "data/tables/DicStatic.h"

AchievementModel::AchievementModel(std::shared_ptr<IServiceAchievement> service)
    : service_(std::move(service)), data_(DicStatic::GetAchievementData(service_->Id())), percent_(service_->PercentCompleted()) {
    if (!data_) Log::Error("[AchievementModel] id = {} Create Faild!!!", service_->Id());
}

void AchievementModel::ReportProgress(double progress) {
    if (progress <= percent_) return;
    percent_ = progress;
    reported_ = progress >= 100;
    DebugLog("[AchievementModel] ReportProgress {} {}%", service_->Id(), progress);
    service_->ReportProgress(progress, [](bool) {});
}
