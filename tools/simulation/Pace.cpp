#include "Pace.h"

#include <algorithm>
#include <functional>
#include <map>

using Kind = Entry::Kind;

static constexpr double Minute = 60, Hour = 3600, Day = 86400;

namespace {
class Reader {
public:
    explicit Reader(const Diary& diary) : diary(diary) {}

    // The first of its kind; none counts as never.
    const Entry& First(Kind kind, const std::function<bool(const Entry&)>& test = [](const Entry&) { return true; }) const {
        static const Entry never{.kind = Kind::Visit, .played = 1e12, .clock = 1e12};
        for (const Entry& entry : diary)
            if (entry.kind == kind && test(entry)) return entry;
        return never;
    }
    std::vector<double> All(const std::function<bool(const Entry&)>& test, const std::function<double(const Entry&)>& value) const {
        std::vector<double> all;
        for (const Entry& entry : diary)
            if (test(entry)) all.push_back(value(entry));
        std::ranges::sort(all);
        return all;
    }
    double LongestIdle(double until) const {
        double longest = 0;
        for (const Entry& entry : diary)
            if (entry.IsPurchase() && entry.played <= until) longest = std::max(longest, entry.idle);
        return longest;
    }
    const Diary& diary;
};
// The value below which this share of them lies.
double At(const std::vector<double>& sorted, double share) { return sorted.empty() ? 1e12 : sorted[size_t(share * double(sorted.size() - 1))]; }
std::string Range(double low, double high, const char* unit) { return fmt::format("{} to {} {}", low, high, unit); }
}  // namespace

std::vector<Measure> MeasurePace(const Diary& diary) {
    Reader read(diary);
    std::vector<Measure> all;
    auto add = [&](std::string name, std::string found, std::string wanted, bool holds) { all.push_back({std::move(name), std::move(found), std::move(wanted), holds}); };
    auto within = [](double value, double low, double high) { return value >= low && value <= high; };

    double machine = read.First(Kind::Machine).played;
    auto upgrades = read.All([](const Entry& e) { return e.kind >= Kind::Level && e.kind <= Kind::Jump && e.played <= Minute; }, [](const Entry& e) { return e.played; });
    add("first minute", fmt::format("machine after {:.0f} s, {} upgrades", machine, upgrades.size()), "a machine and 3 upgrades", machine <= Minute && upgrades.size() >= 3);

    double idle = read.LongestIdle(10 * Minute);
    add("first 10 minutes", fmt::format("something worth buying at least every {:.0f} s", idle), "10 s", idle <= 10);

    idle = read.LongestIdle(Hour);
    double second = read.First(Kind::Machine, [](const Entry& e) { return e.count == 2; }).played / Minute, manager = read.First(Kind::Manager).played / Minute,
           order = read.First(Kind::Order).played / Minute;
    add("first hour", fmt::format("at least every {:.0f} s; second seafood after {:.0f} min, manager {:.0f}, order {:.0f}", idle, second, manager, order), "60 s; all three",
        idle <= 60 && std::max({second, manager, order}) <= 60);

    std::vector<const Entry*> moves;
    for (const Entry& entry : diary)
        if (entry.kind == Kind::Chapter) moves.push_back(&entry);
    double starter = read.First(Kind::Star, [](const Entry& e) { return e.chapter == 0 && e.count == 5; }).played / Minute;
    add("starter chapter", fmt::format("all stars after {:.0f} min", starter), Range(20, 30, "min"), within(starter, 20, 30));

    auto days = [&](size_t i) { return i < moves.size() ? (moves[i]->clock - (i ? moves[i - 1]->clock : 0)) / Day : 1e12; };
    double played = moves.size() > 1 ? (moves[1]->played - moves[0]->played) / Hour : 1e12;
    add("second chapter", fmt::format("{:.1f} h of play in {:.1f} days", played, days(1)), "2 to 4 h in at most 1.5 days", within(played, 2, 4) && days(1) <= 1.5);

    std::string ratios, lengths;
    bool grows = moves.size() == 6;
    for (size_t i = 2; i < moves.size(); ++i) {
        double ratio = days(i) / (i == 2 ? std::max(days(1), 1.0) : days(i - 1));  // the second one is meant to fill a day
        grows &= within(ratio, 1.8, 3.2);
        ratios += fmt::format("{}{:.1f}", i > 2 ? ", " : "", ratio);
        lengths += fmt::format("{}{:.1f}", i > 2 ? ", " : "", days(i));
    }
    add("each later chapter", fmt::format("{} times the one before ({} days)", ratios, lengths), "about 2.5 times (1.8 to 3.2)", grows);
    double last = moves.size() == 6 ? moves.back()->clock / Day : 1e12;
    add("last chapter", fmt::format("reached after {:.0f} days", last), Range(38, 46, "days"), within(last, 38, 46));

    auto isReturn = [](const Entry& e) { return e.kind == Kind::Visit && e.waited >= 2 * Hour; };
    auto waiting = read.All(isReturn, [](const Entry& e) { return e.count; }), share = read.All(isReturn, [](const Entry& e) { return e.price / std::max(e.purse, 1.0); });
    add("coming back", fmt::format("{:.0f} purchases wait, mostly {:.0f}; the third takes {:.0f} % of the purse, mostly {:.0f}", At(waiting, .05), At(waiting, .5), 100 * At(share, .95), 100 * At(share, .5)),
        "3 or more, at most 50 % (19 times of 20)", At(waiting, .05) >= 3 && At(share, .95) <= .5);

    // ---- the shape
    auto paysBack = read.All([](const Entry& e) { return e.kind == Kind::Machine && e.paysBack > 0; }, [](const Entry& e) { return e.paysBack; });
    add("new machines", fmt::format("pay back in {:.1f} min, the slowest in {:.1f}", At(paysBack, .5), At(paysBack, 1)), Range(1, 5, "min"), within(At(paysBack, .5), 1, 5));

    auto count = [&](Kind a, Kind b) { return double(std::ranges::count_if(diary, [&](const Entry& e) { return e.kind == a || e.kind == b; })); };
    double levels = count(Kind::Level, Kind::Jump) / std::max(count(Kind::Speed, Kind::Evolution), 1.0);
    add("speed levels", fmt::format("one in {:.1f} income levels", levels), "about 5 (3 to 8)", within(levels, 3, 8));

    auto saving = read.All([](const Entry& e) { return e.IsPurchase(); }, [](const Entry& e) { return e.waited / Minute; });
    idle = read.LongestIdle(1e12) / Minute;
    add("waits", fmt::format("{:.1f} min of play at most without anything worth buying; he saves up for {:.0f} min at most", idle, At(saving, 1)), "8 and 24 min, one visit and three",
        idle <= 8 && At(saving, 1) <= 24);

    double gems = 0;
    for (const Entry& entry : diary)
        if (entry.kind == Kind::Gems && entry.clock > Day && entry.clock <= last * Day) gems += entry.count;
    gems /= std::max(last - 1, 1.0);
    add("gems", fmt::format("{:.0f} a day", gems), Range(20, 40, "a day"), within(gems, 20, 40));

    const char* rarities[] = {"common", "rare", "epic"};
    const double limits[] = {1, 7, 30};
    for (int rarity = 0; rarity < 3; ++rarity) {
        auto cards = read.All([&](const Entry& e) { return e.kind == Kind::Card && e.count == rarity; }, [](const Entry& e) { return e.waited / Day; });
        add(fmt::format("{} managers", rarities[rarity]), fmt::format("first card after {:.1f} days at the latest ({} of them)", At(cards, 1), cards.size()), fmt::format("{} days", limits[rarity]),
            At(cards, 1) <= limits[rarity]);
    }
    return all;
}
