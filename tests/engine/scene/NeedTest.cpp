#include "engine/scene/Need.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/assets/Template.h"
#include "engine/ui/Widget.h"

TEST(NeedTest, ReportsTheMissingPart) {
    Context context;
    GameObject* row = Templates::Parse("<Object name='Row'><Image name='Root'><Text name='NameTxt'/></Image></Object>", "Row.xml")->Build();
    EXPECT_EQ(Need<Text>(row, "Root/NameTxt"), row->Find("Root/NameTxt")->Get<Text>());
    EXPECT_EQ(Need<GameObject>(row, "Root"), row->Find("Root"));
    auto fault = [&](auto&& use) {
        try {
            use();
        } catch (const MissingPart& e) {
            return std::string(e.what());
        }
        return std::string("none");
    };
    EXPECT_EQ(fault([&] { Need<Button>(row, "Root/BuyBtn"); }), "Row has no Button at 'Root/BuyBtn'");
    EXPECT_EQ(fault([&] { Need<Button>(row, "Root"); }), "Row has no Button at 'Root'");
    EXPECT_EQ(fault([&] { Need<Button>(nullptr); }), "nothing has no Button at '.'");
}
