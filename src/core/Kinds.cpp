#include "core/Kinds.h"

#include <map>

namespace {
// The numbers are in groups with large gaps between them, too large for one table of names.
template <int first, int count>
std::string_view NameIn(int value) {
    static constexpr auto Names = EnumNames::Table<ePropId, first, count>();
    return value >= first && value < first + count ? Names[size_t(value - first)] : std::string_view();
}
}  // namespace

std::string_view EnumName(ePropId kind) {
    int value = int(kind);
    switch (value / 1000) {
        case 0: return value < 100 ? NameIn<1, 99>(value) : value < 900 ? NameIn<101, 99>(value) : NameIn<900, 99>(value);
        case 1: return NameIn<1001, 99>(value);
        case 2: return NameIn<2001, 99>(value);
        case 3: return NameIn<3001, 99>(value);
        case 4: return NameIn<4001, 99>(value);
        case 5: return NameIn<5001, 99>(value);
        case 6: return NameIn<6001, 99>(value);
        case 7: return NameIn<7001, 99>(value);
        case 8: return NameIn<8001, 99>(value);
        case 9: return NameIn<9001, 99>(value);
        default: return {};
    }
}

template <>
std::optional<ePropId> ParseEnum(std::string_view name) {
    static const std::map<std::string_view, ePropId> kinds = [] {
        std::map<std::string_view, ePropId> all;
        for (int value = 1; value < 10000; ++value)
            if (std::string_view known = EnumName(ePropId(value)); !known.empty()) all.emplace(known, ePropId(value));
        return all;
    }();
    auto found = kinds.find(name);
    return found == kinds.end() ? std::nullopt : std::optional(found->second);
}

std::string_view EnumName(ProcessType type) { return type == ProcessType::TreasureChest ? "TreasureChest" : EnumName<ProcessType>(type); }
