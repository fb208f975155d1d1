#include "data/records/PlayerInfo.h"

#include "core/NumberUtils.h"
#include "core/TimeUtils.h"
#include "data/records/EventInfo.h"
#include "data/tables/DicStatic.h"
#include "engine/Log.h"

PlayerInfo::PlayerInfo() = default;
PlayerInfo::PlayerInfo(const PlayerInfo&) = default;
PlayerInfo::PlayerInfo(PlayerInfo&&) noexcept = default;
PlayerInfo& PlayerInfo::operator=(const PlayerInfo&) = default;
PlayerInfo& PlayerInfo::operator=(PlayerInfo&&) noexcept = default;
PlayerInfo::~PlayerInfo() = default;
template <>
const FieldTable& Fields::Of<PlayerInfo>() {
    static const FieldTable table = Build<PlayerInfo>("", [](PlayerInfo& record, auto&& visit) { record.EachField(visit); });
    return table;
}

BuffInfo BuffInfo::GetNew(::BuffType t, int time) {
    return {0, int(TimeUtils::GetGameTime() + float(time)), int(t), int(TimeUtils::GetNowSec() + time), time > 0};
}
float BuffInfo::SecondsLeft() const { return float(EndTime) - TimeUtils::GetGameTime(); }
// PlayTime is an int, but Unix time exceeds its range from 2038. Converted to int, the difference is still right.
void BuffInfo::OnLoad() {
    constexpr int Longest = 2 * 86400;
    int left = isWatch ? std::clamp(int(PlayTime - TimeUtils::GetNowSec()), 0, Longest) : 0;
    isWatch = left > 0;
    EndTime = isWatch ? int(TimeUtils::GetGameTime()) + left : 0;
}
void BuffInfo::OnSave() {
    if (isWatch) PlayTime = int(TimeUtils::GetNowSec() + int(std::max(SecondsLeft(), 0.0f)));
}
bool BuffInfo::IsOutOfTime() {
    bool isOver = SecondsLeft() < 0;
    if (isOver) isWatch = false;
    return isOver;
}

void CollectionInfo::InitDefault() {
    reachIndex = 0;
    seafoodType = SeafoodType::Salmon;
    Collect.assign(3, false);
}

void PlayerInfo::InitDefault() {
    gem = 20;
    star = ConstructionPoints = keyWord = marketCashLv = 0;
    createDataStr.clear();
    CPoints = TownMoney = "0";

    chapters.clear();
    for (const ChapterData& row : DicStatic::m_chapters()) {
        bool isFirst = chapters.empty();
        ChapterInfo& chapter = chapters.emplace_back();
        // Give the first chapter (id -1) the rooms of chapter 0. ChapterModel then removes the machines and wharves that the first chapter
        // doesn't have.
        chapter.InitOtherDefault(isFirst ? 0 : row.Id);
        chapter.id = row.Id;
        chapter.money = row.InitCoin;
        chapter.isUnlocked = isFirst;
    }
    managers.clear();
    for (const ManagerData& row : DicStatic::m_managers()) managers.push_back(ManagerInfo::GetNewManagerInfo(row.ManagerId, 0));
    buffs = {BuffInfo::GetNew(BuffType::Accel, 0), BuffInfo::GetNew(BuffType::Double, 0)};
    currentMissions.clear();
    collectionInfos.clear();
    for (const FishData& row : DicStatic::fishDatas()) {
        CollectionInfo& page = collectionInfos.emplace_back();
        page.InitDefault();
        page.seafoodType = SeafoodType(row.Id - 1);
    }
    dailyMissionsLv.assign(3, 0);

    mergeGemsInfo.InitDefault();
    diamondCollectionInfo.InitDefault();
    IsFirstShipDialogBubble = true;
    IsMissionExpand = false;
    (*sailingAdventureInfo = {}).InitDefault();
    (*aquariumInfo = {}).InitDefault();
    (*christmasInfo = {}).InitDefault();
    (*legoLandInfo = {}).InitDefault();
    (*netFishInfo = {}).InitDefault();
    townInfos.clear();
    for (const TownData& row : DicStatic::m_townData()) {
        TownInfo& town = townInfos.emplace_back();
        town.id = row.TownId;
        town.InitDefault();
    }
}

int PlayerInfo::CountMisplaced(int firstId) const {
    int count = 0;
    for (size_t i = 0; i < chapters.size(); ++i) count += chapters[i].id != firstId + int(i);
    return count;
}
// A single wrong id does no harm, because PlayerModel numbers the chapters by their position. In saved games from before the first chapter
// was added, the ids begin with 0.
std::string PlayerInfo::WhatIsWrong() const { return std::min(CountMisplaced(-1), CountMisplaced(0)) > 1 ? "its chapters are out of order" : ""; }

BigInteger PlayerInfo::GetConstructionPoints() {
    if (CPoints.find_first_not_of(" \t\r\n") == std::string::npos) CPoints = "0";
    return NumberUtils::ParseBigInteger(CPoints);
}
void PlayerInfo::SetConstructionPoints(const BigInteger& value) { CPoints = NumberUtils::ToInvariantString(value); }

void PlayerInfo::UpdateManager() {
    for (const ManagerData& row : DicStatic::m_managers())
        if (std::none_of(managers.begin(), managers.end(), [&](const ManagerInfo& manager) { return manager.id == row.ManagerId; }))
            managers.push_back(ManagerInfo::GetNewManagerInfo(row.ManagerId, 0));
}

void PlayerInfo::UpdateFish() {
    Log::Error("UpdateFish");
    for (const FishData& row : DicStatic::fishDatas()) {
        if (std::none_of(collectionInfos.begin(), collectionInfos.end(), [&](const CollectionInfo& page) { return int(page.seafoodType) + 1 == row.Id; })) {
            CollectionInfo& page = collectionInfos.emplace_back();
            page.InitDefault();
            page.seafoodType = SeafoodType(row.Id - 1);
        }
        Log::Error("Add New Fish ------------- {}", EnumName(SeafoodType(row.Id - 1)));
    }
}
