#include <gtest/gtest.h>

#include <filesystem>

#include "../storage/TemporaryFolder.h"
#include "engine/Context.h"
#include "engine/Log.h"
#include "engine/anim/Animator.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/render/Model.h"

TEST(BrokenFilesTest, AreReadAgainWhenTheyAreNextNeeded) {
    struct {
        const char* file;
        bool (*isUsable)();
    } const cases[] = {{"Model/angelfish", [] { return ModelStore::Find("angelfish") != nullptr; }},
                       {"Anim/cook_far", [] { return !ClipFile::Load("cook_far")->clips.empty() || !ClipFile::Load("cook_far")->uses.empty(); }},
                       {"Animator/worker", [] { return !AnimatorFile::Load("worker")->states.empty(); }},
                       {"Scene/Harbour", [] { return Templates::Find("Scene", "Harbour") != nullptr; }}};
    Context context;
    TemporaryFolder folder;
    Assets::SetFolders("build/content", folder.path);
    Log::SetQuiet(true);
    for (const auto& c : cases) {
        SCOPED_TRACE(c.file);
        std::filesystem::path path = folder.path + "/" + c.file;
        std::filesystem::create_directories(path.parent_path());
        std::ofstream(path) << "<broken";
        EXPECT_FALSE(c.isUsable());
        std::filesystem::remove(path);  // the shipped file is used again
        EXPECT_TRUE(c.isUsable());
    }
    Log::SetQuiet(false);
}
