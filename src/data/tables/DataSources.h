#pragma once
// All tables of the game, as the file "Protos/DataSources.bytes" contains them. TableList.h lists their names.
#include "data/tables/RowFiles.h"

struct DataSources {
#define TABLE(Row) std::vector<Row> m_##Row;
#include "data/tables/TableList.h"
#undef TABLE

    template <class Visit>
    void EachField(Visit&& visit) {
#define TABLE(Row) visit("m_" #Row, m_##Row);
#include "data/tables/TableList.h"
#undef TABLE
    }

    template <class Row>
    const std::vector<Row>& Rows() const {
        return RowsOf(static_cast<const Row*>(nullptr));
    }

private:
#define TABLE(Row) \
    const std::vector<Row>& RowsOf(const Row*) const { return m_##Row; }
#include "data/tables/TableList.h"
#undef TABLE
};
template <>
const FieldTable& Fields::Of<DataSources>();
