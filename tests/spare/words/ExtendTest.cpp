#include "spare/words/Extend.h"

#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/physics/Collider.h"
#include "engine/physics/RigidBody.h"
#include "engine/render/DebugLines.h"
#include "engine/ui/Widget.h"
#include "spare/ComponentExtensions.h"

using namespace Extend;

namespace {
struct ExtendTest : testing::Test {
    Context fresh;
    GameObject* root = GameObject::Create("Root");
};
MultiArray<int, 2> Numbered(int rows, int columns, int first) {
    MultiArray<int, 2> table({rows, columns});
    for (int i = 0; i < rows * columns; ++i) table[{i / columns, i % columns}] = first + i;
    return table;
}
template <class F>
std::string ErrorOf(F&& call) {
    try {
        call();
    } catch (const std::exception& e) {
        return e.what();
    }
    return {};
}
}  // namespace

TEST_F(ExtendTest, SetsOneAxisOfAVector) {
    root->SetPosition({10, 10, 10});
    GameObject* child = GameObject::Create("Child", root);
    child->SetLocalPosition({1, 2, 3});
    child->SetLocalScale({2, 3, 4});
    SetY(child, 5, VectorType::LocalScale);
    EXPECT_EQ(child->LocalScale(), Vector3(2, 5, 4));
    SetX(child, 0, VectorType::Pos);
    EXPECT_EQ(child->LocalPosition(), Vector3(-10, 2, 3));
    SetZ(Ref<GameObject>(child), 90, VectorType::LocalAngle);
    EXPECT_NEAR(child->LocalAngles().z, 90, 1e-3f);
}

TEST_F(ExtendTest, StopsABody) {
    auto* body = root->Add<RigidBody>();
    body->velocity = {0, 2, 0};
    body->angularVelocity = {0, 90, 0};
    Engine::Run(1);
    EXPECT_NEAR(root->Position().y, 2, 0.05f);
    EXPECT_NEAR(root->Angles().y, 90, 2);
    ResetDynamics(*body);
    Vector3 place = root->Position();
    Engine::Run(1);
    EXPECT_EQ(root->Position(), place);
}

TEST_F(ExtendTest, DrawsTheEdgesOfABoxForOneFrame) {
    Draw({{1, 1, 1}, {2, 4, 6}}, {1, 0, 0, 1});
    float sum = 0;
    for (const DebugLines::Line& line : DebugLines::OfThisFrame()) sum += glm::distance(line.from, line.to);
    EXPECT_EQ(DebugLines::OfThisFrame().size(), 12u);
    EXPECT_FLOAT_EQ(sum, 4 * (2 + 4 + 6));
    Engine::Step(0.01);
    EXPECT_TRUE(DebugLines::OfThisFrame().empty());
}

TEST_F(ExtendTest, FindsByNameDepthFirst) {
    GameObject* a = GameObject::Create("A", root);
    GameObject* deep = GameObject::Create("X", a);
    GameObject* shallow = GameObject::Create("X", root);
    EXPECT_EQ(FindRecursive(root, "X"), deep);
    EXPECT_EQ(FindRecursive(root, "Root"), root);
    EXPECT_EQ(FindRecursive(root, "x"), nullptr);
    EXPECT_EQ(GetChilds(root, "X"), (std::vector{deep, shallow}));
    EXPECT_TRUE(GetChilds(deep, "X").empty());
    EXPECT_THROW(GetChilds(static_cast<GameObject*>(nullptr)), DeadReference);

    EXPECT_EQ(ComponentExtensions::rectTransform(a->Add<BoxCollider>()), nullptr);
    UiRect* rect = shallow->MakeRect();
    EXPECT_EQ(ComponentExtensions::rectTransform(shallow->Add<Image>()), rect);
    EXPECT_EQ(GetSonNames(Collider::StaticType()), (std::vector<std::string>{"BoxCollider"}));
    EXPECT_TRUE(GetSonNames(BoxCollider::StaticType()).empty());
}

namespace {
class Winch : public INonPublic {
public:
    std::string log;
    void Stop() { log += "stop "; }

private:
    Operations NonPublic() override { return {{"Wind", Named(this, &Winch::Wind)}, {"Release", Named(this, &Winch::Release)}}; }
    bool Wind(int rounds, const std::string& rope) {
        log += fmt::format("{}x{} ", rounds, rope);
        return true;
    }
    void Release() { log += "release "; }
};
}  // namespace

TEST(Extend, CallsPrivateOperationsByName) {
    Winch winch;
    Invoke(winch, "Wind", {3, std::string("hemp")});
    Invoke(winch, "Release", {});
    EXPECT_EQ(winch.log, "3xhemp release ");
    EXPECT_EQ(ErrorOf([&] { Invoke(winch, "Stop", {}); }), "there is no operation 'Stop'");
    EXPECT_EQ(ErrorOf([&] { Invoke(winch, "Wind", {3}); }), "1 arguments instead of 2");
    EXPECT_THROW(Invoke(winch, "Wind", {std::string("hemp"), 3}), std::bad_any_cast);
    EXPECT_EQ(winch.log, "3xhemp release ");
}

TEST(Extend, ChangesLettersAndSpaces) {
    EXPECT_EQ(AddSpace("helloWorld", false), "hello World");
    EXPECT_EQ(AddSpace("helloWorld", true), "Hello World");
    EXPECT_EQ(AddSpace("ABC", true), "A B C");
    EXPECT_EQ(AddSpace("", false), "");
    EXPECT_EQ(InitialToUpper("öl"), "Öl");
}

TEST(Extend, ChangesAndConvertsLists) {
    std::vector<int> list = {1, 2, 3, 2};
    EXPECT_EQ(Take(list, 1, 2), (std::vector{2, 3}));
    EXPECT_EQ(ErrorOf([&] { Take(list, 3, 2); }), "[IList]超出索引范围");
    MoveToEnd(list, 2);
    EXPECT_EQ(list, (std::vector{1, 3, 2, 2}));
    MoveToEnd(list, list[0]);
    EXPECT_EQ(list, (std::vector{3, 2, 2, 1}));
    EXPECT_EQ(WithOut(list, 2), (std::vector{3, 1}));
    EXPECT_EQ(Convert<int>({5, std::string("x"), 7}), (std::vector{5, 0, 7}));
    EXPECT_EQ(GetValue(std::map<std::string, int>{{"a", 4}}, "b"), 0);
    EXPECT_THROW(End(std::vector<int>()), std::out_of_range);
}

TEST(Extend, JoinsAndCutsTables) {
    auto joined = Concat0(Numbered(2, 3, 0), Numbered(1, 3, 6));
    EXPECT_EQ(joined, Numbered(3, 3, 0));
    EXPECT_EQ(ErrorOf([] { Concat0(Numbered(2, 3, 0), Numbered(2, 2, 0)); }), "两个数组第二维不一致");
    EXPECT_EQ(GetPart(Concat1(Numbered(2, 2, 0), Numbered(2, 3, 10)), 0, 2, 2, 3), Numbered(2, 3, 10));

    auto part = GetPart(joined, 1, 1, 2, 2);
    EXPECT_EQ((part[{0, 0}]), 4);
    EXPECT_EQ((part[{1, 1}]), 8);
    EXPECT_EQ(ErrorOf([&] { GetPart(joined, 1, 1, 3, 1); }), "索引超出范围");

    MultiArray<int, 3> ones({1, 2, 3}, 1), twos({1, 2, 2}, 2);
    auto deep = Concat2(ones, twos);
    EXPECT_EQ(deep.Lengths(), (std::array{1, 2, 5}));
    EXPECT_EQ(GetPart(deep, 0, 0, 3, 1, 2, 2), twos);
    EXPECT_EQ(ErrorOf([&] { Concat1(ones, twos); }), "两个数组一三维的长度要相等");
}
