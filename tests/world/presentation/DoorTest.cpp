#include "../../models/TestPlayer.h"
#include "engine/assets/Template.h"
#include "engine/physics/Collider.h"

struct DoorTest : PlayerTest {};

// The door closes when the last guest has gone.
TEST_F(DoorTest, StaysOpenWhileSomebodyIsInside) {
    GameObject* door = Templates::Parse(
        "<Object has='BoxCollider, TransMoveDoorCom' trigger='true' size='2 2 2' LeftDoor='L' RightDoor='R'><Object name='L' at='0 0 -1'/><Object name='R' at='0 0 1'/></Object>",
        "Door.xml")->Build();
    GameObject* guests[2];
    for (GameObject*& guest : guests) guest = Templates::Parse("<Object has='BoxCollider' at='0 0 0' size='0.5 1 0.5'/>", "Guest.xml")->Build();
    auto opening = [&] {
        Engine::Run(0.7);
        return door->Find("R")->LocalPosition().z - door->Find("L")->LocalPosition().z - 2;
    };
    EXPECT_NEAR(opening(), 4, 0.01f);
    guests[0]->SetPosition({9, 0, 0});
    EXPECT_NEAR(opening(), 4, 0.01f);
    guests[1]->Destroy();
    EXPECT_NEAR(opening(), 0, 0.01f);
}
