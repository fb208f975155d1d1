// tidemill-economy [--content FOLDER] [--days N] [--seed N] [--all]
#include "PatientPlayer.h"

#include "core/StringUtils.h"
#include "data/tables/DataSources.h"
#include "engine/Log.h"
#include "engine/assets/Assets.h"
#include "engine/data/Wire.h"

static void Print(const Entry& e) {
    fmt::print("{:9.2f} {:8.1f} {:2} {:>10} {:7.1f}  {}{}\n", e.clock / 3600, e.played / 60, e.chapter, StringUtils::GetNumStr(BigInteger(e.income)), e.waited, e.what, e.paysBack > 0 ? fmt::format("  [{:.1f} min]", e.paysBack) : "");
}

int main(int count, char** words) {
    std::error_code error;
    std::string content = (std::filesystem::read_symlink("/proc/self/exe", error).parent_path().parent_path() / "content").string();
    int days = 60;
    uint64_t seed = 1;
    for (int i = 1; i + 1 < count; ++i) {
        std::string_view word = words[i];
        if (word == "--content") content = words[++i];
        if (word == "--days") days = std::stoi(words[++i]);
        if (word == "--seed") seed = std::stoull(words[++i]);
    }
    Context context;
    Log::SetQuiet(true);
    Assets::SetFolders(content, "");
    auto tables = std::make_shared<DataSources>();
    auto bytes = Assets::Read("Protos", "DataSources.bytes");
    if (!bytes || !Wire::Read(*tables, *bytes)) return 1;
    PatientPlayer player(tables, seed);
    for (const Entry& entry : player.Play(UsualDays(days))) Print(entry);
}
