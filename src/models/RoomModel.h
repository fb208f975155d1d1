#pragma once
// A room of a chapter's factory with its machines and wharves, and the price of unlocking it.
#include <memory>

#include "models/MachineModel.h"
#include "models/WharfModel.h"

// Coins and stars. If one price has more coins and the other has more stars, both >= and <= are false.
struct RoomUnlcokCost {
    BigInteger Money;
    int Star = 0;
    friend bool operator>=(const RoomUnlcokCost& a, const RoomUnlcokCost& b) { return a.Money >= b.Money && a.Star >= b.Star; }
    friend bool operator<=(const RoomUnlcokCost& a, const RoomUnlcokCost& b) { return b >= a; }
    friend bool operator==(const RoomUnlcokCost& a, const RoomUnlcokCost& b) { return a.Money == b.Money && a.Star == b.Star; }
};

class RoomModel : public Tracked {
public:
    explicit RoomModel(RoomInfo& roomInfo);
    virtual void UpdateInfo();  // creates new models for the record's machines and wharves
    // Removes the machines and wharves that the first chapter doesn't have, although the tables list them. Does nothing in other chapters.
    void ClearExtraInfo();

    int ChapterId() const { return roomData->ChapterId; }
    const std::vector<std::unique_ptr<MachineModel>>& GetAllMachines() const { return Machines; }
    const std::vector<std::unique_ptr<WharfModel>>& GetAllWharfModel() const { return Wharfs; }
    WharfModel* GetWharfModelById(int id) const;
    MachineModel* GetMachineById(int id) const;  // id is that of the machine's row
    std::vector<EmptyCaseInfo>& GetMainEmptyCasesInfos() { return roomInfo.MainEmptyCases; }
    std::vector<EmptyCaseInfo>& GetEndEmptyCasesInfos() { return roomInfo.EndEmptyCases; }
    void SetEndEmptyCasesInfo(std::vector<EmptyCaseInfo> cases) { roomInfo.EndEmptyCases = std::move(cases); }
    bool GetUnlock() const { return roomInfo.IsUnlock; }
    void SetUnlock(bool value) { roomInfo.IsUnlock = value; }
    int GetRoomId() const { return roomInfo.RoomId; }
    RoomUnlcokCost GetUnlockCost() const;  // throws if the row doesn't contain two amounts
    int GetCurrentRoomValuePercent() const { return roomData->Bonus; }
    const std::string& GetRoomName() const { return roomData->Name; }
    const std::string& GetRoomDes() const { return roomData->RoomInfo; }
    int GetUnlockNeedMachine() const { return roomData->UnlockMachineId; }

protected:
    // Creates no machines and wharves: derived rooms have their own.
    RoomModel(RoomInfo& info, const RoomData* data);
    const RoomData* roomData;
    RoomInfo& roomInfo;
    std::vector<std::unique_ptr<MachineModel>> Machines;
    std::vector<std::unique_ptr<WharfModel>> Wharfs;
};
