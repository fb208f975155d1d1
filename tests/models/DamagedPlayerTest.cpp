// Records that can be parsed but contain nonsense: the game must start, compute, save and start again.
#include "../data/WorldTables.h"
#include "TestPlayer.h"
#include "data/records/PlayerInfo.h"
#include "engine/data/Json.h"
#include "engine/numbers/Random.h"
#include "engine/storage/KeyValueStore.h"
#include "engine/storage/Storage.h"

namespace {
// Damages JSON records at random places. The choices depend on the seed, so the number of a
// failing round is enough to repeat it.
class Damage {
public:
    explicit Damage(uint64_t seed) : random_(seed) {}
    // Changes, removes or repeats one value somewhere in the JSON.
    Json Make(Json value) {
        // A value without content ends the descent, since there is no index to pick below. Range
        // leaves out its upper bound, so a filled list or object is replaced as a whole in 1 of 12
        // cases; otherwise the damage moves one level down.
        if (value.Size() == 0 || random_.Range(0, 12) == 0) return Senseless(value);
        int hit = random_.Range(0, int(value.Size()));
        if (value.Type() == Json::Kind::Object) {
            // A copy, because Set and Remove change the object that holds the key.
            const std::string key = value.Members()[size_t(hit)].Key;
            if (random_.Range(0, 8)) value.Set(key, Make(value[key]));
            else value.Remove(key);
            return value;
        }
        Json changed = Json::List();
        int i = 0;
        for (const Json& item : value.Items()) {
            if (i++ != hit) changed.Add(item);
            else if (int what = random_.Range(0, 8); what == 0) continue;  // removes the item
            else if (what == 1) {
                changed.Add(item);
                changed.Add(item);
            } else changed.Add(Make(item));
        }
        return changed;
    }

private:
    // Booleans, texts, lists and objects keep their kind, so that the nonsense lies in the value
    // and not merely in a wrong type.
    Json Senseless(const Json& value) {
        static const Json numbers[] = {0, -1, 1, 3, 10, 99999, 2147483647, -2147483647 - 1};
        static const Json texts[] = {"", "-1", "0", "ten", "1e9", "-5", "99999999999999999999999999999", "2026-02-30 99:00:00", "\xc3\xa4_;,"};
        switch (value.Type()) {
            case Json::Kind::Bool: return !value.AsBool();
            case Json::Kind::Text: return texts[random_.Range(0, int(std::size(texts)))];
            case Json::Kind::List: return Json::List();
            case Json::Kind::Object: return Json::Object();
            default: return numbers[random_.Range(0, int(std::size(numbers)))];
        }
    }
    Random random_;
};
}  // namespace

TEST_F(PlayerTest, NonsenseInRecordsIsHarmless) {
    AtGameStart::RunAll();  // registers the event worlds, so that they load their records, too
    Start(ShippedTables());
    PlaySixWeeks(player().Info());
    Json good = *Json::Parse(JsonFields::Write(player().Info()));
    int read = 0;
    for (int round = 0; round < 1000; ++round) {
        Json text = good;
        Damage damage(uint64_t(round + 1));
        // Rounds 0 to 3 apply one to four damages on top of each other, then the count starts
        // again at one.
        for (int i = 0; i <= round % 4; ++i) text = damage.Make(std::move(text));
        SCOPED_TRACE(fmt::format("round {}", round));
        Storage::Player().Set("PlayerInfo", text.ToText());
        // The second Init has to load what SaveAllData wrote from the damaged state. A round
        // counts as read if nothing lies under PlayerInfo/bad after the first Init.
        ASSERT_NO_THROW({
            DataStatic::Init();
            read += !Storage::Player().Has("PlayerInfo/bad");
            player().GetAllMachineIncomePerMin();
            for (ChapterModel* chapter : player().GetAllChapter()) chapter->GetAllMachine();
            player().CheckRefreshDailyTask();
            player().CheckAllMoney();
            Engine::Run(0.1);
            DataStatic::SaveAllData();
            DataStatic::Init();
        });
        Storage::Player().Remove("PlayerInfo");
    }
    // Without this limit the test could pass by rejecting the records instead of computing with
    // them.
    EXPECT_GT(read, 300);
}
