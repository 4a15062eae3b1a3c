// Writes the tables that the game reads at its start: content/tables/DTMail/mailData.csv holds the
// rows of that member of DTMail. The game's own member lists say which columns there are, so that a
// sheet and its record cannot drift apart. A table without sheets becomes an empty record.
#pragma once

#include <string>
#include <vector>

#include "../Report.h"
#include "tables/DataTable.h"

namespace content {

class Compiler;
void CompileTables(Compiler& compiler);

struct SheetText {
    std::string file;  // as messages name it
    std::string name;  // the table's member that it fills
    std::string text;
};
// The sheets of a table as designers wrote them.
std::vector<SheetText> ReadSheets(const Compiler& compiler, const std::string& table);
// The same with props in place of the chains that they name (see OrderedChains.h).
std::vector<SheetText> SheetsOf(const Compiler& compiler, const std::string& table);
// The table's record in its binary form.
std::string CompileTable(const TableKind& kind, const std::vector<SheetText>& sheets,
                         Report& report);

}  // namespace content
