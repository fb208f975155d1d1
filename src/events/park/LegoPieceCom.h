#pragma once
// The piece on the park's board: the figure that the player has chosen. It hops, and looks along its side of the board.
#include "engine/scene/Object.h"

class ClipPlayer;

class LegoPieceCom : public Component {
    LISTED
public:
    void Start() override;
    void ShowPiece(bool show);
    void SetPlayerIndex(int index);  // the square whose way it looks
    void PlayJumpAnimation();
    void OnPieceChanged(int target);

private:
    Ref<GameObject> pieceMeshRoot;  // a model for each figure
    Ref<ClipPlayer> pieceAnimation;
};
