#include "missions/collection/CollectionModel.h"

#include "core/NumberUtils.h"
#include "core/StringUtils.h"
#include "data/tables/DicStatic.h"
#include "engine/data/EnumNames.h"
#include "engine/text/FillText.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/Texts.h"

static PlayerModel& Player() { return *DataStatic::player(); }

std::vector<SeafoodType> CollectionModel::Pages() {
    int chapter = Player().GetCurrentChapterUseIndex();
    size_t count = chapter == 0 ? 2 : size_t(chapter) * 3;
    std::vector<SeafoodType> pages;
    for (const CollectionInfo& page : Player().GetAllCollection())
        if (pages.size() < count) pages.push_back(page.seafoodType);
    return pages;
}

CollectionInfo* CollectionModel::Info() const {
    auto& pages = Player().GetAllCollection();
    auto page = std::find_if(pages.begin(), pages.end(), [this](const CollectionInfo& info) { return info.seafoodType == seafood_; });
    return page == pages.end() ? nullptr : &*page;
}

// ---------------------------------------------------------------- what stands on its page
std::string CollectionModel::Key() const {
    constexpr const char* Products[] = {"FirstProduct", "SecondProduct", "ThirdProduct", "FourProduct"};
    std::string name(EnumName(seafood_));
    return level_ < 1 || level_ > Levels ? name : name + Products[level_ - 1];
}
std::string CollectionModel::GetCurName() const { return Localized(Key()); }
std::string CollectionModel::GetCurDes() const { return Localized(Key() + "Des"); }

std::string CollectionModel::Picture() const {
    if (!Exists()) return "SeafoodIcon/seafood_box_default_dis";
    return fmt::format("SeafoodIcon/seafood_box_{}_{}{}", int(seafood_), level_, IsKnown() ? "" : "_dis");
}

BigInteger CollectionModel::GetPriceNum() const { return Player().GetCollectionPrice(seafood_, level_); }

int CollectionModel::GetGem() const {
    const FishData* fish = DicStatic::GetFishDataByType(seafood_);
    if (!fish || level_ < 1 || level_ > Levels) return 0;
    const int rewards[] = {fish->FirstProductReward, fish->SecondProductReward, fish->ThirdProductReward, fish->FourthProductReward};
    return rewards[level_ - 1];
}

// ---------------------------------------------------------------- known, and collected
bool CollectionModel::IsUnlock() const { return Player().IsUnlockMachine(seafood_) && Player().GetMachineMaxClickLevel(seafood_) >= level_; }

bool CollectionModel::Exists() const {
    constexpr int LeastPrice = 10000;
    if (level_ < Levels) return true;
    const FishData* fish = DicStatic::GetFishDataByType(seafood_);
    return fish && AppStatic().GameType == GameType::Normal && NumberUtils::ParseBigInteger(fish->FourthPrice) > LeastPrice;
}

bool CollectionModel::IsGetReward() const {
    const CollectionInfo* info = Info();
    return info && level_ >= 1 && size_t(level_) <= info->Collect.size() && info->Collect[size_t(level_ - 1)];
}

bool CollectionModel::Collect() {
    CollectionInfo* info = Info();
    if (!info || level_ < 1 || level_ > Levels || !Exists() || !IsUnlock() || IsGetReward()) return false;
    if (info->Collect.size() < size_t(level_)) info->Collect.resize(size_t(level_));
    info->Collect[size_t(level_ - 1)] = true;
    Player().SetGem(Player().GetGem() + GetGem(), true, "Menu");
    Player().Save();  // at once: the gems and the mark are stored together
    return true;
}

// ---------------------------------------------------------------- the way to it
// The fourth product of the older seafoods is not cooked before the great cities.
static int ChapterOfFeast(SeafoodType seafood) {
    if (seafood <= SeafoodType::SeaBass) return 4;
    return seafood <= SeafoodType::BostonLobster ? 5 : 0;
}

std::string CollectionModel::GetUnlockDesc() const {
    if (level_ <= 1) return FillText(Localized("CollectionPanel_NeedUnlock"), Localized(Key()));
    int chapter = level_ == Levels ? ChapterOfFeast(seafood_) : 0;
    if (chapter > Player().GetCurrentChapterUseIndex()) {
        auto chapters = Player().GetAllChapter();
        return FillText(Localized("CollectionPanel_ComesIn"), Localized(chapters.at(size_t(chapter))->GetDisplayName()));
    }
    int level = Player().GetMachineNextAppearanceLevel(eMachineType(int(seafood_) + 1)).at(size_t(level_ - 2));
    return FillText(Localized("CollectionPanel_UnlockConditions"), level, Localized(std::string(EnumName(seafood_))));
}
