#include "events/park/LegoMonopolyManagerCom.h"

#include "core/EvtDispatcher.h"
#include "engine/anim/ClipPlayer.h"
#include "engine/data/Fields.h"
#include "engine/render/WorldPictures.h"
#include "engine/scene/Need.h"
#include "engine/tween/Tween.h"
#include "events/park/LegoBossManager.h"
#include "events/park/LegoLandModel.h"
#include "events/park/LegoLandMonopolyPanel.h"
#include "events/shared/DiceCom.h"
#include "events/shared/MonopolyTurntableCom.h"
#include "framework/GameAudioManager.h"
#include "framework/Mgr.h"
#include "framework/ui/IUIManager.h"
#include "models/OwedRewards.h"
#include "models/Sounds.h"
#include "models/Texts.h"
#include "ui/dialogs/GetNewGemPanel.h"

FIELDS_OF(LegoMonopolyManagerCom, Component, mapTransformRoot, legoPiece, randomCard, gachaMachine, bullet, cameras, dice, dice4, turntable, bossManager)

static LegoLandSystem& Rules() { return LegoLandSystem::Inst(); }
static constexpr float ComeCloser = 0.5f;  // until a camera is there

// ---------------------------------------------------------------- building it
void LegoMonopolyManagerCom::Initialize() {
    if (mapTransformRoot->ChildCount() != LegoLandSystem::Squares) return Log::Error("GameObject not match data");
    for (GameObject* place : mapTransformRoot->Children())
        nodes.push_back(std::make_unique<LegoMonopolyNode>(*place, LegoLandSystem::Map[nodes.size()]));
    Rebuild();
    bossManager->Initialize();
    LegoLandModel& park = LegoLandModel::Inst();
    park.onInfoUpdate.Add({this, &LegoMonopolyManagerCom::Rebuild});
    park.tokens.onCurrentTokenChanged.Add({this, &LegoMonopolyManagerCom::ShowToken});
    Rules().SetDice(dice.Get(), dice4.Get());
    Rules().onValuedDicePlay.Add({this, [this] { Watch("DiceCamera"); }});
    Rules().onDicePlayed.Add({this, &LegoMonopolyManagerCom::OnDicePlayed});
    auto retitle = [this] {
        for (auto& node : nodes) node->SetTittle();
    };
    EvtDispatcher::AddListener(Events::ChangeLanguage, {this, retitle}, false);
}

void LegoMonopolyManagerCom::Rebuild() {
    play_.Stop();
    Watch(nullptr);
    Rules().Settle();
    ShowToken();
    PutPiece();
}

void LegoMonopolyManagerCom::ShowToken() {
    std::string shown = "Token_" + LegoLandModel::Inst().tokens.Current().RowName();
    for (GameObject* token : Need<GameObject>(legoPiece.Get(), "Mesh/Piece/Tokens")->Children()) token->SetActive(token->Name() == shown);
}

// It looks along its side of the board.
static float FacingAt(int square) { return float(square / 10) * 90 + 180; }

void LegoMonopolyManagerCom::PutPiece() {
    int square = Rules().GetCurrentPlayerIndex();
    Tweens::KillAll(legoPiece.Get());
    legoPiece->SetPosition(Node(square).GetPlayerPosition());
    Need<GameObject>(legoPiece.Get(), "Mesh")->SetLocalAngles({0, FacingAt(square), 0});
    Need<GameObject>(legoPiece.Get(), "Mesh")->SetActive(square != 0);  // the cannon stands there
    for (int i = 0; i < LegoLandSystem::Squares; ++i) Node(i).SetItemState(i != square);
}

void LegoMonopolyManagerCom::Watch(const char* camera) {
    for (GameObject* other : cameras->Children()) other->SetActive(camera && other->Name() == camera);
    GameObject* own = Need<GameObject>(legoPiece.Get(), "PieceCamera");
    own->SetActive(camera && own->Name() == camera);
    for (auto& node : nodes) node->ShowTitle(own->ActiveSelf());
    bool isOfBoss = !camera || std::string_view(camera).starts_with("Artillery");
    isOfBoss ? bossManager->UpdateCurrentBossInfo() : bossManager->HideHealth();
}

// ---------------------------------------------------------------- a throw
void LegoMonopolyManagerCom::OnDicePlayed(int, float duration) {
    play_.Stop();
    play_ = ChessMove(duration);
}

Routine LegoMonopolyManagerCom::ChessMove(float waitTime) {
    co_await Seconds(waitTime);
    Watch("PieceCamera");
    co_await Seconds(ComeCloser);
    while (Rules().OwedSquares() > 1) {
        bool isCannon = Rules().Step();
        co_await ChessSingleMove(Rules().GetCurrentPlayerIndex());
        if (!isCannon) continue;
        co_await ArtilleryAnimationPlay();
        Watch("PieceCamera");
    }
    co_await ChessSingleMove(Rules().GetCurrentPlayerIndex() + 1);
    Watch(nullptr);
    LegoLanding landing = Rules().GetReward();
    co_await Show(landing);
}

Routine LegoMonopolyManagerCom::ChessSingleMove(int square) {
    constexpr float Hop = 0.3f, Height = 5;
    GameObject* mesh = Need<GameObject>(legoPiece.Get(), "Mesh");
    square %= LegoLandSystem::Squares;
    Node(square + LegoLandSystem::Squares - 1).SetItemState(true);
    mesh->SetActive(square != 0);
    Node(square).SetItemState(false);
    mesh->SetLocalAngles({0, FacingAt(square), 0});
    if (auto* clips = mesh->Get<ClipPlayer>(); clips && mesh->ActiveSelf()) {
        clips->Play("Mesh_Token_Animation_2");
        clips->Queue("Mesh_Token_Animation_1");
    }
    Mgr::audioMgr()->PlaySubmarineMove();
    Tweens::Jump(legoPiece.Get(), Node(square).GetPlayerPosition(), Height, 1, Hop);
    co_await Seconds(Hop);
    Node(square).Shake();
}

Routine LegoMonopolyManagerCom::Show(LegoLanding landing) {
    switch (landing.type) {
        case LegoMonopolyTypes::Star: co_await TurnTablePlay(landing); break;
        case LegoMonopolyTypes::CardEvent: co_await RandomCardsPlay(); co_return;  // it goes on when he takes it
        case LegoMonopolyTypes::Piece: co_await GachaMachinePlay(landing); break;
        case LegoMonopolyTypes::Artillery: co_await ArtilleryAnimationPlay(); break;
        default:
            if (landing.owed) co_await ShowPrize(landing.prize, landing.owed);
    }
    Rules().SetPlaying(false);
}

Routine LegoMonopolyManagerCom::ShowPrize(PropInfo prize, int owed) {
    Ref<GetNewGemPanel> panel = GetNewGemPanel::OpenPanel(ePropId(prize.PropId), prize.GetBigPropNum(), false);
    co_await Until([&panel] { return !panel || panel->IsLeaving(); });
    OwedRewards::Pay(owed);
}

// ---------------------------------------------------------------- the cannon
Routine LegoMonopolyManagerCom::ArtilleryAnimationPlay() {
    constexpr float Barrel = 0.76f, FlyTime = 0.55f, ChestOpens = 1.1f;
    constexpr const char *Rest = "Model_Cannon_Animation_1", *Up = "Model_Cannon_Animation_2", *Fire = "Model_Cannon_Animation_3", *Down = "Model_Cannon_Animation_4";
    auto* cannon = Need<ClipPlayer>(&Node(0).Part(), "Look");
    GameObject* mouth = Need<GameObject>(&Node(0).Part(), "Look/Barrel/Mouth");
    Watch("ArtilleryCamera");
    co_await Seconds(ComeCloser);
    cannon->Play(Up);
    co_await Seconds(cannon->Length(Up));
    while (Rules().RemainedArtilleryBullet() > 0) {
        Watch("ArtilleryCamera");
        cannon->Play(Fire);
        co_await Seconds(Barrel * cannon->Length(Fire));
        PlaySound("Events/LegoLand/Shoot");
        Watch("ArtilleryBulletCamera");
        GameObject* pearl = Need<GameObject>(bullet.Get(), "Pearl");
        GameObject* way = Need<GameObject>(bullet.Get(), "BulletPath");
        pearl->SetPosition(mouth->Position());
        pearl->SetActive(true);
        std::vector<Vector3> points{mouth->Position(), way->Child(0)->Position(), way->Child(1)->Position()};
        Tweens::Path(pearl, points, FlyTime, {.faces = true}).SetEase(Ease::Linear);
        co_await Seconds(FlyTime);
        pearl->SetActive(false);
        Need<GameObject>(bullet.Get(), "Hit")->SetActive(true);
        Need<Particles>(bullet.Get(), "Hit")->Play();

        bool isLast = LegoLandModel::Inst().CurrentBossHealth() < 2;
        float dying = isLast ? bossManager->Death() : 0;
        if (isLast) {
            bossManager->PlayChestOpenAnimation(true);
            co_await Seconds(ChestOpens);
        }
        int gems = Rules().ArtilleryAttack();
        if (gems == 0) {
            co_await Seconds(bossManager->Hit());
            continue;
        }
        PropInfo prize = PropInfo::GetNew(int(ePropId::Gem), gems);
        int owed = OwedRewards::Add(prize, true, 0);
        co_await Seconds(std::max(dying - ChestOpens, 0.0f) + 0.2f);
        co_await ShowPrize(prize, owed);
        bossManager->PlayChestOpenAnimation(false);
        bossManager->UpdateCurrentBossInfo();
        co_await Seconds(bossManager->Born());
    }
    cannon->Play(Down);
    cannon->Queue(Rest);
    Watch(nullptr);
}

// ---------------------------------------------------------------- the other corners
Routine LegoMonopolyManagerCom::TurnTablePlay(LegoLanding landing) {
    Watch("TurntableCamera");
    co_await Seconds(ComeCloser);
    turntable->OnGetTurntableValueIndex(landing.segment);
    co_await Seconds(turntable->Duration());
    co_await ShowPrize(landing.prize, landing.owed);
    turntable->PlayStopAnimation();
    Watch(nullptr);
}

static Routine PlayOnce(ClipPlayer& clips, std::string clip, std::string rest) {
    clips.Play(clip);
    clips.Queue(rest);
    co_await Seconds(clips.Length(clip));
}

Routine LegoMonopolyManagerCom::RandomCardsPlay() {
    Watch("RandomCardsCamera");
    co_await Seconds(ComeCloser);
    PlaySound("Events/LegoLand/DrawCard");
    co_await PlayOnce(*Need<ClipPlayer>(randomCard.Get()), "Model_RandomCard_Animation_2", "Model_RandomCard_Animation_1");
    LegoLandMonopolyPanel::AddEventPanel(Rules().Card(), {this, &LegoMonopolyManagerCom::OnCardTaken});
    Watch(nullptr);
}

void LegoMonopolyManagerCom::OnCardTaken() {
    Rules().GetCardRewards();
    play_.Stop();
    if (Rules().OwedSquares() > 0) play_ = ChessMove(0);
    else Rules().SetPlaying(false);
}

// Several figures are shown one after the other.
Routine LegoMonopolyManagerCom::GachaMachinePlay(LegoLanding landing) {
    Watch("GachaMachineCamera");
    co_await Seconds(ComeCloser);
    for (size_t i = 0; i < landing.tokens.size(); ++i) {
        PlaySound("Events/LegoLand/GachaMachine");
        co_await PlayOnce(*Need<ClipPlayer>(gachaMachine.Get()), "Mesh_GachaMachine_Animation_2", "Mesh_GachaMachine_Animation_1");
        using Data = GetNewGemPanel::NewGemPanelData;
        LegoLandTokenModel* token = landing.tokens[i].Get();
        Ref<GetNewGemPanel> panel = token ? GetNewGemPanel::OpenPanel(Data::GetNewItemUnlockPanelData(Localized("Common_GetRewards"), token->Name(), token->Picture(true)))
                                          : GetNewGemPanel::OpenPanel(ePropId::LegoLandBlocks, LegoLandSystem::BlocksForFigure, false);
        co_await Until([&panel] { return !panel || panel->IsLeaving(); });
    }
    Watch(nullptr);
}
