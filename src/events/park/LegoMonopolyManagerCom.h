#pragma once
// Plays the board on the island: dice fly, the piece hops, the cannon shoots, the wheel turns. The rules stand in LegoLandSystem, and what was
// won is booked before it is seen here. What an earlier visit left unsettled is made up for as soon as the board stands.
#include <deque>
#include <memory>

#include "engine/time/Routine.h"
#include "events/park/LegoLandSystem.h"
#include "events/park/LegoMonopolyNode.h"

class DiceCom;
class LegoBossManager;
class LegoCannonBulletCom;
class LegoGachaMachineCom;
class LegoPieceCom;
class LegoRandomCard;
class LegoVirtualCameraManager;
class MonopolyTurntableCom;

class LegoMonopolyManagerCom : public Component {
    REFLECTED
public:
    void Initialize();

private:
    void Rebuild();  // the records are new, or the world is
    void PutPiece();
    void OnViewChanged();
    LegoMonopolyNode& Node(int square) const { return *nodes[size_t(square % LegoLandSystem::Squares)]; }

    // What the rules tell of.
    void OnValuedDicePlay();
    void ChessMovePlay(int step, float waitTime);
    Routine CheckArtilleryBullet(Callback<void()> callBack);
    Routine CrossArtilleryBullet();
    void CheckTurnTable(int index);
    void CheckRandomCards(LegoMonopolyCards cards);
    void CheckGachaMachine(LegoLandTokenModel* tokenModel);

    Routine ChessMove(float waitTime);
    float ChessSingleMove(int targetPartIndex);  // the seconds that it takes
    Routine ArtilleryAnimationPlay();
    Routine TurnTablePlay(int index);
    Routine RandomCardsPlay(LegoMonopolyCards card);
    Routine GachaMachinePlay();

    Ref<GameObject> mapTransformRoot;
    Ref<LegoPieceCom> legoPiece;
    Ref<DiceCom> dice, dice4;
    Ref<MonopolyTurntableCom> turntable;
    Ref<LegoCannonBulletCom> bullet;
    Ref<LegoRandomCard> randomCard;
    Ref<LegoGachaMachineCom> gachaMachine;
    Ref<LegoVirtualCameraManager> cameraManager;
    Ref<LegoBossManager> bossManager;
    std::vector<std::unique_ptr<LegoMonopolyNode>> nodes;
    std::deque<Ref<LegoLandTokenModel>> newTokens_;
};
