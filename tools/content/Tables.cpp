// content/tables/MachineData.tsv: comments (#), a line with the columns' names, and a row a line, all cells apart by tabs and
// the entries of a list by commas. All tables together become "Protos/DataSources.bytes".
#include "Builder.h"

#include "data/tables/DataSources.h"
#include "engine/data/Wire.h"

namespace {
std::vector<std::string_view> Split(std::string_view text, char separator) {
    std::vector<std::string_view> parts;
    for (size_t start = 0; start <= text.size();) {
        size_t end = std::min(text.find(separator, start), text.size());
        parts.push_back(text.substr(start, end - start));
        start = end + 1;
    }
    return parts;
}

void ReadTable(const std::string& file, std::string_view text, const FieldType& list, void* rows) {
    const FieldTable& columns = list.element()->record();
    std::vector<const Field*> order;
    int line = 0;
    for (std::string_view entry : Split(text, '\n')) {
        ++line;
        if (entry.empty() || entry.front() == '#') continue;
        auto cells = Split(entry, '\t');
        if (order.empty()) {
            for (std::string_view name : cells) {
                const Field* column = columns.Find(name);
                if (!column) Step::Fail(file, line, fmt::format("there is no column \"{}\"", name));
                order.push_back(column);
            }
            for (const Field& column : columns.fields)
                if (std::count(order.begin(), order.end(), &column) != 1) Step::Fail(file, line, fmt::format("the column \"{}\" must stand there once", column.name));
            continue;
        }
        if (cells.size() != order.size()) Step::Fail(file, line, fmt::format("{} cells for {} columns", cells.size(), order.size()));
        size_t count = list.count(rows);
        list.resize(rows, count + 1);
        for (size_t i = 0; i < cells.size(); ++i) {
            std::string error;
            const FieldType& type = *order[i]->type;
            if (cells[i].empty() && type.kind != FieldType::Kind::Int && type.kind != FieldType::Kind::Float) continue;
            if (!Fields::Parse(type, order[i]->In(list.at(rows, count)), cells[i], error)) Step::Fail(file, line, fmt::format("{}: {}", order[i]->name, error));
        }
    }
    if (order.empty()) Step::Fail(file, 0, "the line with the columns' names is missing");
}

void AddTables(Builder& builder) {
    if (builder.Find("tables", {".tsv"}).empty()) return;
    builder.Add("tables", [](Step& step) {
        DataSources tables;
        for (const Field& field : Fields::Of<DataSources>().fields) {
            std::string file = fmt::format("tables/{}.tsv", std::string_view(field.name).substr(2));
            ReadTable(file, step.Read(file), *field.type, field.In(&tables));
        }
        step.Index({.kind = "Protos", .name = "DataSources.bytes", .file = step.Write("Protos/DataSources.bytes", Wire::Write(tables))});
        step.Index({.kind = "Emf", .name = "emfile.json", .file = step.Write("Emf/emfile.json", R"({"status":"ok","message":""})")});
    });
}
const Kind tables(AddTables);
}  // namespace
