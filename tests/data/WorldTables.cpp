/*
 * Builds a small, regular set of game tables in memory and turns a fresh player record into a
 * heavily used one. WorldTables makes the chapters and, inside that loop, their rooms, wharves and
 * machines, whose ids are their positions in the tables, counted from 1; a shared helper then
 * fills the other tables. PlaySixWeeks reads no tables and only raises what the player already
 * has, so the record needs its chapters, rooms and managers before the call.
 */
#include "WorldTables.h"

#include "data/records/ManagerInfo.h"
#include "data/records/PlayerInfo.h"

std::shared_ptr<DataSources> WorldTables() {
    auto tables = std::make_shared<DataSources>();
    int rooms[] = {1, 1, 2, 3, 3, 3, 3};  // rooms in each chapter; chapters -1 to 2 share machines and wharves
    for (int chapter = -1; chapter <= 5; ++chapter) {
        ChapterData& row = tables->m_ChapterData.emplace_back();
        row.Id = row.Order = chapter;
        row.InitCoin = std::to_string(1000 * (chapter + 2));
        row.ChapterType = 1;
        row.K = 1;
        for (int room = 1; room <= rooms[chapter + 1]; ++room) {
            RoomData& place = tables->m_RoomData.emplace_back();
            // The size is read after the row is added, so ids run from 1 to 16 over all chapters,
            // while RoomId starts again at 1 in each chapter.
            place.Id = int(tables->m_RoomData.size());
            place.RoomId = room;
            place.ChapterId = chapter;
        }
        // Chapters below 2 add no lines of their own; the four from 2 on add nine each, which
        // gives 36 wharves and 108 machines.
        for (int line = 1; line <= 9 && chapter >= 2; ++line) {
            // Three lines per room: 1 to 3 give room 1, 4 to 6 room 2, and 7 to 9 room 3.
            int room = (line + 2) / 3;
            std::vector<int> chapters{chapter};
            // Chapter 2's rows also serve the earlier chapters that have the room: chapters -1 and
            // 0 have only room 1, chapter 1 has rooms 1 and 2.
            if (chapter == 2) chapters = room == 1 ? std::vector<int>{-1, 0, 1, 2} : room == 2 ? std::vector<int>{1, 2} : std::vector<int>{2};
            WharfData& wharf = tables->m_WharfData.emplace_back();
            wharf.Id = int(tables->m_WharfData.size());
            wharf.Type = line;
            wharf.Roomid = room;
            wharf.Price = line == 1 ? "0" : "500";
            wharf.ChapterId = chapters;
            for (int number = 1; number <= 3; ++number) {
                MachineData& machine = tables->m_MachineData.emplace_back();
                machine.Id = int(tables->m_MachineData.size());
                machine.Type = line;
                machine.Number = number;
                machine.RoomId = room;
                machine.ChapterId = chapters;
            }
        }
    }
    auto rows = [](auto& table, int count, auto fill) {
        for (int i = 1; i <= count; ++i) fill(table.emplace_back(), i);
    };
    auto id = [](auto& row, int i) { row.Id = i; };
    auto level = [](auto& row, int i) { row.PassLv = i; };
    // Manager ids start at 0, so the 103 rows have ids 0 to 102.
    rows(tables->m_ManagerData, 103, [](ManagerData& row, int i) { row.Id = row.ManagerId = i - 1; });
    rows(tables->m_FishData, 9, id);
    rows(tables->m_ChristmasMachineData, 9, [](ChristmasMachineData& row, int i) { row.Id = i; row.Type = (i + 2) / 3; row.Number = (i - 1) % 3 + 1; });
    rows(tables->m_ChristmasWharfData, 3, id);
    rows(tables->m_ChristmasFishData, 3, id);
    rows(tables->m_ChristmasMissionData, 60, id);
    rows(tables->m_ChristmasBingoData, 7, [](ChristmasBingoData& row, int i) {
        row.Id = i;
        row.CommonRewards.resize(25);
        row.HorizontalRewards.resize(5);
        row.VerticalRewards.resize(5);
        row.XcrossRewards.resize(2);
    });
    rows(tables->m_LegoMachineData, 7, id);
    rows(tables->m_LegoMissionData, 45, id);
    rows(tables->m_LegoPassData, 20, level);
    rows(tables->m_GalleryData, 8, id);
    rows(tables->m_GalleryMissionData, 45, id);
    rows(tables->m_GalleryPass, 20, level);
    rows(tables->m_ActivityEventData, 21, [](ActivityEventData& row, int i) { row.EventId = i; });
    rows(tables->m_ActivityMissionData, 30, [](ActivityMissionData& row, int i) { row.ActivityMissionId = i; });
    rows(tables->m_TownBuildingData, 9, id);
    rows(tables->m_TownPass, 10, [](TownPass& row, int i) { row.PassLv = i; row.TownId = 1; });
    rows(tables->m_TownData, 1, [](TownData& row, int) { row.TownId = 1; row.TownBuildingId = {1, 2, 3, 4, 5, 6, 7, 8}; });
    return tables;
}

// Missions are appended, while belts and orders are replaced, so a second call would add the
// missions again.
void PlaySixWeeks(PlayerInfo& player) {
    std::string date = "2026-02-12 18:44:07";
    player.gem = 48211;
    for (ChapterInfo& chapter : player.chapters) {
        chapter.isUnlocked = true;
        // These 24 digits are more than a 64-bit integer can hold, so they also try out the
        // handling of very large amounts.
        chapter.money = "184467440737095516159999";
        chapter.StarLv = 5;
        for (int i = 0; i < 120; ++i) {
            chapter.missions.push_back({1000 + i, 250, true});
            chapter.missionTrackInfos.push_back({1000 + i, date});
        }
        for (RoomInfo& room : chapter.rooms) {
            for (MachineInfo& machine : room.Machines) {
                machine.lv = 478;
                machine.speedLv = 50;
                machine.isUnlocked = true;
            }
            for (WharfInfo& wharf : room.WharfInfos) {
                wharf.IsUnlock = true;
                wharf.ShipSpeedLv = wharf.ShipAmountLv = 25;
                wharf.MainEmptyCases.assign(24, {3, false, SeafoodType::Octopus, ProcessType::TripleProcessed});
            }
            room.EndEmptyCases.assign(30, {3, true, SeafoodType::Eel, ProcessType::DoubleProcessed});
        }
        OrderInfo order;
        order.InitDefault();
        order.seafoodTypes = {SeafoodType::Tuna};
        order.seafoodNeed = order.seafoodGet = {40};
        order.rewardMoney = "12.5";
        // One filled order, 40 of 40, is copied four times. The warehouse must exist already, as
        // the pointer isn't checked.
        chapter.wareHouseInfo->OrderInfos.assign(4, order);
    }
    for (ManagerInfo& manager : player.managers) {
        manager.lv = 10;
        manager.usedCardNum = 1200;
        manager.unusedCardNum = 77;
    }
    player.mergeGemsInfo.gemTypes.assign(25, GemType::Sapphire);
}
