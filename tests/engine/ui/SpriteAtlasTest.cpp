#include "engine/ui/SpriteAtlas.h"

#include <gtest/gtest.h>

#include "../storage/TemporaryFolder.h"
#include "engine/assets/SpriteSheet.h"
#include "engine/render/Picture.h"

// A panel with many sprites was open for a while. After it has closed, all pages are removed, and the visible sprites move to a new one.
TEST(SpriteAtlasTest, RemovesSpritesThatWerentVisibleForAWhile) {
    TemporaryFolder folder;
    std::ofstream index(folder.path + "/index");
    index << "tidemill content 1\n";
    for (int i = 0; i < 30; ++i) index << fmt::format("Texture\ts{:02}\tpixels\t200\t200\t0\t{} 1 400 400 0 0 0 0 0 0 0 0 0 0 0 0\n", i, i);
    index << "Texture\twall\tpixels\t500\t900\t0\t30 1 1000 1800 0 0 0 0 0 0 0 0 0 0 0 0\n";
    index.close();
    SpriteSheet sheet;
    ASSERT_TRUE(sheet.Load(folder.path));
    SpriteAtlas atlas(sheet);
    auto find = [&](const std::string& name) { return atlas.Find(sheet.Find(name)->picture); };
    auto frames = [&](int count, auto&& show) {
        for (int i = 0; i < count; ++i) atlas.BeginFrame(), show();
    };
    std::set<const Picture*> pages;
    for (int i = 0; i < 30; ++i) pages.insert(find(fmt::format("s{:02}", i)).page);
    EXPECT_EQ(pages.size(), 8u);
    const Picture* wall = find("wall").page;
    EXPECT_FALSE(pages.contains(wall)) << "a large sprite has a page of its own size";
    EXPECT_LT(wall->Width() * wall->Height(), 1020 * 1820);

    Rect last = find("s27").uv;
    frames(1300, [&] { for (int i = 0; i < 30; ++i) find(fmt::format("s{:02}", i)); });
    EXPECT_EQ(find("s27").uv, last) << "visible sprites aren't moved";
    frames(1300, [&] { find("s27"); find("s29"); });
    EXPECT_EQ(find("s27").page, find("s29").page);
    EXPECT_NE(find("s27").uv, last);
    EXPECT_EQ(find("s00").page, find("s29").page) << "there is space on the page again";
}
