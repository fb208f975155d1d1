#include "FactoryTest.h"
#include "world/production/SplineInitCom.h"

class RootTest : public FactoryTest {};

TEST_F(RootTest, CameraPositionsSkipMissingIdsAndWrapAround) {
    Start();
    SplineInitCom::AddMarketRoomVector(2, {2, 0, 0});
    SplineInitCom::AddMarketRoomVector(5, {5, 0, 0});
    SplineInitCom::AddMarketRoomVector(7, {7, 0, 0});
    SplineInitCom::AddMarketRoomVector(5, {99, 0, 0});  // the first position for an id stays
    struct {
        int id;
        bool isAdd;
        int found;
    } cases[] = {{6, true, 7}, {8, true, 2}, {1, false, 7}, {6, false, 5}, {9, false, 7}, {0, true, 2}, {5, true, 5}};
    for (auto c : cases) {
        int id = c.id;
        EXPECT_EQ(SplineInitCom::GetMarketRoomPos(id, c.isAdd).x, float(c.found)) << c.id;
        EXPECT_EQ(id, c.found);
    }
    int none = 3;
    EXPECT_EQ(SplineInitCom::GetMarketSellPos(none, true), Vector3(5, 0, 5));
    EXPECT_EQ(none, 3);
}
