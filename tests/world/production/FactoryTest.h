#pragma once
// A player and a ResourcesManager in an empty scene, to which tests add their own belts.
#include "../../models/TestPlayer.h"
#include "core/EvtDispatcher.h"
#include "engine/assets/Assets.h"
#include "engine/nav/Spline.h"
#include "engine/scene/Scene.h"
#include "framework/assets/AssetManager.h"
#include "framework/assets/EffectManager.h"
#include "world/production/CasesCom.h"
#include "world/production/ResourcesManager.h"

class FactoryTest : public PlayerTest {
protected:
    // The managers for belt speed and for income have the factor 1, so automatic belts run at 2.4 m/s.
    static std::shared_ptr<DataSources> Tables() {
        auto tables = PlayerTest::Tables();
        Teach(*tables, eManagerType::Trans, SkillType::TransSpeedPlus, 1, {1});
        Teach(*tables, eManagerType::SailingTerminator, SkillType::SailingTerminatorPlus, 1, {1});
        return tables;
    }
    void Start(std::shared_ptr<DataSources> tables = Tables()) {
        for (GameObject* root : Scenes::Active().Roots()) root->Destroy();  // left from an earlier Start() of the same test
        Engine::Step(0.01);
        Assets::SetFolders("build/content", "");
        PlayerTest::Start(std::move(tables));
        Mgr::Managers().assetMgr = &assets;
        Mgr::Managers().effectMgr = &effects;
        Mgr::Managers().resourcesMgr = &resources;
        resources.Init();
    }

    // A straight belt along x. `way` is the name that the belt's class uses for its spline.
    template <class Belt>
    static Belt* LayBelt(const char* way, float length, Vector3 from = {0, 0, 0}) {
        GameObject* object = GameObject::Create("Belt");
        GameObject::Create("Cube", object);
        GameObject::Create(way, object)->Add<Spline>()->SetPoints({from, from + Vector3(length, 0, 0)}, false, Spline::Shape::Straight);
        return object->Add<Belt>();
    }
    CasesCom* Crate(SeafoodType seafood, ProcessType stage, int count = 1) {
        CasesCom* made = resources.GetPrefab(seafood, stage, false);
        made->SetCasesCount(count);
        return made;
    }
    static std::vector<CasesCom*> Crates() { return Scenes::FindAll<CasesCom>(true); }

    // Collects the arguments of an event from now on.
    std::shared_ptr<std::vector<EventArgs>> Hear(Events event) {
        auto heard = std::make_shared<std::vector<EventArgs>>();
        EvtDispatcher::AddListener(event, {&ear, [heard](const EventArgs& args) { heard->push_back(args); }});
        return heard;
    }

    Tracked ear;
    CFramework::AssetManager assets{nullptr};
    CFramework::EffectManager effects{&assets};
    ResourcesManager resources{&assets};
};
