#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/data/Fields.h"
#include "spare/OrrinUtils.h"
#include "spare/ShortScaleExample.h"
#include "spare/ShortScaleString.h"

using namespace ShortScaleString;

TEST(ShortScaleString, FormatsNumbersWithWordsOrLetters) {
    EXPECT_EQ(parseDouble(1500, 1, 1000, true), "1.5 K");
    EXPECT_EQ(parseDouble(1500, 1, 1000000, true), "1,500");
    EXPECT_EQ(parseDouble(-1230000, 1, 1000, false), "-1.3 million") << "rounded down";
    EXPECT_EQ(parseDouble(2.7e303, 0, 1000, false), "2 centillion") << "there is no larger word";
    EXPECT_EQ(parseDouble(1e36, 0, 1000, true), "1,000 D");
    EXPECT_EQ(parseDouble(0, 2, 1000, true), "0");
    EXPECT_EQ(parseFloat(2500000, 2, 1000, true), "2.5 M");
    EXPECT_EQ(parseInt(1500, 1, 1000, true), "1 K");
    EXPECT_EQ(parseLong(-7000000000, 1, 1000, false), "-7 billion");
    EXPECT_EQ(parseInt(INT32_MIN, 1, INT32_MAX, true), "-2 B");
}

TEST(ShortScaleExample, ShowsTheTypedNumber) {
    Context fresh;
    GameObject* object = GameObject::Create("Example");
    object->Add<InputField>()->SetText("1500");
    auto* text = object->Add<Text>();
    auto* example = object->Add<ShortScaleExample>();
    const FieldTable& fields = *ShortScaleExample::StaticType().fields;
    for (const char* name : {"inputTarget", "outputTarget"}) ASSERT_TRUE(fields.Find(name)->type->bind(fields.Find(name)->In(example), object));
    Engine::Run(0.1);
    EXPECT_EQ(text->GetText(), "1.5 K");
    object->Get<InputField>()->SetText("x");
    Engine::Run(0.1);
    EXPECT_EQ(text->GetText(), "1.5 K");

    Ref<GameObject> reference = object;
    EXPECT_TRUE(OrrinUtils::NotNull(object));
    object->Destroy();
    EXPECT_TRUE(OrrinUtils::IsNull(object));
    EXPECT_TRUE(OrrinUtils::IsNull(reference));
}
