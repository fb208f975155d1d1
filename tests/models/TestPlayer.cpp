/*
 * Builds the tables a test player needs and starts a game on them in memory. A test takes the
 * small set from Tables or the game's own from ShippedTables, may add rows or give managers
 * another skill with Teach, and hands the result to Start. Start installs the tables and the save
 * manager before it initialises the player's data, so rows are to be changed before that call.
 * Rows refer to one another by plain numbers and strings, so the ids must agree across the loops.
 */
#include "TestPlayer.h"

#include "engine/assets/Assets.h"
#include "engine/data/Wire.h"

std::shared_ptr<DataSources> PlayerTest::Tables() {
    auto tables = std::make_shared<DataSources>();
    // Four chapters, -1 to 2, with one room each. The rooms' own ids are 1 to 4, as chapter -1
    // gives -1 + 2 = 1.
    for (int id = -1; id < 3; ++id) {
        ChapterData& chapter = tables->m_ChapterData.emplace_back();
        chapter.Id = chapter.Order = id;
        chapter.ChapterType = 1;
        chapter.K = 1.5f;
        chapter.InitCoin = "1000";
        chapter.UnlockCost = "1:5000,3:5";
        chapter.UnlockReward = "1:1000;3:20";
        chapter.NeedStarExperience = "10,20,30,40,50";
        chapter.StarRewards = "3_20&5_1,3_20,3_20,3_20,3_20";
        chapter.MarketUnlockPrice = "500";
        RoomData& room = tables->m_RoomData.emplace_back();
        room.Id = id + 2;
        room.RoomId = 1;
        room.ChapterId = id;
        room.UnlockCost = {"50", "6"};
    }
    for (int id = 1; id <= 6; ++id) {
        MachineData& machine = tables->m_MachineData.emplace_back();
        machine.Id = id;
        // Two types of three machines: id 5 gives type (5 + 2) / 3 = 2 and number 4 % 3 + 1 = 2.
        machine.Type = (id + 2) / 3;
        machine.Number = (id - 1) % 3 + 1;
        machine.RoomId = 1;
        machine.ChapterId = {-1, 0, 1, 2};
        // The first machine of a type gets -1; the others name the id before theirs, so 5 needs 4.
        machine.UnlockMachineCondition = machine.Number == 1 ? -1 : id - 1;
        machine.UnlockCost = "100";
        machine.Income = "10";
        machine.IncomeValue = "5";
        machine.IncomeCost = "100";
        machine.IncomeCostValue = 1.15f;
        machine.IncomeJumpLv = {25, 50, 100};
        machine.IncomeJumpValue = {2, 4, 8};
        machine.IncomeJumpExtra = 3;
        machine.NeedManagerLv = {1, 2, 3};
        machine.ChangeLv = {100, 200, 300};
        machine.NeedTime = 6;
        machine.NeedTimeValue = 0.1f;
        machine.NeedTimeCost = "50";
        machine.NeedTimeCostValue = 1.2f;
        machine.Output = {1, 2, 3};
        machine.OutputLevel = {1, 10, 25};
        machine.EvolveDiamond = {20, 50};
        machine.MaxProductLv = 3;
        machine.OrderValue = float(id);
    }
    for (int id = 1; id <= 3; ++id) {
        WharfData& wharf = tables->m_WharfData.emplace_back();
        wharf.Id = wharf.Type = id;
        wharf.Roomid = 1;
        wharf.ChapterId = {-1, 0, 1, 2};
        wharf.Price = id == 1 ? "0" : "200";
        wharf.BoatSpeed = {1, 2};
        wharf.SpeedPrice = "100";
        wharf.SpeedPriceValue = 1.1f;
        wharf.ChangeLv = {5, 10, 20};
        wharf.FishSpeed = {3, 2, 1};
        wharf.FishAmount = {3, 5, 9};
        wharf.AmountPriceAll = {"10", "20", "30"};
    }
    // Each type has some managers. The PositionId of a machine's manager is computed from the machine's type and number.
    auto manager = [&](int id, eManagerType type, int post, const char* skill) {
        ManagerData& row = tables->m_ManagerData.emplace_back();
        row.Id = row.ManagerId = id;
        row.Name = "Ada";
        row.ManagerType = int(type);
        row.PositionId = post;
        row.Skill = {skill};
        row.AdvancedProperties = {"-1"};
        row.UpgradeRes = {2, 5, 9};
        row.UpgradeCard = {1, 2, 4};
    };
    // Machine 5 has type 2 and number 2, so its manager's post is 9901 + 200 + 1 = 10102.
    for (int id = 1; id <= 6; ++id) manager(id, eManagerType::Machiem, 9901 + 100 * ((id + 2) / 3) + (id - 1) % 3, "1_1");
    for (int type = 1; type <= int(eManagerType::NetFishLines); ++type)
        for (int post = 1; post <= 3; ++post) manager(100 * type + post, eManagerType(type), post, "2_1");
    SkillData& income = tables->m_SkillData.emplace_back();
    income.Id = 1;
    income.Type = int(SkillType::Outputplus);
    income.BaseParam = 1;
    income.Params = {1, 1.1f, 1.2f};
    tables->m_SkillData.emplace_back().Id = 2;
    for (int id = 1; id <= 9; ++id) {
        FishData& fish = tables->m_FishData.emplace_back();
        fish.Id = id;
        fish.ProductOrderValue = {1.5f, 2, 3, 4};
    }
    MarketData& profit = tables->m_MarketData.emplace_back();
    profit.Id = profit.CounterId = 1;
    profit.InitialCost = "1000";
    profit.UpgradeCostValue = 1.12f;
    return tables;
}

void PlayerTest::Teach(DataSources& tables, eManagerType type, SkillType skill, float unhired, std::vector<float> hired) {
    SkillData& row = tables.m_SkillData.emplace_back();
    // The new row is already counted: after the two skills of Tables the first id is 3, and the
    // managers get "3_1".
    row.Id = int(tables.m_SkillData.size());
    row.Type = int(skill);
    row.BaseParam = unhired;
    row.Params = std::move(hired);
    // Moves the values to the index of their level: {130} becomes {0, 130}.
    row.Params.insert(row.Params.begin(), 0);
    for (ManagerData& manager : tables.m_ManagerData)
        if (manager.ManagerType == int(type)) manager.Skill.push_back(fmt::format("{}_1", row.Id));
}

std::shared_ptr<DataSources> PlayerTest::ShippedTables() {
    Assets::SetFolders("build/content", "");
    auto bytes = Assets::Read("Protos", "DataSources.bytes");
    auto tables = std::make_shared<DataSources>();
    if (!bytes || !Wire::Read(*tables, *bytes)) throw std::runtime_error("build the content first: ./test");
    return tables;
}

void PlayerTest::Start(std::shared_ptr<DataSources> tables) {
    DicStatic::Init(std::move(tables));
    // A plain pointer to a member of the fixture, whose destructor clears it again.
    Mgr::Managers().saveMgr = &saves;
    saves.Init();
    DataStatic::Init();
    Engine::Step(0.1);  // ends the two bonuses of 0 seconds that new players have
}
