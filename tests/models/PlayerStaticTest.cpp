#include "models/PlayerStatic.h"

#include "TestPlayer.h"
#include "engine/time/Clock.h"

// PlayerStatic and the player's record model must not overwrite each other's changes.
TEST_F(PlayerTest, PlayerStaticAndPlayerRecordShareOneRecord) {
    Clock::SetUtc(DateTime(2026, 12, 31, 10, 0));
    DicStatic::Init(Tables());
    Mgr::Managers().saveMgr = &saves;
    saves.Init();
    EXPECT_TRUE(PlayerStatic::Signup()) << "PlayerStatic works before the record is loaded";
    Start();
    EXPECT_EQ(DataStatic::playerRecord()->GetSignupDays(), 1);
    EXPECT_FALSE(PlayerStatic::Signup());

    PlayerStatic::SetHasRateUs(true);
    PlayerStatic::AddRateTimeAfterHour(1.5f);
    DataStatic::playerRecord()->SetGameTime(77);
    DataStatic::Init();  // like the next start of the game
    EXPECT_TRUE(PlayerStatic::HasRateUs());
    EXPECT_EQ(PlayerStatic::GetNextRateUsTime(), DateTime(2026, 12, 31, 11, 30));
    EXPECT_EQ(DataStatic::playerRecord()->GetGameTime(), 77);

    PlayerStatic::RecordLastLeaveGame();
    Clock::SetUtc(DateTime(2027, 1, 1, 9, 59));
    EXPECT_TRUE(PlayerStatic::CanSignup());
    EXPECT_EQ(PlayerStatic::GetInstallDays(), 0);
    EXPECT_EQ(PlayerStatic::GetOfflineMins(), 24 * 60 - 1);
}
