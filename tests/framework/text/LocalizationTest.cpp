#include "framework/text/LocalizationManager.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "../../engine/storage/TemporaryFolder.h"
#include "core/EvtDispatcher.h"
#include "engine/Context.h"
#include "engine/assets/Assets.h"
#include "engine/assets/Template.h"
#include "engine/platform/Device.h"
#include "framework/Mgr.h"
#include "spare/text/LocalizationComs.h"

using CFramework::LocalizationManager;

struct LocalizationTest : testing::Test {
    TemporaryFolder folder;
    Context context;
    Tracked owner;
    LocalizationManager texts;
    static inline std::vector<SystemLanguage> stored;

    LocalizationTest() {
        Log::SetQuiet(true);
        Log::Clear();
        stored.clear();
        std::filesystem::create_directories(folder.path + "/Localization");
        Assets::SetFolders("", folder.path);
        Mgr::Managers().localizationMgr = &texts;
        LocalizationManager::SetStore([](SystemLanguage language) { stored.push_back(language); });
    }
    ~LocalizationTest() override { Log::SetQuiet(false); }
    void Write(const std::string& name, const std::string& text) { std::ofstream(folder.path + "/Localization/" + name) << text; }
};

TEST_F(LocalizationTest, ParsesTextFiles) {
    Write("common_en", "Both=common\nShared=from the common file\n");
    Write("en", "A=one=two\n\nB=first\\nsecond\nC=play  #tb=s12\nD #tb=s3=door\nE= kept \nno text at all\nF=#tb=sold\nBoth=own\nLast=1");
    texts.Init();
    const std::pair<const char*, const char*> cases[] = {{"A", "one=two"}, {"B", "first\nsecond"}, {"C", "play"}, {"D", "door"}, {"E", " kept "}, {"F", "#tb=sold"},
                                                         {"Both", "own"}, {"Shared", "from the common file"}, {"Last", "1"}};
    for (auto [key, text] : cases) EXPECT_EQ(texts.GetStr(key), text) << key;
    EXPECT_TRUE(Log::Find("Not contain key!").empty());
    EXPECT_EQ(texts.GetStr("Missing"), "");
    EXPECT_EQ(Log::Find("Not contain key!Missing").size(), 1u);
}

TEST_F(LocalizationTest, UsesTheDevicesLanguageOrElseEnglish) {
    texts.Init();
    EXPECT_EQ(Log::Find("English.txt No Exits!").size(), 1u);
    texts.ChangeLanguage(SystemLanguage::German);
    EXPECT_EQ(Log::Find("Deault English.txt No Exists And To Change German.txt No Exits!").size(), 1u);
    EXPECT_TRUE(stored.empty());

    for (const char* code : {"en", "zh", "zh-HK", "de", "pt"}) Write(code, std::string("Code=") + code);
    const std::pair<const char*, const char*> cases[] = {{"de", "de"}, {"de-AT", "de"}, {"zh-CN", "zh"}, {"zh-TW", "zh-HK"}, {"zh-HK", "zh-HK"}, {"pt-BR", "pt"}, {"C", "en"}, {"zh_TW.UTF-8", "zh-HK"}, {"zh_CN.UTF-8", "zh"}, {"pt_BR.UTF-8", "pt"}, {"fr", "en"}, {"xx", "en"}, {"", "en"}};
    for (auto [device, code] : cases) {
        Device::SetLanguage(device);
        LocalizationManager started;
        started.Init();
        EXPECT_EQ(started.GetStr("Code"), code) << device;
        EXPECT_EQ(started.ISOCode(), code);
    }
    LocalizationManager player;
    player.Init();
    EXPECT_EQ(player.GetExistLanguage(), (std::vector{SystemLanguage::English, SystemLanguage::German, SystemLanguage::Portuguese, SystemLanguage::ChineseSimplified,
                                                      SystemLanguage::ChineseTraditional}));
    player.ChangeLanguage(SystemLanguage::Chinese);
    player.ChangeLanguage(SystemLanguage::German);
    EXPECT_EQ(stored, (std::vector{SystemLanguage::English, SystemLanguage::German}));
    EXPECT_EQ(LocalizationManager::CodeOf(SystemLanguage::Chinese), "Unknown");
}

TEST_F(LocalizationTest, UpdatesLabelsAfterChangesOfWorld) {
    Write("en", "Word=word\nOther=other");
    Write("de", "Word=Wort\nOther=anderes");
    texts.Init();
    auto label = Templates::Parse("<Text><component is='UGUILocalizationCom' key='Word'/></Text>", "label.xml")->Build();
    auto shown = [&] { return label->Get<Text>()->GetText(); };
    EXPECT_EQ(shown(), "word");
    for (int world = 0; world < 3; ++world) EvtDispatcher::RemoveAllListener();
    texts.ChangeLanguage(SystemLanguage::German);
    EXPECT_EQ(shown(), "Wort");
    label->SetActive(false);
    label->SetActive(true);
    texts.ChangeLanguage(SystemLanguage::English);
    EXPECT_EQ(shown(), "word");
}

TEST_F(LocalizationTest, KeepsTagsAroundTheirLettersInRightToLeftTexts) {
    // In screen order, right-to-left texts have their closing tags before their opening tags.
    const std::pair<const char*, const char*> cases[] = {
        {"ab</b>cd<b>ef", "ab<b>cd</b>ef"},
        {"</b>a</i>b<i>c<b>", "<b>a<i>b</i>c</b>"},
        {"plain", "plain"},
        {"1 < 2", "1 < 2"},
    };
    for (auto [shaped, swapped] : cases) EXPECT_EQ(VelmText::SwapTags(shaped), swapped);
    EXPECT_THROW(VelmText::SwapTags("a<b>"), std::runtime_error);

    for (const char* code : {"en", "ar"}) Write(code, "A=1");
    texts.Init();
    auto label = Templates::Parse("<VelmText/>", "label.xml")->Build()->Get<VelmText>();
    label->SetText("<b>סלמון</b> 25");
    EXPECT_EQ(label->text(), "<b>סלמון</b> 25");
    texts.ChangeLanguage(SystemLanguage::Arabic);
    label->SetText("<b>סלמון</b> 26");
    EXPECT_EQ(label->text(), "26 <b>ןומלס</b>");
}
