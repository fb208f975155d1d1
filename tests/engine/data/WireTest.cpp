#include <gtest/gtest.h>

#include "data/tables/DataSources.h"
#include "engine/data/Wire.h"
#include "engine/numbers/Random.h"

TEST(Wire, ReadsFieldsInAnyOrderAndPacking) {
    DataSources tables;
    tables.m_MachineData.resize(2);  // the second row consists of zeros, but still counts as a row
    auto& machine = tables.m_MachineData[0];
    machine.Id = 300;
    machine.UnlockMachineCondition = -1;
    machine.Income = "123456789012345678901234567890";
    machine.IncomeCostValue = 1.15f;
    machine.IncomeJumpLv = {25, 50, 100};
    machine.IncomeJumpValue = {2, 0, 8};
    tables.m_RoomData.emplace_back().UnlockCost = {"", "5"};
    DataSources read;
    ASSERT_TRUE(Wire::Read(read, Wire::Write(tables)));
    ASSERT_EQ(read.m_MachineData.size(), 2u);
    EXPECT_EQ(read.m_MachineData[0].UnlockMachineCondition, -1);
    EXPECT_EQ(read.m_MachineData[0].Income, machine.Income);
    EXPECT_EQ(read.m_MachineData[0].IncomeJumpValue, machine.IncomeJumpValue);
    EXPECT_EQ(read.m_RoomData[0].UnlockCost, (std::vector<std::string>{"", "5"}));

    // A record as another program may write it: fields in reverse order, the list unpacked, and between its numbers the unknown field 15 in
    // each wire form. The values are Id 7, Params 1.0 and 2.0, Type -1.
    using namespace std::string_view_literals;
    SkillData skill;
    ASSERT_TRUE(Wire::Read(skill, "\x45\x00\x00\x80\x3f\x7a\x02hi\x79\x01\x01\x01\x01\x01\x01\x01\x01\x7d\x01\x01\x01\x01\x78\x81\x01\x45\x00\x00\x00\x40\x20\xff\xff\xff\xff\xff\xff\xff\xff\xff\x01\x08\x07"sv));
    EXPECT_EQ(skill.Id, 7);
    EXPECT_EQ(skill.Type, -1);
    EXPECT_EQ(skill.Params, (std::vector<float>{1, 2}));
}

TEST(Wire, DamagedBytesDoNoHarm) {
    DataSources tables;
    for (int i = 0; i < 5; ++i) {
        auto& row = tables.m_WharfData.emplace_back();
        row.Id = i;
        row.FishAmount = {3, 4, 5};
        row.AmountPriceAll = {"100", "200"};
    }
    std::string good = Wire::Write(tables);
    DataSources cut;
    EXPECT_FALSE(Wire::Read(cut, std::string_view(good).substr(0, good.size() - 1)));
    Random random(3);
    for (int round = 0; round < 5000; ++round) {
        std::string bytes = good;
        for (int i = random.Range(1, 6); i > 0; --i) bytes[size_t(random.Range(0, int(bytes.size())))] = char(random.Range(0, 256));
        DataSources read;
        Wire::Read(read, bytes);
    }
}
