#pragma once
// VIPs and other things that give something for a video.
enum class EVipType {
    VipShip, Chest, MarketCash, Helicopter, TownPuffer, AquariumCoin, AquariumDice, ChristmasVip, LegoLandCoin, LegoLandDice, NetFishPearl,
};
