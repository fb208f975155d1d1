#include "data/tables/DataSources.h"

template <>
const FieldTable& Fields::Of<DataSources>() {
    static const FieldTable table = Build<DataSources>("", [](DataSources& tables, auto&& visit) { tables.EachField(visit); });
    return table;
}
