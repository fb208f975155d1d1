#pragma once
// Shows rolls on the park's board: dice, hopping token, cannon, turntable, cards and new tokens. LegoLandSystem has the rules and saves
// what a roll still owes. What an earlier visit left unsettled is paid as soon as the board is built.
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
    void Rebuild();  // called by Initialize(), and when the record is replaced or reset
    void PutPiece();
    void OnViewChanged();
    LegoMonopolyNode& Node(int square) const { return *nodes[size_t(square % LegoLandSystem::Squares)]; }

    // Called by LegoLandSystem.
    void OnValuedDicePlay();
    void ChessMovePlay(int step, float waitTime);
    Routine CheckArtilleryBullet(Callback<void()> callBack);
    Routine CrossArtilleryBullet();
    void CheckTurnTable(int index);
    void CheckRandomCards(LegoMonopolyCards cards);
    void CheckGachaMachine(LegoLandTokenModel* tokenModel);

    Routine ChessMove(float waitTime);
    float ChessSingleMove(int targetPartIndex);  // returns the seconds that the hop takes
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
