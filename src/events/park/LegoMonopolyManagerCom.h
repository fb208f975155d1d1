#pragma once
// Plays the board on the island: dice fly, the piece hops, the cannon shoots, the wheel turns. The rules stand in LegoLandSystem, and what was
// won is booked before it is seen here. What an earlier visit left unsettled is made up for as soon as the board stands.
#include <memory>

#include "engine/time/Routine.h"
#include "events/park/LegoMonopolyNode.h"

class DiceCom;
class LegoBossManager;
class MonopolyTurntableCom;

class LegoMonopolyManagerCom : public Component {
    LISTED
public:
    void Initialize();

private:
    void Rebuild();                   // the records are new, or the world is
    void PutPiece();
    void ShowToken();
    void Watch(const char* camera);   // one of the board's cameras; none: the player's own
    void OnDicePlayed(int total, float duration);
    Routine ChessMove(float waitTime);
    Routine ChessSingleMove(int square);
    Routine Show(LegoLanding landing);
    Routine ArtilleryAnimationPlay();
    Routine TurnTablePlay(LegoLanding landing);
    Routine RandomCardsPlay();
    Routine GachaMachinePlay(LegoLanding landing);
    Routine ShowPrize(PropInfo prize, int owed);  // until he has taken it
    void OnCardTaken();
    LegoMonopolyNode& Node(int square) const { return *nodes[size_t(square % LegoLandSystem::Squares)]; }

    Ref<GameObject> mapTransformRoot, legoPiece, randomCard, gachaMachine, bullet, cameras;
    Ref<DiceCom> dice, dice4;
    Ref<MonopolyTurntableCom> turntable;
    Ref<LegoBossManager> bossManager;
    std::vector<std::unique_ptr<LegoMonopolyNode>> nodes;
    Routine play_;
};
