/*
 * Turns the rows of the starting board into cells and picks which of two boards a player gets.
 * Cells walks the seven text columns in order and has ReadCell split each at its slashes. A cell
 * that cannot be read is reported and stays empty.
 */
#include "tables/props/DTMergeLevelInit.h"

#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"
#include "tables/fronts/TableChoices.h"
#include "tables/reading/Cells.h"

namespace {
// The order here is the order of the cells that Cells returns; the names serve only its log lines.
constexpr std::pair<const char*, std::string MergeLevelInitData::*> Columns[] = {
    {"Column1", &MergeLevelInitData::Column1}, {"Column2", &MergeLevelInitData::Column2},
    {"Column3", &MergeLevelInitData::Column3}, {"Column4", &MergeLevelInitData::Column4},
    {"Column5", &MergeLevelInitData::Column5}, {"Column6", &MergeLevelInitData::Column6},
    {"Column7", &MergeLevelInitData::Column7}};

// Filled parts move up, so "100103//5" gives propID 100103, attachmentID 5 and levelRestrict 0.
// Parts after the third are ignored, and an empty text gives three zeros.
MergeLevelInitData::Cell ReadCell(std::string_view text) {
    int parts[3] = {};
    int count = 0;
    // Empty parts do not count: "100103//5" names a box.
    for (const std::string_view part : Split(text, '/'))
        if (!part.empty() && count < 3) parts[count++] = ReadWholeNumber(part);
    return {parts[0], parts[1], parts[2]};
}
}  // namespace

std::vector<MergeLevelInitData::Cell> MergeLevelInitData::Cells() const {
    std::vector<Cell> cells;
    for (auto& [name, column] : Columns) {
        // The cell is added before it is read, so that a failure leaves zeros in its place and the
        // later columns keep their positions.
        Cell& cell = cells.emplace_back();
        try {
            cell = ReadCell(this->*column);
        } catch (const std::exception& failure) {
            CellPlace("MergeLevelInitData", Row, name).Report(this->*column, failure.what());
        }
    }
    return cells;
}

const std::vector<MergeLevelInitData>& DTMergeLevelInit::ActiveMergeLevelInitData() const {
    const bool isOther = TableChoices::Get().UseMergeTaskOverrider();
    return isOther && !mergeLevelInitDataOverrider.empty() ? mergeLevelInitDataOverrider
                                                           : mergeLevelInitData;
}

// Searches only the board that is active for this player; the first row with that number wins, and
// null comes back without a log line.
const MergeLevelInitData* DTMergeLevelInit::GetDataRow(int row) const {
    for (auto& each : ActiveMergeLevelInitData())
        if (each.Row == row) return &each;
    return nullptr;
}
