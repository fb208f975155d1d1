// Debug commands for the town.
#include "debug/DebugRow.h"
#include "events/town/TownBuildingModel.h"
#include "events/town/TownModel.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

static void GivePieces() {
    for (const auto& house : TownModel::Current().GetAllBuildingModels()) house->SetPiece(999);
}

static const DebugRow rows[] = {
    {GameType::Town, "Add Buildings Piece", "Add", &GivePieces},
    {GameType::Town, "Add TownMoney", "Add", [] { DataStatic::player()->SetTownMoney(1000000000000, false); }},
};
