#pragma once
// What the rows of content/tables/ must satisfy so that the game can run on them. Most rules are one line of data: a table, its
// columns, and what must hold for each of their cells. What needs more than one row is a function.
//
//     static const TableRules wharves(__FILE__, {
//         {"WharfData", "BoatSpeed, FishAmount", {Entries(25), Rising()}},
//     }, {CheckWharves});
#include "Sheet.h"

#include "core/Kinds.h"
#include "data/tables/DataSources.h"
#include "engine/numbers/BigInteger.h"

#include <functional>
#include <map>
#include <set>

// All tables as they were read, with the place of each row, so that a rule can say where it is broken.
class Tables {
public:
    struct Product {
        std::string id;
        int type;  // 0 can be bought again and again, 1 once, 2 is a subscription
    };
    struct Fault {
        std::string table;
        int line;  // 0 means the table as a whole
        std::string what;
    };

    DataSources data;
    std::map<std::string, Sheet, std::less<>> sheets;
    Texts texts;                                           // the English ones
    std::map<std::string, Product, std::less<>> products;  // what the store sells for real money, by shop id

    // Names of pictures, scenes and models, by kind: "picture", "scene", "model". A kind without any isn't checked.
    std::map<std::string, std::set<std::string, std::less<>>, std::less<>> assets;

    // A row of `data` breaks a rule in this column.
    template <class... Args>
    void Wrong(const void* row, std::string_view column, fmt::format_string<const Args&...> what, const Args&... args) {
        Blame(row, column, fmt::format(what, args...));
    }
    // A table lacks something as a whole.
    template <class... Args>
    void Lacks(std::string_view table, fmt::format_string<const Args&...> what, const Args&... args) {
        faults.push_back({std::string(table), 0, fmt::format(what, args...)});
    }

    // Runs all rules; each column that is broken all over is told of three times.
    std::vector<Fault> Check();

private:
    void Blame(const void* row, std::string_view column, std::string_view what);
    void Blame(const Sheet& sheet, size_t row, std::string_view column, std::string_view what);

    std::vector<Fault> faults;
    std::map<std::string, int, std::less<>> told;
};

// A cell as a rule sees it: a single value is a list with one entry.
struct Cell {
    const Tables& tables;
    const Sheet& sheet;
    size_t row;
    std::string_view column;

    const std::string& Text() const { return sheet.Text(row, column); }
    std::vector<std::string_view> Entries() const;
    std::vector<double> Numbers() const;  // throws what is wrong with an entry that is none
    Cell InColumn(std::string_view other) const { return {tables, sheet, row, other}; }
};

// Says what is wrong, or nothing.
using Check = std::function<std::string(const Cell&)>;

struct Rule {
    const char* table;
    const char* columns;  // several with "," between them; none for a rule about the whole table
    std::vector<Check> checks;
};

// Makes the rules of a file known; one static object in each.
struct TableRules {
    TableRules(const char* file, std::vector<Rule> rules, std::vector<void (*)(Tables&)> checks = {});
    static std::vector<TableRules>& All();

    const char* file;
    std::vector<Rule> rules;
    std::vector<void (*)(Tables&)> checks;
};

namespace Rules {
constexpr int Endless = INT_MAX;

// ---- the table
Check Rows(int least, int most = Endless);
inline Check ExactRows(int count) { return Rows(count, count); }

// ---- how many entries
Check Filled();  // not empty
Check Entries(int least, int most = Endless);
inline Check ExactEntries(int count) { return Entries(count, count); }
Check AsManyAs(const char* column, int more = 0);

// ---- numbers; each must hold for every entry
Check From(double least, double most = HUGE_VAL);
Check GreaterThan(double limit);
Check OneOf(std::set<double> allowed);
Check Rising();      // every entry is larger than the one before
Check NotFalling();  // or the same
Check BeginsWith(double first);
Check Holds(std::set<double> wanted);
Check Money();  // decimal digits alone: amounts of any size

// ---- beside other rows and columns
Check CountsFrom(int first);  // this number in the first row, one more in each row after it
Check Unique();
Check RisesByRow();  // larger than in the row before
Check SameAs(const char* column);
// The number stands in a column of that table, or is -1 where none is allowed.
Check Names(const char* table, const char* column, bool orNone = false);

// ---- texts
// There is an English text for this cell: the key is the beginning and the cell without its blanks, or its number raised.
Check TextKey(std::string beginning = {}, int raise = 0);

// There is a "picture", "scene" or "model" of this name, with what the program puts before and after it. -1 is none.
Check Asset(const char* kind, std::string before = {}, std::string after = {});

// Prices and payments: "3_20", or "18_1_105" for cards of manager 105. Only the kinds from..to may stand there.
using Kinds = std::vector<std::pair<int, int>>;
Check Props(const char* separators = "", Kinds kinds = {{1, 9999}});
// "1:50000,3:10": kinds and amounts, each kind once.
Check Costs(char separator, std::set<int> kinds);

// One reward, as the tables write it; throws what is wrong with it.
struct Prop {
    int kind = 0;
    double amount = 0;
    int which = -1;
    bool Is(ePropId id) const { return kind == int(id); }
};
Prop ReadProp(std::string_view text);
// What is wrong with a reward in this cell: its kind isn't among those, or the manager, building or figure doesn't exist.
std::string WrongProp(std::string_view text, const Kinds& kinds, const Cell& cell);
std::vector<Prop> ReadProps(std::string_view text, const char* separators);  // leaves out what can't be read

std::vector<std::string_view> Split(std::string_view text, std::string_view separators);
std::string Join(const std::vector<int>& numbers);
BigInteger Amount(std::string_view text);  // 0 for what can't be read
}  // namespace Rules
