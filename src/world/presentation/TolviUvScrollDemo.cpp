#include "world/presentation/TolviUvScrollDemo.h"

#include "core/EvtDispatcher.h"
#include "engine/data/Fields.h"
#include "engine/render/Model.h"
#include "engine/time/Clock.h"
#include "framework/AppStatic.h"
#include "models/DataStatic.h"
#include "models/PlayerModel.h"

FIELDS_OF(TolviUvScrollDemo, Component, moveType_, speed_, speedBuff_, pause_)

void TolviUvScrollDemo::Start() {
    UpdateManagerSpeed();
    EvtDispatcher::AddListener(Events::OnManagerLvChange, {this, &TolviUvScrollDemo::UpdateManagerSpeed});
}

void TolviUvScrollDemo::SetSpeed(float metres) {
    speed_ = metres;
    UpdateManagerSpeed();
}

void TolviUvScrollDemo::UpdateManagerSpeed() {
    GameType world = AppStatic().GameType;
    if (world == GameType::Christmas) managerSpeed_ = 1.2f;
    else if (world == GameType::Normal && DataStatic::player()) managerSpeed_ = DataStatic::player()->GetTransSpeedByManager();
}

void TolviUvScrollDemo::LateUpdate() {
    Model* belt = pause_ ? nullptr : Object()->Get<Model>();
    if (!belt) return;
    float way = Clock::Delta() * speed_ * managerSpeed_ * speedBuff_;
    if (moveType_ == MoveType::LeftToRight || moveType_ == MoveType::TopToBottom) way = -way;
    bool isSideways = moveType_ == MoveType::LeftToRight || moveType_ == MoveType::RightToLeft;
    const Vector2 old = belt->TextureOffset();
    Vector2 offset(std::fmod(old.x + (isSideways ? way : 0), 1000.0f), std::fmod(old.y + (isSideways ? 0 : way), 1000.0f));
    belt->SetTextureOffset(offset);
}
