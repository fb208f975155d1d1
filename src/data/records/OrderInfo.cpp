#include "data/records/OrderInfo.h"

#include "data/records/EventInfo.h"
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
}

std::string OrderInfo::GetSeafoodSprite(int index) const {
    int level = IRecordOwner::Get() ? IRecordOwner::Get()->GetMachineMaxClickLevel(seafoodTypes.at(size_t(index))) : 1;
    return fmt::format("SeafoodIcon/seafood_box_{}_{}", GetSeafoodType(index), level);
}

void SpecialOrderInfo::InitDefault() {
    OrderInfo::InitDefault();
    specialSeafoodType = 0;
}

std::string SpecialOrderInfo::GetSeafoodSprite(int) const {
    return fmt::format("ChristmasSeafoodIcon/seafood_box_{}_{}", specialSeafoodType / 3, specialSeafoodType % 3 + 1);
}
