#pragma once
// The player's live state: the records, which all code shares, the models based on them, and the automatic save every few seconds.
#include <memory>

#include "core/DebugMode.h"

struct PlayerInfo;
class PlayerModel;
struct PlayerRecordInfo;
class PlayerRecordModel;

namespace DataStatic {
constexpr float saveGap = 4;

PlayerModel* player();  // null before Init()
PlayerRecordModel* playerRecord();
std::shared_ptr<PlayerInfo> GetPlayerInfo();
std::shared_ptr<PlayerRecordInfo> GetRecordInfo();

struct Values {
    float lastSaveTime = 0, lastGerFreeMoneyTime = 0;  // game time in seconds
    int ClickPower = 0, SuperMarketUnlockTime = 0;
    std::string ADID, DCID, FUID;
    bool isSavedInFrame = false;  // PlayerModel::Save() was called in this frame
    bool clickCouponBubble = false, ShowLogView = false, IsInited = false, ShowGiftBag = false;
};
Values& values();

void Init();
void Dispose();
void OnUpdate();      // called every frame
void OnLateUpdate();  // called every frame, after OnUpdate()
void AutoSave();
void SaveAllData();
void SavePlayerRecord();
// Replaces the live record and creates a new model for it, without saving.
void SetPlayerInfo(std::shared_ptr<PlayerInfo> info);
void SetRecordInfo(std::shared_ptr<PlayerRecordInfo> info);
void SetClickPower(int power);
inline int GetClickPower() { return values().ClickPower; }
void ResetData();  // resets the player's progress to the start values
}  // namespace DataStatic

inline PlayerModel& Player() { return *DataStatic::player(); }
