#include "missions/collection/Recipe.h"

#include "core/StringUtils.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

// The seafood itself (level 0) has only a name, which is also returned as its description.
std::string Recipe::TextOf(const char* what) const {
    constexpr const char* Products[] = {"FirstProduct", "SecondProduct", "ThirdProduct", "FourProduct"};
    bool isProduct = level_ >= 1 && level_ <= int(std::size(Products));
    return isProduct ? Localized(name_ + Products[level_ - 1] + what) : Localized(name_);
}
std::string Recipe::GetCurName() const { return TextOf(""); }
std::string Recipe::GetCurDes() const { return TextOf("Des"); }
std::string Recipe::GetPrice() const { return StringUtils::GetNumStr(GetPriceNum()); }

bool Recipe::IsGetReward() const {
    const std::vector<Flag>* marks = Collected();
    return marks && level_ >= 1 && size_t(level_) <= marks->size() && (*marks)[size_t(level_ - 1)];
}

void Recipe::SetGetReward() {
    std::vector<Flag>& marks = *Collected();
    if (marks.size() < size_t(level_)) marks.resize(size_t(level_));  // records begin with three marks, but there may be four products
    marks.at(size_t(level_ - 1)) = true;
}

bool Recipe::CanCollect() const { return Collected() && level_ >= 1 && Exists() && IsUnlock() && !IsGetReward(); }

bool Recipe::Collect() {
    if (!CanCollect()) return false;
    SetGetReward();
    PlayerModel& player = *DataStatic::player();
    player.SetGem(player.GetGem() + GetGem(), true, SourcePage());
    player.Save();  // saves the gems together with the mark that SetGetReward() has set
    return true;
}
