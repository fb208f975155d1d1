#pragma once
// Keys of texts, the names of the languages, and the form of a mail's link.
#include <array>

namespace ConstStr {
// Key of the title of each shop section, by ShopItemType - 1; "" or a number for types without a section.
inline constexpr std::array<const char*, 39> ShopNodeNameKey{
    "ShopPanel_CASH", "ShopPanel_STAR", "ShopPanel_DIAMOND", "ShopPanel_Exquisite", "ShopPanel_CHEST", "ShopPanel_VIPCLUB",
    "ShopPanel_Coupon", "OfflineManager_Name", "", "10", "", "", "Common_Cpoint", "TownBusinessPartner", "TownBuildingDebris",
    "TownManagerCard", "", "", "", "ShopPanel_AquariumDice", "ShopPanel_AquariumCrystal", "ShopPanel_AquariumMoney", "", "",
    "ShopPanel_ChristmasVoucher", "ShopPanel_ChristmasCash", "", "ShopPanel_LegoLandDice", "ShopPanel_LegoLandBattery",
    "ShopPanel_LegoLandCash", "", "", "33", "ShopPanel_LegoLandBlocks", "ShopPanel_AquariumDice", "ShopPanel_NetFishTicket",
    "ShopPanel_NetFishPearl", "", ""};
constexpr const char *DefaultChapterName = "MapPanel_DefaultChapterName", *DefaultChapterDesc = "MapPanel_DefaultChapterDesc",
                     *MailUrl = "mailto:{0}?subject={1}", *ShopPanel = "ShopPanel_{0}", *ShopPanel_Desc = "ShopPanel_{0}_Desc";
// Names of the languages, by SystemLanguage.
inline constexpr std::array LanguageStr{
    "Afrikaans", "اللغة العربية", "Euskara", "Беларуская мова", "Български", "Català", "简体中文", "Čeština", "Dansk", "Nederlands",
    "English", "Eesti", "Føroyskt", "Suomi", "Français", "Deutsch", "Ελληνικά", "Hebrew", "Magyar", "Íslenska", "Indonesia", "Italiano",
    "日本語", "한국어", "Latviešu valoda", "Lìgure", "Norsk", "Polski", "Português", "Română", "Русский", "SerboCroatian", "Slovenčina",
    "Slovenščina", "Español", "Svenska", "ไทย", "Türkçe", "Українська", "Tiếng Việt", "简体中文", "繁體中文", "Unknown"};
}  // namespace ConstStr
