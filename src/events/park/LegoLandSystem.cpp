#include "events/park/LegoLandSystem.h"

#include "core/EvtDispatcher.h"
#include "core/ExpansionMethod.h"
#include "core/NumberUtils.h"
#include "data/records/LegoLandInfo.h"
#include "events/park/LegoLandModel.h"
#include "events/shared/MonopolyTurntable.h"
#include "models/DataStatic.h"
#include "models/OwedRewards.h"
#include "models/PlayerModel.h"
#include "models/neighbours/IPanels.h"

using T = LegoMonopolyTypes;
using Cards = LegoMonopolyCards;

const std::array<T, LegoLandSystem::Squares> LegoLandSystem::Map{
    T::Artillery, T::LittleCash, T::FreePackage, T::MiddleLego, T::BigCash,    T::NextDoubleReward, T::LittleCash,   T::FreePackage,  T::MiddleCash,  T::LittleLego,
    T::CardEvent, T::BigCash,    T::LittleCash,  T::FreePackage, T::LittleCash, T::NextTripleReward, T::HyperPackage, T::MiddleCash,   T::BigCash,     T::LittleLego,
    T::Star,      T::LittleCash, T::BigLego,     T::FreePackage, T::MiddleCash, T::NextDoubleReward, T::BigCash,      T::HyperPackage, T::MiddleLego,  T::LittleLego,
    T::Piece,     T::HyperPackage, T::LittleCash, T::MiddleLego, T::LittleLego, T::NextTripleReward, T::MiddleCash,   T::BigCash,      T::FreePackage, T::HyperPackage,
};

LegoLandSystem& LegoLandSystem::Inst() { return Context::Of<LegoLandSystem>(); }
LegoLandInfo& LegoLandSystem::Info() { return LegoLandModel::Inst().Info(); }

static T TypeAt(int square) { return LegoLandSystem::Map[size_t(square % LegoLandSystem::Squares)]; }
static PlayerModel& Player() { return *DataStatic::player(); }

// ---------------------------------------------------------------- throwing
int LegoLandSystem::NumberOfThrows() const { return Info().numberOfThrows; }
int LegoLandSystem::DicePlayTimes() const { return Info().dicePlayedTimes; }
int LegoLandSystem::DiceMagnification() const { return std::clamp(Info().nextDiceMagnification, 1, 2); }

float LegoLandSystem::WeightOf(int total) const { return GetMonopolyRewardProbability(TypeAt(GetCurrentPlayerIndex() + total)); }

// While the next reward is multiplied, nobody lands where nothing could be.
float LegoLandSystem::GetMonopolyRewardProbability(T type) {
    bool isMultiplied = Info().nextRewardsMagnification > 1;
    switch (type) {
        case T::NextDoubleReward:
        case T::NextTripleReward:
        case T::CardEvent: return isMultiplied ? 0 : 10;
        case T::Piece: return isMultiplied ? 0 : 8;
        case T::Artillery: return 7;
        case T::HyperPackage:
        case T::MiddleLego:
        case T::BigLego:
        case T::Star: return 10;
        default: return 15;
    }
}

void LegoLandSystem::Begin(int total) {
    LegoLandInfo& info = Info();
    info.owedSquares = total;
    ++info.dicePlayedTimes;
    info.nextDiceMagnification = 1;
    EvtDispatcher::Trigger(Events::OnLegoLandShowDiceReward, {false});
    Player().SetLegoLandDice(info.numberOfThrows - 1, false);  // stored with all of it
    LegoLandModel::Inst().RollDice();
}

// ---------------------------------------------------------------- walking
int LegoLandSystem::GetCurrentPlayerIndex() const { return Info().currentPlayerIndex; }
int LegoLandSystem::OwedSquares() const { return Info().owedSquares; }

bool LegoLandSystem::Step() {
    LegoLandInfo& info = Info();
    info.currentPlayerIndex = (info.currentPlayerIndex + 1) % Squares;
    --info.owedSquares;
    if (TypeAt(info.currentPlayerIndex) != T::Artillery || info.owedSquares < 1) return false;
    info.remainedArtilleryBullet = 1;
    return true;
}

LegoLanding LegoLandSystem::GetReward() {
    Step();
    LegoLandModel& park = LegoLandModel::Inst();
    LegoLandInfo& info = Info();
    info.owedSquares = 0;
    LegoLanding landing;
    landing.type = TypeAt(info.currentPlayerIndex);
    int times = std::max(info.nextRewardsMagnification, 1);
    auto coins = [&](float share, int least) {
        Owe(landing, ePropId::LegoLandMoney, std::max(NumberUtils::MultiFloat(park.GetAllIncome(), share), BigInteger(least)) * BigInteger(times));
    };
    auto blocks = [&](int count) {
        float bonus = park.tokens.GetBuffValue(LegoLandTokenModel::Ability::LegoBlockAddition);
        Owe(landing, ePropId::LegoLandBlocks, int(std::ceil((1 + bonus) * float(times) * float(count))));
    };
    auto cards = [&](ChestType pack) {
        for (int i = 0; i < times; ++i) Ask<IPanels>().OpenChest(pack);
    };
    switch (landing.type) {
        case T::LittleCash: coins(0.8f, 10); break;
        case T::MiddleCash: coins(2.4f, 30); break;
        case T::BigCash: coins(4, 50); break;
        case T::FreePackage: cards(ChestType::ShopPanel_LegoLandFREEGIFT); break;
        case T::HyperPackage: cards(ChestType::ShopPanel_LegoLandRAREGIFT); break;
        case T::LittleLego: blocks(20); break;
        case T::MiddleLego: blocks(50); break;
        case T::BigLego: blocks(100); break;
        case T::NextDoubleReward: info.nextRewardsMagnification = 2; break;
        case T::NextTripleReward: info.nextRewardsMagnification = 3; break;
        case T::Star: StarTurnTable(landing, times); break;
        case T::CardEvent: CardEventDrawCards(); break;
        case T::Piece:
            for (int i = 0; i < times; ++i) {
                landing.tokens.emplace_back(park.tokens.Draw());
                if (!landing.tokens.back()) Player().SetLegoLandBlocks(info.legoBlock + BlocksForFigure, false);
            }
            break;
        case T::Artillery: info.remainedArtilleryBullet = times; break;
        case T::None: throw std::out_of_range("a square without a kind");
    }
    bool isMultiplier = landing.type == T::NextDoubleReward || landing.type == T::NextTripleReward;
    if (!isMultiplier) info.nextRewardsMagnification = 1;
    EvtDispatcher::Trigger(Events::OnLegoLandShowRewardBubble, {isMultiplier ? info.nextRewardsMagnification : 0});
    Player().Save();
    return landing;
}

void LegoLandSystem::Owe(LegoLanding& landing, ePropId kind, const BigInteger& amount) {
    landing.prize = PropInfo::GetNew(int(kind), amount);
    if (amount <= std::numeric_limits<int>::max()) landing.prize = PropInfo::GetNew(int(kind), amount.ToInt());
    landing.owed = OwedRewards::Add(landing.prize, true, Player().GetCurrentNormalChapter()->GetId());
}

// ---------------------------------------------------------------- corners
void LegoLandSystem::StarTurnTable(LegoLanding& landing, int times) {
    landing.segment = MonopolyTurntable::Draw();
    float share = float(MonopolyTurntable::TurntableValueMap[size_t(landing.segment)] * times) * 0.4f;
    Owe(landing, ePropId::LegoLandMoney, std::max(NumberUtils::MultiFloat(LegoLandModel::Inst().GetAllIncome(), share), BigInteger(100)));
}

int LegoLandSystem::RemainedArtilleryBullet() const { return Info().remainedArtilleryBullet; }
int LegoLandSystem::ArtilleryAttack() {
    --Info().remainedArtilleryBullet;
    return LegoLandModel::Inst().HitCurrentBossOnce();
}

// The first card of an event is always the same.
void LegoLandSystem::CardEventDrawCards() {
    static const std::vector<Cards> all{Cards::Advance5, Cards::Advance10, Cards::DoubleMoney, Cards::Next4Dice};
    Info().owedCard = int(Info().cardPlayedTimes++ == 0 ? Cards::Advance5 : ExpansionMethod::GetRandomElement(all));
}
bool LegoLandSystem::OwesCard() const { return Info().owedCard >= 0; }
Cards LegoLandSystem::Card() const { return Cards(Info().owedCard); }

void LegoLandSystem::GetCardRewards() {
    if (!OwesCard()) return;
    LegoLandInfo& info = Info();
    switch (Cards(std::exchange(info.owedCard, -1))) {
        case Cards::Advance10: info.owedSquares = 10; break;
        case Cards::Advance5: info.owedSquares = 5; break;
        case Cards::Next4Dice:
            info.nextDiceMagnification = 2;
            EvtDispatcher::Trigger(Events::OnLegoLandShowDiceReward, {true});
            break;
        case Cards::DoubleMoney: Player().SetLegoLandMoney(Player().GetLegoLandMoney() * BigInteger(2), true); break;
    }
    Player().Save();
}

// ---------------------------------------------------------------- what was cut off
void LegoLandSystem::Settle() {
    if (int gems = LegoLandModel::Inst().CheckCurrentMonsterHealth()) Player().SetGem(Player().GetGem() + gems, false);
    while (OwedSquares() > 0 || OwesCard() || RemainedArtilleryBullet() > 0) {
        if (RemainedArtilleryBullet() > 0) {
            if (int gems = ArtilleryAttack()) Player().SetGem(Player().GetGem() + gems, false);
        } else if (OwesCard()) {
            GetCardRewards();
        } else if (OwedSquares() > 1) {
            Step();
        } else {
            OwedRewards::Pay(GetReward().owed);
        }
    }
    SetPlaying(false);
}
