/*
 * Turns the text cells of the edition tables into values: the squares of a new board, the energy
 * price of a prop, and whether an edition is current. Entries without usable numbers are skipped.
 */
#include "events/kit/edition/EditionTables.h"

#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Split.h"
#include "tables/reading/Cells.h"
#include "tables/reading/WeightedPick.h"

bool EditionRow::IsCurrent() const {
    return skip < 1 && DayWindow::Holds(PreviewStartMomentTimeStamp(), EndMomentTimeStamp(),
                                        TimeUtil::GetRecentTimeStampInSeconds());
}

void ActivityLevelInitData::AppendCells(int row,
                                        std::vector<ActivityBoardKind::Cell>& cells) const {
    const std::array columns{&Column1, &Column2, &Column3, &Column4, &Column5, &Column6, &Column7};
    for (int column = 0; column < std::ssize(columns); ++column) {
        const auto ids =
            Cells::Ints(*columns[column], {"ActivityLevelInitData", Row, "Column"}, '/');
        // "12/3" in Column2 of row 0 becomes {0, 1, 12, 3}, and a plain "12" gets attachment 0.
        if (ids.empty() || ids[0] < 1) continue;
        cells.push_back({row, column, ids[0], ids.size() > 1 ? ids[1] : 0});
    }
}

EnergyCost EnergyCost::Draw(const std::string& table) {
    std::vector<EnergyCost> costs;
    std::vector<int> weights;
    for (const std::string_view entry : Split(table, ';')) {
        const auto numbers = Cells::Ints(entry, {"EnergyCost", table, "energyCostString"}, '|');
        if (numbers.size() < 2) continue;
        // "10|5" costs 10 at level 1 with weight 5; "20|2|3" costs 20 at level 2 with weight 3.
        // Both lists grow together, so the drawn index fits either.
        costs.push_back({numbers.front(), numbers.size() > 2 ? numbers[1] : 1});
        weights.push_back(numbers.back());
    }
    if (!costs.empty()) return costs[WeightedPick::Fair(weights)];
    Log::Error("Unexpected");
    return {};
}
