// The root of the aquarium's scene: it starts the tanks and the dice board, and plays the music of the one that the player sees.
#include "data/records/SaveStatic.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldCamera.h"
#include "events/aquarium/AquariumManager.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/aquarium/MonopolyManager.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/scenes/GameSceneManager.h"
#include "world/WorldRoot.h"

class AquariumInitCom : public WorldRoot {
    REFLECTED
protected:
    void Build() override;
    std::string Music() const override;

private:
    void OnAquariumStateChange();
    Ref<WorldCamera> aquariumMainCamera;
    Ref<MonopolyManager> monopoly;
    Ref<AquariumManager> aquarium;
};
FIELDS_OF(AquariumInitCom, WorldRoot, aquariumMainCamera, monopoly, aquarium)

static const CFramework::WorldRules::Registration world({
    .type = GameType::Aquarium,
    .SceneName = [] { return std::string("ChapterActivityAquarium"); },
    .Initialize = &WorldRoot::Enter,
    .panels = {"AquariumMainPanel", "AquariumTopPanel"},
});

void AquariumInitCom::Build() {
    AquariumSystem& system = AquariumSystem::Inst();
    system.SetAquariumMainCamera(aquariumMainCamera.Get());
    system.ChangeAquariumState(AquariumSystem::AquariumState::Aquarium);
    monopoly->Initial(system);
    aquarium->Initial(system.GetAquariumModel());
    system.onAquariumStateChanged.Add({this, &AquariumInitCom::OnAquariumStateChange});
}

void AquariumInitCom::OnAquariumStateChange() {
    Mgr::audioMgr()->StopAllBgm();  // Stop the music of the view that the player left.
    Mgr::audioMgr()->PlayMusic(Music(), SaveStatic::GetSettinginfoBgmAdjust());
}

std::string AquariumInitCom::Music() const {
    return AquariumSystem::Inst().AquariumGameState() == AquariumSystem::AquariumState::Monopoly ? "BGMAquarium2" : "BGMAquarium1";
}
