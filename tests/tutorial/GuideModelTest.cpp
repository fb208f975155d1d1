#include "tutorial/GuideModel.h"

#include "../models/TestPlayer.h"
#include "engine/ui/Widget.h"

struct GuideModelTest : PlayerTest {};

TEST_F(GuideModelTest, ReadsTheTable) {
    auto tables = Tables();
    for (int save : {0, 1, 2, 3}) tables->m_GuideData.push_back({.GuideId = save, .Desc = "-1", .SavePoint = save});
    Start(tables);
    struct { bool next, saves, completes; } const cases[] = {{false, false, false}, {true, false, false}, {false, true, false}, {false, true, true}};
    for (int id = 0; id < 4; ++id) {
        GuideModel step(id, nullptr, false);
        EXPECT_EQ(step.IsAutoNext(), cases[id].next) << id;
        EXPECT_EQ(step.IsSavePoint(), cases[id].saves) << id;
        EXPECT_EQ(step.IsCompeleter(), cases[id].completes) << id;
        EXPECT_TRUE(step.IsAnyClick());
        GameObject* widget = GameObject::Create("Widget");
        widget->MakeRect()->SetSize({30, 40});
        step.SetTarget(widget);
        EXPECT_EQ(step.FocusingSize(), Vector3(30, 40, 0));
        step.SetTarget(GameObject::Create("Thing"));
        EXPECT_EQ(step.FocusingSize(), Vector3(200, 200, 0));
    }
    EXPECT_THROW(GuideModel(9, nullptr, false), std::out_of_range);
}
