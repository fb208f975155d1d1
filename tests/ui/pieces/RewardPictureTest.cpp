#include "../../models/TestPlayer.h"
#include "data/records/PropInfo.h"
#include "engine/ui/UiResources.h"
#include "models/ChestKinds.h"
#include "ui/pieces/TaskRewardItemCom.h"
#include "ui/pieces/Wallet.h"

struct RewardPictureTest : PlayerTest {};

TEST_F(RewardPictureTest, EveryCurrencyAndChestHasAPicture) {
    Start(ShippedTables());  // these also load the sprites
    auto isCurrency = [](ePropId kind) {
        try {
            return Wallet::Of(kind).kind == kind;
        } catch (const std::out_of_range&) {
            return false;
        }
    };
    int shown = 0;
    for (int kind = 1; kind < 10000; ++kind) {
        if (!ChestOf(kind) && !isCurrency(ePropId(kind))) continue;
        ++shown;
        std::string picture = TaskRewardItemCom::Picture(PropInfo::GetNew(kind, 1));
        EXPECT_TRUE(UiResources::Get().HasSprite(picture)) << "the picture of " << EnumName(ePropId(kind)) << " as a reward exists, not \"" << picture << "\"";
    }
    EXPECT_GT(shown, 0);
}
