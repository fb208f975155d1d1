#pragma once
// The dice board in the scene: it moves the submarine around the ring of squares and shows what each square brings. AquariumBoard has the
// rules. Rebuild() also gives the reward of a roll that was interrupted before AquariumBoard::GetReward().
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "events/aquarium/AquariumSystem.h"
#include "events/aquarium/MonopolyNode.h"

class DiceCom;
class MonopolyChestCom;
class MonopolyTurntableCom;

class MonopolyManager : public Component {
    REFLECTED
public:
    void Initial(AquariumSystem& system);

private:
    void Rebuild();  // shows the map and the submarine's square from AquariumModel's current record
    void ShowMap();
    void ShowFields();
    void PlayChestIdle();
    void PutPiece();
    void FitCamera();
    void OnMapChanged(int mapId);
    void OnGetNewBiologicalAction();  // an animal was unlocked, which may change squares
    void OnAquariumStateChanged(AquariumSystem::AquariumState state);
    void CheckPlayerRotation(float seconds = 0);
    void SelectMonopolyPart(int index);  // hides the item on this square and shows all others; -1 shows all
    void UpdatePropellerSpeed(float speed);
    void PlayerStep(int step, float waitTime);
    Routine PlayerStepEnumerator(int from, int step, float waitTime);
    Routine GetNodeReward(int index);
    void Settle(const AquariumBoard::Landing& landing);  // pays what is still owed, then permits the next roll
    MonopolyNode& Node(int index) const { return *nodes_[size_t(index)]; }

    Ref<GameObject> monopolyShadow, player, propeller, monopolyCamera, monopolyCanvas;
    Ref<DiceCom> dice;
    Ref<MonopolyChestCom> chest;
    Ref<MonopolyTurntableCom> turntable;
    Ref<AquariumSystem> system_;
    std::vector<std::unique_ptr<MonopolyNode>> nodes_;
    Routine walk_;
    Tween spinning_;
};
