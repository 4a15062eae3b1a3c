// A table as its sheets say it, together with the line of each row.
//
//   const TableSheets<DTMergePropData> props(compiler);
//   props.Each("mergePropData", props->mergePropData, [](const MergePropData& row, Place place) {
//       ...
//   });
#pragma once

#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/RecordBinary.h"

#include "../Compiler.h"
#include "../tables/Sheet.h"
#include "../tables/TableStep.h"

namespace content {

template <class T>
class TableSheets {
public:
    explicit TableSheets(const Compiler& compiler)
        : TableSheets(SheetsOf(compiler, ShortTypeName<T>())) {}
    explicit TableSheets(const std::vector<SheetText>& texts) {
        Report repeated;  // the step that compiles the table has said it
        repeated.Silence();
        table = RecordBinary::Read<T>(CompileTable(TableKind::Of<T>(), texts, repeated));
        for (const SheetText& text : texts) {
            for (const SheetRow& row : ReadSheet(text.file, text.text, repeated).rows)
                places[text.name].push_back({text.file, row.line, {}});
        }
    }

    const T& operator*() const { return *table; }
    const T* operator->() const { return table.get(); }

    template <class Row, class Check>
    void Each(const std::string& sheet, const std::vector<Row>& rows, Check check) const {
        const auto found = places.find(sheet);
        if (found == places.end()) return;
        const std::vector<Place>& lines = found->second;
        for (std::size_t i = 0; i < rows.size(); ++i)
            check(rows[i], i < lines.size() ? lines[i] : Place{lines.back().file, 0, {}});
    }

private:
    std::unique_ptr<T> table;
    std::map<std::string, std::vector<Place>> places;  // of the rows of each list
};

}  // namespace content
