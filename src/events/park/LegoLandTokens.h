#pragma once
// The figures that can hop round the park's board: which ones the player has, which one he plays, and what they bring together. Each has
// a row of its own that says how it is had: drawn on the board, bought, from a pack, or there from the start.
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/time/Callback.h"

class LegoLandTokens;
struct LegoLandInfo;
struct LegoTokens;

class LegoLandTokenModel : public Tracked {
public:
    enum class Access { Extraction = 1, Iap, Free, Pack };
    enum class Ability { MachineIncome = 1, LegoBlockAddition, CustomerRefresh, None, Total };
    static constexpr const char* NamePrefix = "LegoLandTokenName_{}";
    LegoLandTokenModel(const LegoTokens& data, const LegoLandTokens& landModel) : _data(data), _legoLandModel(landModel) {}
    int Id() const;
    const std::string& RowName() const;  // of its model on the board
    std::string Name() const;
    Access AccessType() const;
    Ability AbilityType() const;
    float BuffValue() const;
    int Probability() const;  // of its row; the board draws all alike
    bool IsUnlock() const;
    std::string Picture(bool isUnlocked) const;
    // Below 0 when x comes first: those that he lacks before those he has, each by their numbers. None comes first of all.
    static int Compare(const LegoLandTokenModel* x, const LegoLandTokenModel* y);

private:
    const LegoTokens& _data;
    const LegoLandTokens& _legoLandModel;
};

// This side of LegoLandModel.
class LegoLandTokens {
public:
    using Ability = LegoLandTokenModel::Ability;
    Signal<LegoLandTokenModel&> onTokenUnlocked;
    Signal<int> onCurrentTokenChanged;
    Signal<> onTokenBuffUpdate;

    const std::vector<std::unique_ptr<LegoLandTokenModel>>& GetAllLegoLandTokenModel() const { return tokenModels; }
    std::vector<LegoLandTokenModel*> GetAllLockedTokensList() const;
    LegoLandTokenModel* GetTokenModel(int id) const;

    void UnlockToken(LegoLandTokenModel* model);
    void GiveBackBought();                // what he paid for is his in each round
    bool IsTokenUnlocked(int id) const;
    void SetTokenShowed(int id);          // the player has looked at it
    bool IsTokenHasShowed(int id) const;  // true for one that still waits for that, whatever the name says
    bool HasUnlockButNotShowToken() const;

    LegoLandTokenModel& CurrentToken() const;
    void SetCurrentToken(int targetId);  // nothing for one that he hasn't
    bool IsSelectToken(int id) const { return CurrentToken().Id() == id; }

    float GetBuffValue(Ability ability) const;  // of all that he has

protected:
    void UpdateInfo(LegoLandInfo& record);

private:
    void UpdateTokenBuffMap(LegoLandTokenModel* model);  // with one more; none: all anew
    void AddBuffValueToMap(const LegoLandTokenModel& tokenModel);
    LegoLandInfo* info_ = nullptr;
    const LegoTokens* rows_ = nullptr;  // for which the figures were made
    std::vector<std::unique_ptr<LegoLandTokenModel>> tokenModels;
    std::map<Ability, float> _tokensBuffMap;
};
