#pragma once
// A table of content/tables/ as text: comments (#), a line with the column names, and a line for each row. Tabs separate the cells, and
// commas the entries of a list.
#include <map>
#include <string>
#include <string_view>
#include <vector>

class Step;

struct Sheet {
    struct Row {
        int line;
        std::vector<std::string> cells;
    };
    std::string name;  // for example "MachineData"
    int head = 0;      // line of the column names
    std::vector<std::string> columns;
    std::vector<Row> rows;

    const std::string& Text(size_t row, std::string_view column) const;

    static std::string FileOf(std::string_view table);
    static Sheet Read(Step& step, const std::string& name);
};

// The parts between the separators; an empty text has one empty part.
std::vector<std::string> SplitAt(std::string_view text, char separator);

// Texts of a language by key.
using Texts = std::map<std::string, std::string, std::less<>>;
Texts ReadTexts(std::string_view file);
