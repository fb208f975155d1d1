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

int OrderInfo::GetStage(int index) const {
    if (stage != ProcessType::Raw) return int(stage);
    return IRecordOwner::Get() ? IRecordOwner::Get()->GetMachineMaxClickLevel(seafoodTypes.at(size_t(index))) : 1;
}

std::string OrderInfo::GetSeafoodSprite(int index) const {
    int kind = GetSeafoodType(index);
    if (IsSpecial(SeafoodType(kind))) return fmt::format("ChristmasSeafoodIcon/seafood_box_{}_{}", kind - SeafoodCount, GetStage(index));
    return fmt::format("SeafoodIcon/seafood_box_{}_{}", kind, GetStage(index));
}
