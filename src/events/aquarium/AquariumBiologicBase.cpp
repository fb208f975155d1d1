#include "events/aquarium/AquariumBiologicBase.h"

#include "core/ExpansionMethod.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/numbers/Random.h"
#include "engine/scene/Need.h"

FIELDS_OF(AquariumBiologicBase, NetFishBaseCom)
FIELDS_OF(PenguinCom, AquariumBiologicBase)
FIELDS_OF(SealCom, AquariumBiologicBase)

using T = AquariumBiologicalTypes;
static const std::string Clip = "Scene_Aquarium_";

// How a kind of animal moves. `speed` is a range of metres per second, `turn` a range of seconds. `move` and `rest` are clips; if one is
// empty, the current clip continues. A lively animal uses a random easing for each move.
struct AquariumBiologicBase::Kind {
    T type;
    Vector2 speed{0.5f, 1}, turn{0.3f, 0.7f};
    const char *move = "", *rest = "";
    bool isLively = false, isStill = false;
};
static constexpr Vector2 Quick{0.8f, 1.6f}, Heavy{1, 1.5f}, Usual{0.5f, 1}, Nimble{0.3f, 0.7f}, Small{0.3f, 1.3f};
static constexpr AquariumBiologicBase::Kind Kinds[] = {
    {T::Angelfish, Small, Nimble, "SmallFish", "SmallFish", true},
    {T::PhoenixFish, Small, Nimble, "SmallFish", "SmallFish", true},
    {T::ClownFish},
    {T::Dolphin, Quick, Heavy, "Dolphin"},
    {T::Whale, Usual, Heavy, "Beluga"},
    {T::Boto, Quick, Heavy, "Dolphin"},
    {T::Seahorse, Usual, Nimble, "SeaHorse", "", true},
    {T::SeaDragon, Usual, Nimble, "SeaHorse", "", true},
    {T::TigerBarb, Small, Nimble, "SmallFish", "SmallFish", true},
    {T::MantaRay, Usual, Nimble, "MantaRay", "MantaRay"},
    {T::PeacockGrouper, Small, Nimble, "SmallFish", "SmallFish", true},
    {T::Stingray, Usual, Nimble, "MantaRay", "MantaRay"},
    {T::GreenTurtle, Usual, Nimble, "Turtle", "", true},
    {T::PufferFish, Usual, Nimble, "PufferFish", "", true},
    {T::RedTurtle, Usual, Nimble, "Turtle", "", true},
    {.type = T::Starfish, .isStill = true},
    {T::SapphireFish, Small, Nimble, "SmallFish", "SmallFish", true},
    {.type = T::Conch, .isStill = true},
    {T::Penguin, Usual, Nimble, "Penguin_1", "Penguin_2"},
    {T::Seal, Usual, Nimble, "Seal_1", "Seal_2"},
    {T::Walrus, Usual, Nimble, "Seal_1", "Seal_2"},
    {T::KillerWhale, Quick, Heavy, "Dolphin"},
    {T::GreatWhiteShark, Quick, Heavy, "Shark"},
    {T::HammerheadShark, Quick, Heavy, "Shark"},
};

void AquariumBiologicBase::AddBehaviour(GameObject& animal) {
    if (animal.Get<AquariumBiologicBase>()) return;
    if (animal.Name() == "Penguin") animal.Add<PenguinCom>();
    else if (animal.Name() == "Seal" || animal.Name() == "Walrus") animal.Add<SealCom>();
    else animal.Add<AquariumBiologicBase>();
}

// ---------------------------------------------------------------- all animals
void AquariumBiologicBase::Awake() {
    NetFishBaseCom::Awake();
    animation_ = Need<ClipPlayer>(Object());
    auto known = std::ranges::find_if(Kinds, [this](const Kind& kind) { return EnumName(kind.type) == Object()->Name(); });
    kind_ = known == std::end(Kinds) ? &Kinds[2] : known;
    home_ = Points("");  // Remember the points now, because they are children of the animal and move with it.
}

std::vector<Vector3> AquariumBiologicBase::Points(const char* name) const {
    std::vector<Vector3> points;
    for (const GameObject* child : Object()->Children())
        if (child->Name().starts_with(name)) points.push_back(child->Position());
    return points;
}

void AquariumBiologicBase::OnEnable() {
    MoveStart(home_);
    if (kind_->isStill) MoveState->CurrentBiologicalState = NetFishMoveState::BiologicalState::Busy;
}

static float Draw(Vector2 range) { return Random::Shared().Range(range.x, range.y); }
float AquariumBiologicBase::MoveSpeed() { return Draw(kind_->speed); }
float AquariumBiologicBase::GetRotateTime() { return Draw(kind_->turn); }
int AquariumBiologicBase::GetAquariumBiologicalType() { return int(kind_->type); }

Ease AquariumBiologicBase::GetEaseType() {
    static const std::vector<Ease> ways{Ease::InOutSine, Ease::InOutQuad, Ease::OutQuad, Ease::OutQuart, Ease::OutQuint, Ease::InOutQuint, Ease::OutExpo};
    return kind_->isLively ? ExpansionMethod::GetRandomElement(ways) : Ease::InOutSine;
}

float AquariumBiologicBase::PlayAnimation(const std::string& clip) {
    std::string name = Clip + clip + "_Animation";
    animation_->Play(name, 1, 0.15f);
    return animation_->Length(name);
}
void AquariumBiologicBase::QueueAnimation(const std::string& clip) { animation_->Queue(Clip + clip + "_Animation"); }
void AquariumBiologicBase::PlayMoveAnimation() {
    if (*kind_->move) PlayAnimation(kind_->move);
}
void AquariumBiologicBase::StopMoveAnimation() {
    if (*kind_->rest) PlayAnimation(kind_->rest);
}

void AquariumBiologicBase::BeBusy(float seconds) {
    MoveState->CurrentBiologicalState = NetFishMoveState::BiologicalState::Busy;
    Timer(seconds, {MoveState.get(), [state = MoveState.get()] { state->CurrentBiologicalState = NetFishMoveState::BiologicalState::Waiting; }});
}

// ---------------------------------------------------------------- penguins
PenguinCom::Actions PenguinCom::GetExtraActions() { return {{this, &PenguinCom::RandomAction}}; }

void PenguinCom::RandomAction() { Do(Random::Shared().Range(3, 6)); }

void PenguinCom::Do(int trick) {
    float seconds = PlayAnimation(fmt::format("Penguin_{}", trick));
    QueueAnimation("Penguin_2");
    BeBusy(seconds + 0.5f);
}

// ---------------------------------------------------------------- seals and walruses
void SealCom::Awake() {
    constexpr Vector3 Deep{0, -0.6f, 0};
    AquariumBiologicBase::Awake();
    land_ = Points("Land");
    SpecialPositionVector3S = Points("Shore");
    WaterPositionVector3S = Points("Water");
    for (Vector3& point : WaterPositionVector3S) point += Deep;
}

void SealCom::OnEnable() {
    CurrentState = SealState::Land;
    CanChangeState = false;
    MoveStart(land_);
}

Vector3 SealCom::GetTargetPosition() {
    const std::vector<Vector3>& points = CurrentState == SealState::Water ? WaterPositionVector3S : TargetPositionVector3S;
    auto isAnother = [this](const Vector3& point) { return point != CurrentTargetPosition; };
    CurrentTargetPosition = ExpansionMethod::GetRandomElement(points, isAnother);
    CanChangeState = std::ranges::any_of(SpecialPositionVector3S, [this](const Vector3& point) { return glm::distance(point, CurrentTargetPosition) < 0.01f; });
    return CurrentTargetPosition;
}

void SealCom::PlayMoveAnimation() { PlayAnimation(CurrentState == SealState::Water ? "Seal_2" : "Seal_1"); }

SealCom::Actions SealCom::GetExtraActions() {
    if (!CanChangeState) return {};
    return {{this, &SealCom::ChangeSealState}};
}

void SealCom::ChangeSealState() {
    constexpr float TurnTime = 0.6f;
    constexpr Vector3 Across{1.7f, 0, 0}, Down{0, -1, 0};
    bool isInWater = CurrentState == SealState::Water;
    Vector3 from = CurrentTargetPosition, edge = isInWater ? from - Down : from + Across, to = isInWater ? edge - Across : edge + Down;
    float seconds = PlayAnimation(isInWater ? "Seal_4" : "Seal_3");
    Tweens::KillAll(Object());  // the last move may still be running
    Tweens::Rotate(Object(), {0, isInWater ? -90.0f : 90.0f, 0}, TurnTime).SetEase(Ease::InOutSine);
    Tweens::Path(Object(), {from, edge, to}, seconds, {.curved = false}).SetEase(Ease::InOutSine).SetDelay(TurnTime);
    QueueAnimation("Seal_2");
    CurrentState = isInWater ? SealState::Land : SealState::Water;
    CanChangeState = false;
    BeBusy(TurnTime + seconds);
}
