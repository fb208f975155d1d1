#pragma once
// The player's token on the park's board. It hops, and faces along its side of the board.
#include "engine/scene/Object.h"

class ClipPlayer;

class LegoPieceCom : public Component {
    REFLECTED
public:
    void Start() override;
    void ShowPiece(bool show, float seconds = 0);
    void SetPlayerIndex(int index, float seconds = 0);  // turns to the direction of this square's side within these seconds
    void PlayJumpAnimation();
    void OnPieceChanged(int target);

private:
    Ref<GameObject> pieceMeshRoot;  // has a model for each token
    Ref<ClipPlayer> pieceAnimation;
};
