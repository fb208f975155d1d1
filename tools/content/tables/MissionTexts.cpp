#include "MissionTexts.h"

#include "../Builder.h"
#include "core/Kinds.h"

#include <charconv>

namespace {
using Child = eMissionChildType;

int WholeNumber(const std::string& cell) {
    int number = 0;
    std::from_chars(cell.data(), cell.data() + cell.size(), number);
    return number;
}
Child ChildOf(const Sheet& missions, size_t row) { return Child(WholeNumber(missions.Text(row, "MissionChildType"))); }

// Names of the things that missions are about, by kind and id. They replace {0} in the missions' texts.
class Names {
public:
    Names(Step& step, const Texts& texts) : texts(texts) {
        Sheet machines = Sheet::Read(step, "MachineData"), wharves = Sheet::Read(step, "WharfData"), managers = Sheet::Read(step, "ManagerData");
        for (size_t row = 0; row < machines.rows.size(); ++row)
            names[{Child::Machine, machines.Text(row, "Id")}] = Text(machines.Text(row, "AssetName"));
        for (size_t row = 0; row < wharves.rows.size(); ++row)
            names[{Child::Wharf, wharves.Text(row, "Id")}] = Text(std::string(EnumName(SeafoodType(WholeNumber(wharves.Text(row, "Type")) - 1))));
        for (auto [chest, key] : {std::pair(ePropId::FreeChest, "ShopPanel_FreeChest"), {ePropId::RareChest, "ShopPanel_RareChest"}, {ePropId::EpicChest, "ShopPanel_EpicChest"}})
            names[{Child::Prop, std::to_string(int(chest))}] = Text(key);
        for (size_t row = 0; row < managers.rows.size(); ++row) names[{Child::Manager, managers.Text(row, "Id")}] = managers.Text(row, "Name");
    }
    std::string Of(Child child, const std::string& which) const {
        if (child == Child::Room) return Text("MarketRoomBuildPanel_Title" + which);
        auto found = names.find({child, which});
        return found == names.end() ? std::string() : found->second;
    }

private:
    std::string Text(std::string key) const {
        std::erase(key, ' ');
        auto found = texts.find(key);
        return found == texts.end() ? std::string() : found->second;
    }
    const Texts& texts;
    std::map<std::pair<Child, std::string>, std::string> names;
};
}  // namespace

std::string MissionPattern(const Sheet& missions, size_t row) {
    eMissionType type = eMissionType(WholeNumber(missions.Text(row, "MissionType")));
    Child child = ChildOf(missions, row);
    std::string key = fmt::format("Mission_{}_{}", EnumName(type), EnumName(child));
    bool named =
        child == Child::Machine || child == Child::Wharf || child == Child::Room || (child == Child::Manager && type == eMissionType::UpGrade);
    return named && missions.Text(row, "ExtParam") == "-1" ? key + "_Any" : key;
}

std::string MissionTexts(Step& step, const Texts& texts) {
    step.Exists(OwnCode(__FILE__));
    step.Exists("../src/core/Kinds.h");  // parts of the texts' keys
    Sheet missions = Sheet::Read(step, "MissionData");
    Names names(step, texts);
    std::string lines;
    for (size_t row = 0; row < missions.rows.size(); ++row) {
        std::string key = "Mission" + missions.Text(row, "MissionID");
        auto pattern = texts.find(MissionPattern(missions, row));
        if (texts.contains(key) || pattern == texts.end()) continue;
        std::string text = pattern->second;
        if (size_t place = text.find("{0}"); place != std::string::npos)
            text.replace(place, 3, names.Of(ChildOf(missions, row), missions.Text(row, "ExtParam")));
        if (size_t place = text.find("{1}"); place != std::string::npos) text.replace(place, 3, missions.Text(row, "TargetValue"));
        lines += fmt::format("{}={}\n", key, text);
    }
    return lines;
}
