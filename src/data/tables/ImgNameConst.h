/*
 * Collects sprite names as compile-time constants, so that code refers to a picture by a name or a
 * list position instead of repeating its path. A name with {0} is a pattern: the user must put a
 * number in its place before loading, as "Order/order_blue_{0}" with 2 becomes
 * "Order/order_blue_2". In the lists the position carries the meaning, so a new entry in the
 * middle would shift the pictures after it. Some entries are empty texts that keep a position
 * filled; test for them before loading. Indexing with [] does not check the range.
 */
#pragma once
// Names of sprites, single and in lists.
#include <array>

namespace ImgNameConst {
// ---- single sprites
constexpr const char *MissionMainTask = "Mission/reward_main", *MissionNormalTask = "Mission/reward_cash",
                     *MissionCompleteBg = "Mission/bg_mission_gift_orange", *MenuBtnSelect_machine = "Machine/upgrade_sort_bg_blue",
                     *MenuBtnUnSelect_machine = "Machine/upgrade_sort_bg_dis", *UpgradeTypeIcon = "Machine/ic_upgrade_machine",
                     *EvolveTypeIcon = "Machine/ic_increase_speed", *UpgradeTypeBtnImg = "Common/btn_upgrade_green",
                     *EvolveTypeBtnImg = "Common/btn_upgrade_purple", *DisBtnImg = "Common/btn_upgrade_dis",
                     *MissionDisBtn = "Mission/btn_mission_dis", *orderBtnBgGreen = "Common/btn_order_green",
                     *orderBtnBgDis = "Common/btn_order_dis", *Reward_gem = "Mission/reward_dem", *Reward_Money = "Mission/reward_money",
                     *RewardLight_blue = "Shop/reward_bg", *RewardLight_Gold = "GiftBag/package_chest_light",
                     *BtnBgBlue = "Common/btn_shop_blue", *MenuBtnSelect_manager = "Common/mananger_tab_blue",
                     *MenuBtnUnSelect_manager = "Common/mananger_tab_dis", *PotatoUrl = "Common/ic_potato_0{0}",
                     *OrderIconUrl = "Order/order_blue_{0}", *SeniorOrderIconUrl = "Order/order_purple_{0}",
                     *FieldUrl = "Common/pic_field", *FieldDisUrl = "Common/pic_field_dis",
                     *HarvestIconUrl = "MachineVechicles/pic_vehicles_01", *TransportAddIconUrl = "MachineVechicles/pic_vehicles_03_Add",
                     *CenterMachineIconUrl = "Work/pic_big_machine", *Card_upgrade_green = "ManagerTC/card_upgrade_green",
                     *Card_upgrade_blue = "ManagerTC/card_upgrade_blue", *Card_SpeedIcon = "ManagerTC/ic_speed_blackborder",
                     *Card_ManagerBuffTime = "ManagerTC/manager_buff_time", *RateUsSmile = "RateUs/face_{0}_star", *Star = "RateUs/star",
                     *StarGray = "RateUs/star_grey", *BtnBlue = "RateUs/btn_blue", *BtnOrange = "RateUs/btn_orange",
                     *ChapterBg_White = "Map/bg_world_white", *ChapterBg_Blue = "Map/bg_world_darkblue",
                     *ChapterCircleIcon = "Map/region_{0}", *DefaultCircleIcon = "Map/world_None", *RewardCircleIcon = "Map/world_chest",
                     *NoadTicketIcon = "Common/ic_couponx1", *AdIcon = "Common/ic_ad", *OrderIcon = "Main/ic_order",
                     *PointIcon = "Common/ic_build_blackborder", *NomarlGiftIcon = "GiftBag/package_chest_big",
                     *MainGiftIcon = "GiftBag/package_chest_white", *RestaurantCommonProduct = "Common/rest_common_product";

// Valid positions are 0 to 2, and there is no empty entry in front, unlike in the buff lists
// below.
inline constexpr std::array<const char*, 3> MissionIcon{
    "Mission/ic_task", "Mission/ic_task_money", "Mission/ic_task_dem"};
// Has two entries, so a state used as index must be 0 for blue or 1 for yellow.
inline constexpr std::array<const char*, 2> MissionProgress{
    "Main/ic_task_bg_blue", "Main/ic_task_bg_yellow"};
// The next three lists are indexed by BuffType.
inline constexpr std::array<const char*, 3> BuffIcon{
    "", "Main/ic_buff_speed_up", "Main/ic_buff_double_profit"};
// Runs parallel to BuffIcon. Index 1 pairs the speed-up icon with the red background, and index 2
// pairs the double-profit icon with the purple one. Entry 0 is empty so that the enum value can be
// used directly, without subtracting 1.
inline constexpr std::array<const char*, 3> BuffBg{
    "", "Main/ic_buff_bg_red", "Main/ic_buff_bg_purple"};
// The third parallel list: index 1 gives the red light and index 2 the other one. A new buff needs
// an entry at the same position in all three lists, or one of them is read past its end.
inline constexpr std::array<const char*, 3> BuffLight{
    "", "Main/ic_buff_bg_light_red", "Main/ic_buff_bg_light"};
// The numbers in the names go 01, 03, 05, so index 1 means "Shop/dem_03". Do not build the name
// from the index.
inline constexpr std::array<const char*, 3> LoginActivityGem{
    "Shop/dem_01", "Shop/dem_03", "Shop/dem_05"};
// The next two lists are indexed by ePropId - 1.
inline constexpr std::array<const char*, 25> ItemIconUrl{
    "Common/ic_money_blackborder", "Common/ic_star_blackborder", "Common/ic_dem_blackborder", "Common/ic_coupon", "Common/chest_01",
    "Shop/chest_02", "Shop/chest_03", "Common/ic_potato_01", "Common/ic_potato_02", "Common/ic_potato_03", "Common/MergeAddGem",
    "Common/ic_potato_05", "Common/ic_potato_box", "", "15", "", "", "", "", "ManagerTC/conveyor_belt", "Common/preview_supermarket",
    "Common/preview_dining", "Common/ic_sail_coin", "", "25"};
// Shorter than ItemIconUrl: 16 entries against 25, so a prop id above 16 has a small icon entry
// but would be out of range here. Id 4 is at index 3 and gives "Shop/coupon_02". Ids 14 and 16
// have an empty name.
inline constexpr std::array<const char*, 16> ItemBigIconUrl{
    "Shop/cash_02", "Shop/star_02", "Shop/dem_02", "Shop/coupon_02", "Common/chest_01", "Shop/chest_02", "Shop/chest_03",
    "Common/ic_potato_01", "Common/ic_potato_02", "Common/ic_potato_03", "Common/ic_potato_04", "Common/ic_potato_05",
    "Common/ic_potato_box", "", "Common/ic_build_blackborder", ""};
// Indexed by ShopItemType - 1; "" or a number for types without a section.
inline constexpr std::array<const char*, 39> ShopItemIconUrl{
    "Common/ic_money_blackborder", "Common/ic_star_blackborder", "Common/ic_dem_blackborder", "Common/ic_money_blackborder",
    "Common/chest_01", "Common/ic_money_blackborder", "Common/ic_coupon", "", "", "10", "", "", "Common/ic_village_coin",
    "TownBusinessPartner", "TownBuildingDebris", "TownManagerCard", "", "", "", "Common/ic_dice", "Common/ic_sapphire",
    "Common/ic_aquarium_coin", "", "", "Common/ic_ticket_christmas", "Common/ic_money_christmas", "", "Common/ic_dice_lego",
    "Common/ic_battery_lego", "Common/ic_money_lego", "", "", "33", "Common/ic_blocks_lego", "35", "Common/ic_ticket_netfish",
    "Common/ic_pearl", "", ""};
// Index 0 is the blue title and index 1 the purple one. The two pictures lie in different folders,
// so the path cannot be put together from the colour alone.
inline constexpr std::array<const char*, 2> OrderTitleBgImg{
    "Common/title_order_blue", "Order/title_order_purple"};
// Several positions share a picture on purpose of the index: 3 to 6 all use the chest title, and
// 2, 7 and 8 the diamond title. Removing the repeats would shift the later entries and leave the
// highest indexes out of range.
inline constexpr std::array<const char*, 9> ShopNodeTitleBg{
    "Shop/shop_title_cash", "Shop/shop_title_star", "Shop/shop_title_diamond", "Shop/shop_title_chest", "Shop/shop_title_chest",
    "Shop/shop_title_chest", "Shop/shop_title_chest", "Shop/shop_title_diamond", "Shop/shop_title_diamond"};
// At present, no code uses this list and the next two. They are ordered by processing step, from washing to packing.
inline constexpr std::array<const char*, 4> MachineIconAndBg{
    "MachineVechicles/pic_washing_machine_0{0}", "MachineVechicles/pic_slicing_machine_0{0}", "MachineVechicles/pic_frying_machine_0{0}",
    "MachineVechicles/pic_packing_machine_0{0}"};
// Matches MachineIconAndBg entry by entry, with "_dis" after the number. The 0 before {0} is a
// fixed character, so 3 gives "_03_dis", while 10 would give "_010_dis".
inline constexpr std::array<const char*, 4> MachineIconAndBg_dis{
    "MachineVechicles/pic_washing_machine_0{0}_dis", "MachineVechicles/pic_slicing_machine_0{0}_dis",
    "MachineVechicles/pic_frying_machine_0{0}_dis", "MachineVechicles/pic_packing_machine_0{0}_dis"};
// Same order of steps as the two lists above, but from the MachineIcon folder. The number is
// filled in the same way, after a fixed 0.
inline constexpr std::array<const char*, 4> MachineIcon{
    "MachineIcon/washing_machine_0{0}", "MachineIcon/slicing_machine_0{0}", "MachineIcon/frying_machine_0{0}",
    "MachineIcon/packing_machine_0{0}"};
// Entry 0 is empty, so real pictures start at 1. Some are shared: 1 and 5 use the same star, and 7
// to 9 the same supermarket, so a picture does not tell which index it came from.
inline constexpr std::array<const char*, 10> eAdvancedModelImg{
    "", "ManagerTC/manager_order_star", "ManagerTC/ic_data_outputPlus", "ManagerTC/conveyor_belt", "ManagerTC/manager_order_profit",
    "ManagerTC/manager_order_star", "ManagerTC/manager_order_time", "ManagerTC/manager_supermarket", "ManagerTC/manager_supermarket",
    "ManagerTC/manager_supermarket"};
// Not a small copy of eAdvancedModelImg. It has 7 entries against 10, so indexes 7 to 9 are valid
// there but out of range here, and the same index may show another subject: 2 is a clock-style
// "ic_time" here and "ic_data_outputPlus" there.
inline constexpr std::array<const char*, 7> eAdvancedModelImgMini{
    "", "Common/ic_star_blackborder", "Order/ic_time", "Common/ic_potato_box", "Common/ic_money_blackborder",
    "ManagerPanel/manager_buff_time", "Common/ic_build_blackborder"};
// Indexed by a manager's rarity.
inline constexpr std::array<const char*, 3> CardQuality{
    "ManagerTC/ic_card_blue", "ManagerTC/ic_card_purple", "ManagerTC/ic_card_yellow"};
// This list and the next two belong together by position: index 0 gives light01, bg_01 and
// title_01. Use one index for all three, from 0 to 2.
inline constexpr std::array<const char*, 3> GiftBagLight{
    "Shop/package_chest_light01", "Shop/package_chest_light02", "Shop/package_chest_light03"};
// Keep its length equal to that of GiftBagLight and GiftBagTitle when a style is added.
inline constexpr std::array<const char*, 3> GiftBagBg{
    "Shop/package_bg_01", "Shop/package_bg_02", "Shop/package_bg_03"};
// The number in the name is the index plus 1, so index 2 is "Shop/package_title_03".
inline constexpr std::array<const char*, 3> GiftBagTitle{
    "Shop/package_title_01", "Shop/package_title_02", "Shop/package_title_03"};
// At present, no code uses this list.
inline constexpr std::array<const char*, 12> MachineCircleIcon{
    "Map/world_machine_washing", "Map/world_machine_slicing", "Map/world_machine_frying", "Map/world_machine_packing",
    "Map/world_machine_washing", "Map/world_machine_slicing", "Map/world_machine_frying", "Map/world_machine_packing",
    "Map/world_machine_washing", "Map/world_machine_slicing", "Map/world_machine_frying", "Map/world_machine_packing"};
// The empty entry 0 puts the four pictures at 1 to 4. A number that counts from 0 needs 1 added
// first; otherwise its first value gives the empty name and the others the picture before the
// intended one.
inline constexpr std::array<const char*, 5> MarketCircleIcon{
    "", "Market/ic_profit", "Market/ic_upgrade_capacity", "Market/ic_efficiency", "Market/ic_queue"};
// Unlike the list above, this one has no empty entry, so its four pictures are at 0 to 3. A number
// that counts from 1 needs 1 subtracted, or 4 would be past the end.
inline constexpr std::array<const char*, 4> NetFishUpgradeItemIcon{
    "Event/NetFish/ic_time_limit", "Event/NetFish/ic_fish_count", "Event/NetFish/ic_pulling_speed", "Event/NetFish/ic_reward_increase"};
}  // namespace ImgNameConst
