#pragma once
// The piece on the park's board: the figure that the player has chosen. It hops, and looks along its side of the board.
#include "engine/scene/Object.h"

class ClipPlayer;

class LegoPieceCom : public Component {
    REFLECTED
public:
    void Start() override;
    void ShowPiece(bool show, float seconds = 0);
    void SetPlayerIndex(int index, float seconds = 0);  // the square whose way it looks, and how long it turns there
    void PlayJumpAnimation();
    void OnPieceChanged(int target);

private:
    Ref<GameObject> pieceMeshRoot;  // a model for each figure
    Ref<ClipPlayer> pieceAnimation;
};
