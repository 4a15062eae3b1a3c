/*
 * Fills the records of the game's tables from sheets and queues their binary form as assets. For
 * each table CompileTables has SheetsOf read the files and put props in place of chain names;
 * CompileTable then parses, checks and repeats the rows of each sheet and adds them to one record
 * through the game's own field descriptions. Sheets that fill the same list share their keys and
 * follow one another in it. Errors pile up in one shared Report, and CompileTables leaves out a
 * table that adds to them.
 */
#include "TableStep.h"

#include "../Compiler.h"
#include "../Phrase.h"
#include "OrderedChains.h"
#include "Sheet.h"
#include "engine/data/RecordBinary.h"
#include "tables/DataTableManager.h"

namespace fs = std::filesystem;

namespace content {

namespace {

// Events come round until the end of this year. A fixed one: the same sheets give the same assets.
constexpr int LAST_YEAR = 2040;

std::string NamesOf(const RecordType& type) {
    std::string names;
    for (auto& field : type.fields) names += (names.empty() ? "" : ", ") + std::string(field.name);
    return names.empty() ? "none" : names;
}

const char* WhatFits(const ValueType& type) {
    switch (type.kind) {
        case ValueKind::Bool:
            return "true or false";
        case ValueKind::Byte:
            return "a number from 0 to 255";
        case ValueKind::Int32:
            return "a whole number";
        case ValueKind::Int64:
            return "a whole number";
        case ValueKind::Float:
            return "a number";
        case ValueKind::Double:
            return "a number";
        case ValueKind::Enum:
            return "one of the names or a whole number";
        case ValueKind::DateTime:
            return "a date such as 2026-01-05T16:00:00Z";
        default:
            return "something a cell can hold";
    }
}

// An empty cell leaves the member as a new row has it. A list's values stand between semicolons.
void FillCell(const Field& field, void* row, std::string_view cell, const Place& place,
              Report& report) {
    const ValueType& type = *field.type;
    // Texts keep their blanks at both ends; for other kinds they are cut, so a cell of blanks
    // counts as empty.
    if (type.kind != ValueKind::Text) cell = Trim(cell);
    if (cell.empty()) return;
    const auto parse = [&](const ValueType& one, void* value, std::string_view text) {
        if (!RecordTools::ParseValue(one, value, text))
            report.Error(place, "\"" + std::string(text) + "\" is not " + WhatFits(one));
    };
    if (type.kind != ValueKind::List) return parse(type, field.In(row), cell);
    const auto pieces = Split(cell, ';');
    // Sized first, since the values are written into places that must exist: "3;5;8" makes three,
    // each reported on its own if it does not fit.
    type.list->resize(field.In(row), pieces.size());
    for (std::size_t i = 0; i < pieces.size(); ++i)
        parse(type.element(), type.list->at(field.In(row), i), Trim(pieces[i]));
}

void FillRows(const Field& rows, void* table, const Sheet& sheet, Report& report) {
    const RecordType& type = rows.type->element().record();
    std::vector<const Field*> fields;
    for (auto& column : sheet.columns) {
        // An unknown column keeps its place as a null, so that fields and cells still share one
        // index; it is reported once here and not again for each row.
        fields.push_back(type.Find(column));
        if (!fields.back())
            report.Error({sheet.file, sheet.headerLine, column},
                         "unknown column; there are " + NamesOf(type));
    }
    void* list = rows.In(table);
    // Rows go behind those of earlier sheets of the same list. All are made before the first is
    // filled: with 10 there and 3 to come, the new ones are 10 to 12.
    const std::size_t before = rows.type->list->count(list);
    rows.type->list->resize(list, before + sheet.rows.size());
    for (std::size_t i = 0; i < sheet.rows.size(); ++i) {
        void* row = rows.type->list->at(list, before + i);
        for (std::size_t column = 0; column < fields.size(); ++column) {
            if (!fields[column]) continue;
            const SheetRow& from = sheet.rows[i];
            FillCell(*fields[column], row, from.cells[column], sheet.At(from, column), report);
        }
    }
}

bool HoldsRows(const Field& field) {
    return field.type->kind == ValueKind::List && field.type->element().kind == ValueKind::Record;
}

// Tables are looked up by name, so a folder with a misspelt name would otherwise pass without a
// word. Loose files are left alone.
void CheckFolders(const Compiler& compiler, Report& report) {
    const fs::path folder = compiler.Source() / "tables";
    if (!fs::is_directory(folder)) return;
    for (auto& entry : fs::directory_iterator(folder)) {
        const std::string name = entry.path().filename().string();
        const auto known = std::any_of(AllTables().begin(), AllTables().end(),
                                       [&](const TableKind& kind) { return kind.name == name; });
        if (entry.is_directory() && !known)
            report.Error({compiler.NameOf(entry.path()), 0, {}},
                         "the game has no table of this name");
    }
}

}  // namespace

std::vector<SheetText> ReadSheets(const Compiler& compiler, const std::string& table) {
    std::vector<SheetText> sheets;
    // "rows.csv" comes first; features add theirs to the same list in "rows.jungle.csv".
    std::vector<fs::path> files = compiler.Files("tables/" + table, ".csv");
    // Being stable, this keeps the order that Files gave within both groups.
    std::stable_partition(files.begin(), files.end(),
                          [](auto& file) { return !file.stem().has_extension(); });
    for (const fs::path& file : files)
        sheets.push_back({compiler.NameOf(file), file.stem().stem().string(), ReadWhole(file)});
    return sheets;
}

std::vector<SheetText> SheetsOf(const Compiler& compiler, const std::string& table) {
    std::vector<SheetText> sheets = ReadSheets(compiler, table);
    OrderedChains chains(compiler);
    for (SheetText& sheet : sheets) sheet.text = chains.WriteOut(sheet.text);
    return sheets;
}

std::string CompileTable(const TableKind& kind, const std::vector<SheetText>& sheets,
                         Report& report) {
    const RecordType& type = kind.fields();
    const std::shared_ptr<void> table = kind.newRecord();
    std::map<std::string, KeyPlaces> keys;  // by list
    for (const SheetText& text : sheets) {
        const Field* rows = type.Find(text.name);
        if (!rows || !HoldsRows(*rows)) {
            report.Error({text.file, 0, {}},
                         kind.name + " has no such sheet; there are " + NamesOf(type));
            continue;
        }
        Sheet sheet = ReadSheet(text.file, text.text, report);
        if (sheet.columns.empty()) continue;
        // Comes before the repeats are written out, so their copies take no part. The keys are
        // kept by list: rows.csv and rows.jungle.csv are checked against each other.
        CheckKeys(sheet, keys[text.name], report);
        WriteOutRepeats(sheet, LAST_YEAR, report);
        FillRows(*rows, table.get(), sheet, report);
        // The same rows, repeats included, are added to the further lists, but keys are not
        // compared there.
        for (const std::string& name : sheet.alsoLists) {
            const Field* further = type.Find(name);
            if (further && HoldsRows(*further))
                FillRows(*further, table.get(), sheet, report);
            else
                report.Error({text.file, 0, {}}, kind.name + " has no list " + name);
        }
    }
    return RecordBinary::Write(type, table.get());
}

void CompileTables(Compiler& compiler) {
    CheckFolders(compiler, compiler.Errors());
    std::vector<Job> jobs;
    for (const TableKind& kind : AllTables()) {
        // The count before and after shows whether this table went wrong; if so it gets no job,
        // and the others go on.
        const int errors = compiler.Errors().Errors();
        std::string bytes = CompileTable(kind, SheetsOf(compiler, kind.name), compiler.Errors());
        if (compiler.Errors().Errors() != errors) continue;
        const std::string name = "MemoryPack/" + kind.name;
        // The job holds its own copies, since it runs after this round of the loop is over.
        Job job{name, Fingerprint().Add(bytes),
                [name, bytes](Output& output) { output.Write(name + ".bytes", bytes); }};
        jobs.push_back(std::move(job));
    }
    compiler.Run(std::move(jobs));
}

}  // namespace content
