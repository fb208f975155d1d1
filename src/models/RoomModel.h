#pragma once
// A processing room of a chapter with its machines and wharves, and what opening it costs.
#include <memory>

#include "models/MachineModel.h"
#include "models/WharfModel.h"

// Money and stars. Two prices may be neither above nor below each other.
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
    virtual void UpdateInfo();  // new models over the present record
    void ClearExtraInfo();  // the starter chapter has fewer machines and wharves than its tables

    int ChapterId() const { return roomData->ChapterId; }
    const std::vector<std::unique_ptr<MachineModel>>& GetAllMachines() const { return Machines; }
    const std::vector<std::unique_ptr<WharfModel>>& GetAllWharfModel() const { return Wharfs; }
    WharfModel* GetWharfModelById(int id) const;
    MachineModel* GetMachineById(int id) const;  // by the row's id
    std::vector<EmptyCaseInfo>& GetMainEmptyCasesInfos() { return roomInfo.MainEmptyCases; }
    std::vector<EmptyCaseInfo>& GetEndEmptyCasesInfos() { return roomInfo.EndEmptyCases; }
    void SetEndEmptyCasesInfo(std::vector<EmptyCaseInfo> cases) { roomInfo.EndEmptyCases = std::move(cases); }
    bool GetUnlock() const { return roomInfo.IsUnlock; }
    void SetUnlock(bool value) { roomInfo.IsUnlock = value; }
    int GetRoomId() const { return roomInfo.RoomId; }
    RoomUnlcokCost GetUnlockCost() const;  // throws when the row names no two amounts
    int GetCurrentRoomValuePercent() const { return roomData->Bonus; }
    const std::string& GetRoomName() const { return roomData->Name; }
    const std::string& GetRoomDes() const { return roomData->RoomInfo; }
    int GetUnlockNeedMachine() const { return roomData->UnlockMachineId; }

protected:
    RoomModel(RoomInfo& info, const RoomData* data);  // without machines and wharves: who derives has his own
    const RoomData* roomData;
    RoomInfo& roomInfo;
    std::vector<std::unique_ptr<MachineModel>> Machines;
    std::vector<std::unique_ptr<WharfModel>> Wharfs;
};
