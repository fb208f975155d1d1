#include "ui/pieces/Workplace.h"

#include <set>

#include "../../models/TestPlayer.h"
#include "engine/assets/Assets.h"

struct WorkplaceTest : PlayerTest {};

// A missing picture would leave a gap in the manager's panel. Players couldn't distinguish ships with the same picture.
TEST_F(WorkplaceTest, PicturesExistAndDifferBetweenShips) {
    Start(ShippedTables());
    for (int harbour = 0; harbour < 7; ++harbour, player().ChangeChapter()) {
        std::set<std::string> ships;
        int captains = 0;
        for (ManagerModel* manager : player().GetAllManager()) {
            std::string picture = Workplace::Of(*manager).picture;
            EXPECT_TRUE(picture.empty() || Assets::Exists("Texture", picture)) << picture << ", harbour " << harbour;
            if (manager->Type() == eManagerType::Ship && !picture.empty()) {
                ships.insert(picture);
                ++captains;
            }
        }
        EXPECT_EQ(int(ships.size()), captains) << "harbour " << harbour;
        EXPECT_GT(captains, 0);
    }
}
