// Tests of the looks of managers and workers, in the world and when they speak to the player.
#include "../../../tools/player/GrownChapter.h"
#include "../../../tools/player/GrownVillage.h"
#include "../../app/GameTest.h"
#include "core/EvtDispatcher.h"
#include "data/tables/DicStatic.h"
#include "engine/render/Model.h"
#include "engine/ui/UiResources.h"
#include "world/logistics/WorkerBaseCom.h"
#include "world/presentation/BubbleRequests.h"
#include "world/production/ProcessingMachineCom.h"

// Each manager works in one of the worlds, and has a model of their own there. Only Xaver, who helps with taps, isn't visible anywhere.
TEST_F(GameTest, ManagersHaveTheirOwnLookInAllWorlds) {
    constexpr int AllMachines = 3;  // index of the first chapter with all machines
    Start();
    ASSERT_TRUE(WaitForWorld());
    std::map<std::string, std::string> awaited;  // names of the managers, by their models
    for (const ManagerData& row : DicStatic::Rows<ManagerData>()) {
        EXPECT_TRUE(awaited.emplace(row.ModelName, row.Name).second) << row.Name;
        ManagerModel* manager = Player().GetManagerById(row.Id);
        manager->SetLv(1);
        manager->SetUsedCardNum(1);
    }
    auto look = [&](const std::string& where) {
        std::set<std::string> here;
        for (const Model* model : Model::Shown()) {
            if (!model->ModelName().starts_with("manager_")) continue;
            EXPECT_TRUE(here.insert(model->ModelName()).second) << model->ModelName() << " is twice in " << where;
            if (model->File() && model->CrowdFile() != model->FarFile()) awaited.erase(model->ModelName());  // has all its looks
        }
    };
    GrowChapter(60);
    look("the first harbour");
    while (Player().GetCurrentChapterUseIndex() < AllMachines) Player().ChangeChapter();
    GrowChapter(60, true);
    look("a later harbour");
    GrowVillage(60);
    look("the Christmas village");
    for (GameType world : {GameType::Aquarium, GameType::LegoLand, GameType::NetFish, GameType::Town}) {
        ASSERT_TRUE(EnterWorld(world));
        look(std::string(EnumName(world)));
    }
    EXPECT_EQ(awaited.size(), 1u);
    for (const auto& [model, name] : awaited) EXPECT_EQ(name, "Xaver") << model << " is nowhere";
}

TEST_F(HarbourTest, WorkersAndManagersWithASignGiveTheHint) {
    auto* machine = Scenes::FindFirst<ProcessingMachineCom>();
    MachineModel& model = *machine->machineModel();
    model.Wharf()->SetUnlock(true);
    Player().SetMoney(BigInteger(1000000), false);
    model.OnClickBuild();
    model.SetIncomeLv(300);
    model.SetSpeedLv(100);
    ASSERT_GT(model.GetNeedFishCount(), model.Wharf()->GetFishAmount());
    Engine::Run(2);
    Tracked ear;
    Callback<void()> tap;
    EvtDispatcher::AddListener(Events::OnAddDialogBubble, {&ear, [&](const EventArgs& args) { tap = args.Get<DialogBubbleInfo*>(0)->onTap; }});
    auto speaker = [&] {
        Engine::Run(100);  // the pause between two hints
        EvtDispatcher::Trigger(Events::OnBackToMain);
        tap();
        std::string sprite = Widget("ManagerRoastPanel/Manager")->Get<Image>()->SpriteName();
        Mgr::uiMgr()->CloseUntilMainPanel();
        return sprite;
    };
    EXPECT_EQ(speaker(), "RoastManager/" + machine->Worker()->Object()->GetInChildren<Model>()->ModelName());
    model.Manager()->SetLv(1);
    model.Manager()->SetUsedCardNum(1);
    EXPECT_EQ(speaker(), model.Manager()->GetCard());
}

TEST_F(HarbourTest, AllWorkersWhoGiveHintsHaveAPicture) {
    std::vector<std::string> models{"cook"};
    for (bool isMale : {true, false})
        for (int room : {1, 2, 3}) models.push_back(WorkerBaseCom::WorkerModelName(room, isMale));
    models.push_back(WorkerBaseCom::WorkerModelName(4, true));  // the market's porter
    AppStatic().GameType = GameType::Christmas;
    for (bool isMale : {true, false}) models.push_back(WorkerBaseCom::WorkerModelName(1, isMale));
    for (const std::string& model : models) EXPECT_TRUE(UiResources::Get().HasSprite("RoastManager/" + model)) << model;
}
