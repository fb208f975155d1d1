#pragma once
// The kinds of squares on the park's board, and the cards that are drawn there. Templates of the squares and texts of the cards are found
// by these names.
#include "engine/data/EnumNames.h"

enum class LegoMonopolyTypes {
    None, LittleCash, MiddleCash, BigCash, FreePackage, HyperPackage, LittleLego, MiddleLego, BigLego, NextDoubleReward, NextTripleReward, Star, CardEvent,
    Piece, Artillery,
};
enum class LegoMonopolyCards { Advance10, Advance5, Next4Dice, DoubleMoney };

// A square of the board. `Index` is its number, from 1.
template <class T>
struct LegoMonopolyPartModel {
    int Index = 0;
    T RewardType{};
    bool operator==(const LegoMonopolyPartModel&) const = default;
    std::string ToString() const { return fmt::format("Index:{},RewardType:{}", Index, EnumName(RewardType)); }
};
