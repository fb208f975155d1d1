#pragma once
// A manager's level, cards, prices and skills, based on the manager's record and row. ManagerMusterModel groups managers for the panels.
#include <memory>

#include "data/records/ManagerInfo.h"
#include "data/tables/HarbourRows.h"
#include "framework/AppStatic.h"
#include "models/CostRes.h"

class SkillModel {
public:
    SkillModel(int id, int unlocklv, int lv, int maxlv);
    ::SkillType SkillType() const { return _type; }
    int Lv() const { return _lv; }
    int UnlockLv() const { return _unlockLv; }
    const std::string& Icon() const { return _data->Icon; }
    const std::string& Name() const { return _data->Name; }
    bool IsMaxLv() const { return _lv >= _maxLv; }
    void SetLv(int lv) { _lv = lv; }
    float GetParam(int level) const;
    std::string GetDesc(int lv) const;
    std::string Describe(float value) const;  // the skill's description with this value
    std::string GetNextDesc(int lv) const { return GetDesc(lv); }

private:
    const SkillData* _data;
    ::SkillType _type;
    int _lv, _unlockLv, _maxLv;
};

class ManagerModel : public Tracked {
public:
    static constexpr const char* ManagerAvatar = "avatar_{0}";
    explicit ManagerModel(ManagerInfo& info);

    int GetId() const { return _info.id; }
    int GetLv() const { return _info.lv; }
    bool IsUnlocked() const { return _info.usedCardNum > 0; }
    int GetUnusedCardNum() const { return _info.unusedCardNum; }
    int GetusedCardNum() const { return _info.usedCardNum; }
    void SetUnusedCardNum(int n);
    void SetUsedCardNum(int n);  // the first used card unlocks the manager and sends OnUnlockManager
    void SetLv(int lv);
    bool IsAutoOrder() const { return _info.autoOrder; }
    void SetAutoOrder(bool value) { _info.autoOrder = value; }

    const std::string& GetName() const { return _data->Name; }
    const std::string& GetModelName() const { return _data->ModelName; }
    int GetStar() const { return _data->Star; }
    int GetManagerType() const { return _data->ManagerType; }
    eManagerType Type() const { return eManagerType(_data->ManagerType); }
    int GetPositionId() const { return _data->PositionId; }
    std::string GetStarStr() const { return GetStarStr(GetStar()); }
    static std::string GetStarStr(int star);
    std::string GetCard() const { return "ManagerAtlas/card_" + _data->Name; }
    std::string GetCardDis() const { return ""; }
    std::string GetCardDisMat() const { return "Custom_UI-Gray"; }
    const std::vector<SkillModel>& GetSkills() const { return _skills; }
    const std::vector<SkillModel>& GetAdvSkills() const { return _advSkill; }
    int GetManagerAdvModel() const;  // index of the manager's icon in ImgNameConst::eAdvancedModelImg

    bool IsWareHouseManager() const;
    bool IsNormalManager(bool containSailingAdventure, bool containClick) const;
    bool IsGameTypeManager(GameType type) const;
    eMachineType GetMachineType() const { return Type() == eManagerType::Machiem ? GetMachineTypeById() : eMachineType::None; }
    eMachineType GetMachineTypeById() const { return eMachineType((GetPositionId() - 10000) / 100 + 1); }
    SpecialSeafoodType GetChristmasSeafoodType() const {
        return Type() == eManagerType::ChristmasMachine ? GetChristmasSeafoodTypeById() : SpecialSeafoodType::Mussel;
    }
    SpecialSeafoodType GetChristmasSeafoodTypeById() const { return SpecialSeafoodType((GetPositionId() - 20000) / 100); }

    // ---- the next level
    int GetUpgradeCard(int lv) const;
    int GetCurrentUpgradeCard() const { return GetUpgradeCard(GetLv()); }
    bool IsCardEnough() const;  // enough cards for the next level; false at the highest level
    // Whether the player has the cards and the price of the next level.
    bool CanUpgrade() const;
    bool IsFull() const;  // the player has the cards of all levels
    eRes UpgradeCurrency() const;
    CostRes GetUpgradeCost(int lv) const;  // an amount of UpgradeCurrency()
    CostRes GetCurrentUpgradeCost() const { return GetUpgradeCost(GetLv()); }

    // ---- values of the skills
    float GetCurrentAddPlus() const { return GetAddPlusByLv(GetLv()); }
    float GetAddPlusByLv(int lv) const { return GetParamBySkillType(SkillType::Outputplus, lv); }
    float GetCurrentSpdPlus() const { return GetSpdPlusByLv(GetLv()); }
    float GetCarrySpeed() const { return GetSpdPlusByLv(GetLv()); }
    float GetSpdPlusByLv(int lv) const { return GetParamBySkillType(SkillType::CarrySpeedPlus, lv); }
    int GetCurrentWareHouse() const { return GetWareHouseByLv(GetLv()); }
    int GetWareHouseByLv(int lv) const { return int(GetParamBySkillType(SkillType::TransSpeedPlus, lv)); }
    float GetTransSpeed() const { return GetParamBySkillType(SkillType::TransSpeedPlus, GetLv()); }
    float GetCurrentOrderGap() const { return GetOrderGap(GetLv()); }
    float GetOrderGap(int lv) const { return GetParamBySkillType(SkillType::OrderGap, lv); }
    int GetCurrentAutoOrder() const { return GetAutoOrder(GetLv()); }
    int GetCarryNum() const { return GetAutoOrder(GetLv()); }
    int GetAutoOrder(int lv) const { return int(GetParamBySkillType(SkillType::CarryNum, lv)); }
    float GetCurrentSpeed() const { return GetSpeed(GetLv()); }
    float GetShipSpeed() const { return GetSpeed(GetLv()); }
    float GetSpeed(int lv) const { return GetParamBySkillType(SkillType::ShipSpeed, lv); }
    float GetSellPlus() const { return GetParamBySkillType(SkillType::SellPlus, GetLv()); }
    int GetClickNum() const { return int(GetParamBySkillType(SkillType::ClickNum, GetLv())); }
    int GetCarryPorterNum() const { return int(GetParamBySkillType(SkillType::CarryPorterNum, GetLv())); }
    int GetShipFishExtraNumCapacity() const { return int(GetParamBySkillType(SkillType::ShipFishExtraNum, GetLv())); }
    float GetCurrentLvAdvanced(SkillType skillType) const { return GetAdvParamBySkillType(skillType, GetLv()); }
    int GetCurrentLvAdvancedProperties(SkillType skillType) const { return GetAdvancedProperties(skillType, GetLv()); }
    int GetAdvancedProperties(SkillType skillType, int lv) const { return int(GetAdvParamBySkillType(skillType, lv)); }
    bool IsSkillUnlock(SkillType skillType) const;

    // The order of managers in the panels: first those with enough cards for the next level, then those that the player owns, then by id.
    static int Compare(const ManagerModel& x, const ManagerModel& y);

private:
    float GetParamBySkillType(SkillType skillType, int lv) const;
    float GetAdvParamBySkillType(SkillType skillType, int lv) const;
    ManagerInfo& _info;
    const ManagerData* _data;
    std::vector<SkillModel> _skills, _advSkill;
};

class ManagerMusterModel {
public:
    using List = std::shared_ptr<std::vector<ManagerModel*>>;
    explicit ManagerMusterModel(ManagerModel* manager);
    explicit ManagerMusterModel(List managers);  // shares the list with the caller
    eManagerType ManagerType;
    std::string Star;
    std::vector<ManagerModel*>& Managers();  // sorts the list with Compare() first
    void SetManagers(List managers) { _managers = std::move(managers); }

private:
    List _managers;
};
