#include "data/records/OrderInfo.h"

#include "data/records/RecordOwner.h"

void OrderInfo::InitDefault() {
    Value = -1;
    orderId = 0;
    TargetProp.reset();
    RewardValueProps.clear();
    IsAutoOrder = false;
    seafoodTypes.clear();
    seafoodNeed.clear();
    seafoodGet.clear();
    rewardMoney = "0";
    rewardStar = 0;
    customer.clear();
    isChest = false;
    rewardPlus = 1;
    stage = ProcessType::Raw;
}

void OrderInfo::UpdateInfo(int id, int value, PropInfo info, std::vector<PropInfo> reward, bool IsAuto, int cd) {
    Value = value;
    orderId = id;
    TargetProp = std::move(info);
    RewardValueProps = std::move(reward);
    IsAutoOrder = IsAuto;
    CD = cd;
}

int OrderInfo::GetStage() const {
    if (!TargetProp) return 0;
    return Value >= TargetProp->PropNum ? 2 : Value >= 0 ? 1 : 0;
}

int OrderInfo::GetStage(int index) const {
    if (stage != ProcessType::Raw) return int(stage);
    return IRecordOwner::Get() ? IRecordOwner::Get()->GetMachineMaxClickLevel(seafoodTypes.at(size_t(index))) : 1;
}

std::string OrderInfo::GetSeafoodSprite(int index) const {
    int kind = GetSeafoodType(index);
    if (IsSpecial(SeafoodType(kind))) return fmt::format("ChristmasSeafoodIcon/seafood_box_{}_{}", kind - SeafoodCount, GetStage(index));
    return fmt::format("SeafoodIcon/seafood_box_{}_{}", kind, GetStage(index));
}
