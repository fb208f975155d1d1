/*
 * Drives GameAudioManager through music, sounds and settings and checks the outcome in the voices
 * that Audio reports. The manager gets its settings from an in-memory Choice, which also counts
 * saves. Each test acts on the manager, steps the engine where time matters, and compares the
 * string from Heard() or the number of voices. Volumes follow from the settings 0.8 and 0.6 that
 * the fixture starts with.
 */
#include <gtest/gtest.h>

#include "engine/Context.h"
#include "engine/Engine.h"
#include "engine/assets/Assets.h"
#include "engine/audio/Audio.h"
#include "engine/time/Clock.h"
#include "framework/GameAudioManager.h"

namespace {
struct Choice : ISoundSettings {
    SoundSettings chosen{true, true, 0.8f, 0.6f};
    int saves = 0;
    SoundSettings Load() override { return chosen; }
    // Keeps the saved settings, so a later Load() returns what the manager stored last.
    void Save(const SoundSettings& settings) override {
        chosen = settings;
        ++saves;
    }
};
}  // namespace

struct AudioTest : testing::Test {
    Context context;
    Choice choice;
    // The manager receives a pointer to choice, so choice has to be declared first: members are
    // built in order and destroyed in reverse.
    GameAudioManager audio{nullptr, nullptr, &choice};
    AudioTest() {
        Assets::SetFolders("build/content", "");
        audio.Init();
    }
    // The names of all voices that are playing, each with its volume.
    static std::string Heard() {
        std::string all;
        // Two significant digits hide float rounding, so 0.5 * 0.8 reads as 0.4. Each entry ends
        // with a space, which is why the expected strings do too.
        for (Mixer::Voice voice : Audio::Get().Playing()) all += fmt::format("{} {:.2g} ", Audio::Get().Name(voice), Audio::Get().Volume(voice));
        return all;
    }
};

TEST_F(AudioTest, LimitsRepeatedSounds) {
    // Scale 0 stops game time, yet the same bounds must hold, so the limit on taps can't depend on
    // scaled time.
    for (float scale : {1.0f, 0.0f}) {
        Clock::SetTimeScale(scale);
        Engine::Run(1);
        int played = 0;
        for (int i = 0; i < 12; ++i) {  // a tap every 0.05 s
            size_t before = Audio::Get().Playing().size();
            audio.PlayTap();
            // No frame runs between the two sizes, so the difference comes from PlayTap() alone.
            // Twelve taps span 0.6 s, of which 4 to 6 may sound.
            played += int(Audio::Get().Playing().size() - before);
            Engine::Step(0.05);
        }
        EXPECT_GE(played, 4) << "at time scale " << scale;
        EXPECT_LE(played, 6);
        Engine::Run(1);
    }
    for (int i = 0; i < 9; ++i) {
        audio.PlaySound("order_ship_come", 0.5f, true);
        Engine::Step(0.15);
    }
    // This counts voices of all sounds, so the taps must have ended during the Run(1) calls. Nine
    // requests 0.15 s apart leave five voices.
    EXPECT_EQ(Audio::Get().Playing().size(), 5u);
}

// The first wave is near, so that players hear it on arrival. Later waves come from far away; their two variants are played in turn.
TEST_F(AudioTest, PlaysLaterWavesFromFarAway) {
    for (int i = 0; i < 4; ++i) {
        audio.PlaySound("Seawave", 0.5f, true);
        Engine::Run(0.2);
    }
    // The waves start 0.2 s apart and all four are still playing, so the string shows the order in
    // which they began.
    EXPECT_EQ(Heard(), "Seawave 0.5 Seawave-far 0.5 Seawave-far-2 0.5 Seawave-far 0.5 ");
}

TEST_F(AudioTest, FindsClipsAndStoresWhenTheyWerePlayed) {
    float length = 0;
    Tracked owner;
    // No frame is stepped, so the callback must run inside GetClip(). The unknown name adds
    // nothing, and the sum stays the length of the one real clip.
    for (const char* name : {"order_ship_come", "never recorded"}) audio.GetClip(name, {owner, [&](const Mixer::Clip& clip) { length += clip.length; }});
    EXPECT_EQ(length, Audio::Get().Length("order_ship_come"));
    EXPECT_GT(length, 0);
    audio.AddSoundPlayTime("button", Clock::RealNow());
    EXPECT_FALSE(audio.IsSoundCDOK("button"));
}

TEST_F(AudioTest, ChangesTheVolumeOfPlayingSounds) {
    audio.PlayMusic("BGM1", 0.6f);
    // With the flag before the volume, 0.5 is scaled by the setting 0.8 and gives 0.4. The wave
    // test passes the volume first and expects a plain 0.5.
    audio.PlaySound("order_ship_come", true, 0.5f);
    EXPECT_EQ(Heard(), "BGM1 0.6 order_ship_come 0.4 ");
    audio.EnableSound(false);
    audio.PlayTap();
    // Muting keeps the running voice at volume 0, so that it can come back, while the tap
    // requested meanwhile gets no voice at all.
    EXPECT_EQ(Heard(), "BGM1 0.6 order_ship_come 0 ");
    audio.EnableMusic(false);
    audio.EnableSound(true);
    EXPECT_EQ(Heard(), "BGM1 0 order_ship_come 0.4 ") << "the sound has its old volume again, and the music is silent";
    // One more than the three switches above, since choice counts from the construction of the
    // fixture.
    EXPECT_EQ(choice.saves, 4);
    EXPECT_FALSE(choice.chosen.bgm);
    audio.SetVoiceAdjust(0.5f);
    audio.SetVoiceAdjust(0.5f);
    // The second call with the same value adds no save.
    EXPECT_EQ(choice.saves, 5);
    EXPECT_EQ(Heard(), "BGM1 0 order_ship_come 0.25 ");
    audio.EnableMusic(true);
    // The level is replaced, not multiplied: the music goes from 0.6 to 0.5, not to 0.3. The sound
    // gets 0.5 * 0.5 = 0.25.
    EXPECT_EQ(Heard(), "BGM1 0.5 order_ship_come 0.25 ");
}

TEST_F(AudioTest, PlaysTheLastRequestedTrackWhenMusicIsSwitchedOn) {
    audio.EnableMusic(false);
    audio.PlayMusic("BGM1", 0.6f);
    audio.PlayMusic("BGM2", 0.6f);
    // A request while music is off creates no voice, not even a silent one. The manager remembers
    // the last track, here BGM2.
    EXPECT_EQ(Heard(), "");
    audio.EnableMusic(true);
    EXPECT_EQ(Heard(), "BGM2 0.6 ");
    audio.EnableMusic(false);
    audio.PlayMusic("BGM3", 0.3f);
    audio.EnableMusic(true);
    EXPECT_EQ(Heard(), "BGM2 0.6 BGM3 0.3 ") << "each track keeps its own share of the volume";
    audio.StopMusic("BGM3");
    Engine::Run(1);
    audio.PlayMusic("BGM2", 0.6f);
    EXPECT_EQ(Heard(), "BGM2 0.6 ") << "it plays on";
    audio.InitEar();
    EXPECT_EQ(Heard(), "") << "a new scene starts without music";
    audio.PlayMusic("BGM2", 0.6f);
    EXPECT_EQ(Heard(), "BGM2 0.6 ");
    audio.EnableMusic(false);
    // Stopping a muted track also ends its claim to return, so switching music on brings nothing
    // back.
    audio.StopMusic("BGM2");
    audio.EnableMusic(true);
    EXPECT_EQ(Heard(), "");
    // After Audio has stopped a track, the same request starts it again.
    audio.PlayMusic("BGM3", 0.6f);
    Audio::Get().StopAll();
    audio.PlayMusic("BGM3", 0.6f);
    EXPECT_EQ(Heard(), "BGM3 0.6 ");
}
