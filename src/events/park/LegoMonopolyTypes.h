#pragma once
// What lies on the squares of the park's board, and the cards that are drawn there. By these names the squares' templates and texts are found.
#include "engine/data/EnumNames.h"

enum class LegoMonopolyTypes {
    None, LittleCash, MiddleCash, BigCash, FreePackage, HyperPackage, LittleLego, MiddleLego, BigLego, NextDoubleReward, NextTripleReward, Star, CardEvent,
    Piece, Artillery,
};
enum class LegoMonopolyCards { Advance10, Advance5, Next4Dice, DoubleMoney };

// A square: its number, from 1, and its kind.
template <class T>
struct LegoMonopolyPartModel {
    int Index = 0;
    T RewardType{};
    bool operator==(const LegoMonopolyPartModel&) const = default;
    std::string ToString() const { return fmt::format("Index:{},RewardType:{}", Index, EnumName(RewardType)); }
};
