#include "core/RewardItem.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "engine/Context.h"
#include "engine/numbers/NumberText.h"

namespace {
struct Owner {
    Ref<IRewardOwner> player;
};

bool HasThirdId(ePropId kind) {
    switch (kind) {
        case ePropId::ManagerSoul:
        case ePropId::TownBuildingDebris:
        case ePropId::ChristmasRareManagerCard:
        case ePropId::ChristmasEpicManagerCard:
        case ePropId::ChristmasLegendManagerCard:
        case ePropId::NetFish: return true;
        default: return false;
    }
}
}  // namespace

void RewardItem::SetOwner(Ref<IRewardOwner> owner) { Context::Of<Owner>().player = owner; }

const RewardItem& RewardItem::Default() {
    static const RewardItem none;
    return none;
}

RewardItem RewardItem::GetRewardItem(std::string_view str) {
    auto next = [rest = str]() mutable {
        size_t end = std::min(rest.find('_'), rest.size());
        std::string_view part = rest.substr(0, end);
        rest.remove_prefix(std::min(end + 1, rest.size()));
        return part;
    };
    auto id = NumberText::ParseInt(next());
    std::string_view amountText = next();
    auto amount = NumberText::ParseFloat(amountText);
    if (!id || !amount) {
        Log::Error("not a reward: \"{}\"", str);
        return Default();
    }
    RewardItem reward;
    reward.ItemId = ePropId(*id);
    reward.RewardAmount = *amount;
    // Saved rewards may contain amounts such as "1.2E+03".
    bool hasExponent = amountText.find_first_of("eE") != std::string_view::npos;
    reward.RewardAmountString = hasExponent ? NumberText::Format(*amount, "F0") : std::string(amountText);
    if (HasThirdId(reward.ItemId)) reward.ThirdId = NumberText::ParseInt(next()).value_or(-1);
    return reward;
}

void RewardItem::ChangeRewardAmount(int addCount) {
    RewardAmount += float(addCount);
    RewardAmountString = NumberText::Format(RewardAmount, "F0");
}

void RewardItem::ChangeRewardPlus(float value) {
    RewardAmount = std::ceil(RewardAmount * value);
    RewardAmountString = NumberText::Format(RewardAmount, "F0");
}

int RewardItem::GetRewardIntAmount() {
    if (auto whole = NumberText::ParseInt(RewardAmountString)) return *whole;
    if (RewardAmountString.empty() || RewardAmount > 0) return NumberText::CeilToInt(RewardAmount);
    RewardAmountString.resize(std::min(RewardAmountString.find('.'), RewardAmountString.size()));
    return NumberText::ParseInt(RewardAmountString).value_or(0);
}

BigInteger RewardItem::GetBigIntegerRewardAmount() const { return NumberUtils::ParseBigInteger(RewardAmountString); }
std::string RewardItem::GetRewardAmountStr() const { return StringUtils::GetNumStr(GetBigIntegerRewardAmount()); }

std::string RewardItem::GetRewardStr() const {
    if (ItemId != ePropId::Money && ItemId != ePropId::ChristmasMoney) return fmt::format("{}", NumberText::ToInt(RewardAmount));
    const Ref<IRewardOwner>& player = Context::Of<Owner>().player;
    BigInteger income;
    if (player) income = ItemId == ePropId::Money ? player->GetAllMachineIncomePerMin() : player->GetAllChristmasMachineIncomePerMin();
    return StringUtils::GetNumStr(std::max(NumberUtils::MultiFloat(income, RewardAmount), NumberUtils::BigThousand));
}

bool RewardItem::GetManagerModel(ManagerModel*& manager) const {
    const Ref<IRewardOwner>& player = Context::Of<Owner>().player;
    manager = player && ThirdId != -1 ? player->GetManagerById(ThirdId) : nullptr;
    return manager;
}

std::string RewardItem::ToString() const {
    std::string text = fmt::format("{}_{}", int(ItemId), NumberText::Format(RewardAmount, "G2"));
    if (ItemId == ePropId::ManagerSoul) text += fmt::format("_{}", ThirdId);
    return text;
}
