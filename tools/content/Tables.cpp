// content/tables/MachineData.tsv: comments (#), a line with the columns' names, and a row a line, all cells apart by tabs and
// the entries of a list by commas. All tables together become "Protos/DataSources.bytes". What their rows must satisfy stands
// in tables/.
#include "Builder.h"
#include "tables/Rules.h"

#include "engine/data/Json.h"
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

std::string FileOf(std::string_view table) { return fmt::format("tables/{}.tsv", table); }

Tables::Sheet ReadTable(const std::string& name, std::string_view text, const FieldType& list, void* rows) {
    const std::string file = FileOf(name);
    const FieldTable& columns = list.element()->record();
    Tables::Sheet sheet{name, {}, {}};
    std::vector<const Field*> order;
    int line = 0;
    for (std::string_view entry : Split(text, '\n')) {
        ++line;
        if (entry.empty() || entry.front() == '#') continue;
        auto cells = Split(entry, '\t');
        if (order.empty()) {
            for (std::string_view column : cells) {
                const Field* field = columns.Find(column);
                if (!field) Step::Fail(file, line, fmt::format("there is no column \"{}\"", column));
                order.push_back(field);
                sheet.columns.emplace_back(column);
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
        sheet.rows.push_back({line, {cells.begin(), cells.end()}});
    }
    if (order.empty()) Step::Fail(file, 0, "the line with the columns' names is missing");
    return sheet;
}

// What the rules compare the rows with.
void ReadNeighbours(Tables& tables, Step& step) {
    const std::string texts = step.Read("texts/en.txt");
    for (std::string_view line : Split(texts, '\n'))
        if (size_t equals = line.find('='); equals != std::string_view::npos) tables.texts.emplace(line.substr(0, equals), line.substr(equals + 1));
    const Json store = Json::Parse(step.Read("settings/SHOP_IAP_PRODUCTIDS.json")).value_or(Json());
    for (const Json& product : store["products"].Items()) tables.products.emplace(product["shopId"].AsText(), product["productId"].AsText());
}

void AddTables(Builder& builder) {
    if (builder.Find("tables", {".tsv"}).empty()) return;
    builder.Add("tables", [](Step& step) {
        Tables tables;
        for (const Field& field : Fields::Of<DataSources>().fields) {
            std::string name = field.name + 2;
            tables.sheets[name] = ReadTable(name, step.Read(FileOf(name)), *field.type, field.In(&tables.data));
        }
        ReadNeighbours(tables, step);
        for (const TableRules& rules : TableRules::All()) step.Exists(rules.file);  // changed rules are asked again
        std::vector<SourceError> errors;
        for (const Tables::Fault& fault : tables.Check()) errors.emplace_back(FileOf(fault.table), fault.line, fault.what);
        if (!errors.empty()) throw SourceErrors(std::move(errors));

        step.Index({.kind = "Protos", .name = "DataSources.bytes", .file = step.Write("Protos/DataSources.bytes", Wire::Write(tables.data))});
        step.Index({.kind = "Emf", .name = "emfile.json", .file = step.Write("Emf/emfile.json", R"({"status":"ok","message":""})")});
    });
}
const Kind tables(AddTables);
}  // namespace
