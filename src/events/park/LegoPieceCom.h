#pragma once
// The player's token on the park's board. It faces in the direction of its next hop.
#include "engine/scene/Object.h"

class ClipPlayer;

class LegoPieceCom : public Component {
    REFLECTED
public:
    void Start() override;
    void ShowPiece(bool show, float seconds = 0);
    void SetPlayerIndex(int index, float seconds = 0);  // turns the token to face the square after `index`, within `seconds`
    void PlayJumpAnimation();
    void OnPieceChanged(int target);

private:
    Ref<GameObject> pieceMeshRoot;  // parent of the models of all tokens
    Ref<ClipPlayer> pieceAnimation;
};
