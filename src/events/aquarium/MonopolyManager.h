#pragma once
// The dice board in the scene: a ring of fields, the submarine that goes round it, and what happens where it stops. The rules stand in
// AquariumBoard. A landing that was cut off, by a power cut or another saved game, is made up for as soon as the board stands.
#include "engine/time/Routine.h"
#include "engine/tween/Tween.h"
#include "events/aquarium/MonopolyNode.h"

class AquariumSystem;
class DiceCom;
class MonopolyChestCom;
class MonopolyTurntableCom;

class MonopolyManager : public Component {
    LISTED
public:
    void Initial(AquariumSystem& system);

private:
    void Rebuild();       // the records are new
    void ShowFields();    // what lies where now
    void PutPiece();
    void CheckPlayerRotation();
    void SelectMonopolyPart(int index);  // the thing below the piece hides; -1 shows all
    void UpdatePropellerSpeed(float speed);
    void ShowBoard(bool isShown);
    void FitCamera();
    void OnDicePlayed(int total, float duration);
    Routine PlayerStep(int from, int total, float waitTime);
    Routine Land();
    void Show(const AquariumBoard::Landing& landing);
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
