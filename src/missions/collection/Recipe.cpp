#include "missions/collection/Recipe.h"

#include "core/StringUtils.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

std::string Recipe::Key() const {
    constexpr const char* Products[] = {"", "FirstProduct", "SecondProduct", "ThirdProduct", "FourProduct"};
    return level_ < 0 || level_ >= int(std::size(Products)) ? name_ : name_ + Products[level_];
}
std::string Recipe::GetCurName() const { return Localized(Key()); }
std::string Recipe::GetPrice() const { return StringUtils::GetNumStr(GetPriceNum()); }
std::string Recipe::GetCurDes() const { return Localized(Key() + "Des"); }

bool Recipe::IsGetReward() const {
    const std::vector<Flag>* marks = Collected();
    return marks && level_ >= 1 && size_t(level_) <= marks->size() && (*marks)[size_t(level_ - 1)];
}

void Recipe::SetGetReward() {
    std::vector<Flag>& marks = *Collected();
    if (marks.size() < size_t(level_)) marks.resize(size_t(level_));  // older records have fewer
    marks.at(size_t(level_ - 1)) = true;
}

bool Recipe::Collect() {
    if (!Collected() || level_ < 1 || !Exists() || !IsUnlock() || IsGetReward()) return false;
    SetGetReward();
    PlayerModel& player = *DataStatic::player();
    player.SetGem(player.GetGem() + GetGem(), true, SourcePage());
    player.Save();  // at once: the gems and the mark are stored together
    return true;
}
