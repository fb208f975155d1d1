#pragma once
// Visitors who give something for a video, and the other things that do.
enum class EVipType {
    VipShip, Chest, MarketCash, Helicopter, TownPuffer, AquariumCoin, AquariumDice, ChristmasVip, LegoLandCoin, LegoLandDice, NetFishPearl,
};
