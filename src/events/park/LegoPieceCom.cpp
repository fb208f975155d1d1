#include "events/park/LegoPieceCom.h"

#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/tween/Tween.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoMonopolyNode.h"

FIELDS_OF(LegoPieceCom, Component, pieceMeshRoot, pieceAnimation)

void LegoPieceCom::Start() {
    LegoLandModel& park = LegoLandModel::Inst();
    auto showCurrent = [this, &park] {
        // There are no tokens before the player's record is set.
        if (!park.GetAllLegoLandTokenModel().empty()) OnPieceChanged(park.CurrentToken().Id());
    };
    park.onCurrentTokenChanged.Add({this, &LegoPieceCom::OnPieceChanged});
    park.onInfoUpdate.Add({this, showCurrent});
    showCurrent();
}

void LegoPieceCom::OnPieceChanged(int target) {
    const LegoLandTokenModel* token = LegoLandModel::Inst().GetTokenModel(target);
    if (!token) return;
    for (GameObject* mesh : pieceMeshRoot->Children()) mesh->SetActive(mesh->Name() == "Token_" + token->RowName());
}

void LegoPieceCom::ShowPiece(bool show, float seconds) { ShrinkOrGrow(*pieceMeshRoot, show, seconds); }
void LegoPieceCom::SetPlayerIndex(int index, float seconds) {
    GameObject* mesh = pieceAnimation->Object();
    Tweens::KillAll(mesh);
    Tweens::LocalRotate(mesh, {0, float(index / 10) * 90 + 180, 0}, seconds);
}

void LegoPieceCom::PlayJumpAnimation() {
    pieceAnimation->Play("Mesh_Token_Animation_2");
    pieceAnimation->Queue("Mesh_Token_Animation_1");
}
