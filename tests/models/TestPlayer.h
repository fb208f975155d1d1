#pragma once
// A player in memory with a few rows of tables, in the first chapter. The tests' expected sums depend on these rows.
#include <gtest/gtest.h>

#include "data/records/SaveManager.h"
#include "data/tables/DicStatic.h"
#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/Log.h"
#include "framework/Mgr.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"
#include "models/PlayerRecordModel.h"
#include "models/interfaces/Service.h"

class PlayerTest : public testing::Test {
protected:
    PlayerTest() { Log::SetQuiet(true); }
    ~PlayerTest() override {
        Mgr::Managers() = {};
        Log::SetQuiet(false);
    }

    static std::shared_ptr<DataSources> Tables();
    // Gives all managers of a type a skill, with its value while they aren't hired and its values from level 1 on.
    static void Teach(DataSources& tables, eManagerType type, SkillType skill, float unhired, std::vector<float> hired);

    // The game's own tables. Build the content first.
    static std::shared_ptr<DataSources> ShippedTables();

    void Start(std::shared_ptr<DataSources> tables = Tables());
    PlayerModel& player() { return *DataStatic::player(); }
    MachineModel& machine(int id = 1) { return *player().GetMachineById(id); }

    Context context;
    GameSaveManager saves{nullptr, {}};
};
