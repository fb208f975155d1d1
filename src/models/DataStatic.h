#pragma once
// The player's live state: his records, loaded once and shared by everybody, the models over them, and the save every few
// seconds.
#include <memory>

#include "core/DebugMode.h"

struct PlayerInfo;
class PlayerModel;
struct PlayerRecordInfo;
class PlayerRecordModel;

namespace DataStatic {
constexpr float saveGap = 4;

PlayerModel* player();              // none before Init
PlayerRecordModel* playerRecord();
std::shared_ptr<PlayerInfo> GetPlayerInfo();
std::shared_ptr<PlayerRecordInfo> GetRecordInfo();

struct Values {
    float lastSaveTime = 0, lastGerFreeMoneyTime = 0;  // game time
    int ClickPower = 0, SuperMarketUnlockTime = 0;
    std::string ADID, DCID, FUID;
    bool isSavedInFrame = false;  // by PlayerModel::Save
    bool clickCouponBubble = false, ShowLogView = false, IsInited = false, ShowGiftBag = false;
};
Values& values();

void Init();
void Dispose();
void OnUpdate();      // each frame
void OnLateUpdate();  // when it ends
void AutoSave();
void SaveAllData();
void SavePlayerRecord();
void SetPlayerInfo(std::shared_ptr<PlayerInfo> info);  // with a new model over it; saves nothing
void SetRecordInfo(std::shared_ptr<PlayerRecordInfo> info);
void SetClickPower(int power);
inline int GetClickPower() { return values().ClickPower; }
void ResetData();  // the player's progress starts over
}  // namespace DataStatic

inline PlayerModel& Player() { return *DataStatic::player(); }
