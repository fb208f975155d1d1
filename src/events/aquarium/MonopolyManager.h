#pragma once
// The dice board in the scene: a ring of fields, the submarine that goes round it, and what happens where it stops. The rules stand in
// AquariumBoard. A landing that was cut off, by a power cut or another saved game, is made up for as soon as the board stands.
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
    void Rebuild();  // the records are new
    void ShowMap();
    void ShowFields();
    void LetChestRest();
    void PutPiece();
    void FitCamera();
    void OnMapChanged(int mapId);
    void OnGetNewBiologicalAction();  // others can be won now
    void OnAquariumStateChanged(AquariumSystem::AquariumState state);
    void CheckPlayerRotation(float seconds = 0);
    void SelectMonopolyPart(int index);  // the thing below the piece hides; -1 shows all
    void UpdatePropellerSpeed(float speed);
    void PlayerStep(int step, float waitTime);
    Routine PlayerStepEnumerator(int from, int step, float waitTime);
    Routine GetNodeReward(int index);
    void Settle(const AquariumBoard::Landing& landing);  // he has seen it: the next throw may come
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
