/*
 * Turns the text cells of the event sheets into days, ids, squares and boost steps. Cells are
 * parsed anew at each call, so callers that ask often should keep the result. Lists of whole
 * numbers go through the shared cell reader, which is told the table, row and column; the icon
 * position and the boost texts use a strict reader here and fall back to fixed values.
 */
#include "events/kit/run/EventTables.h"

#include <algorithm>
#include <array>
#include <charconv>

#include "events/kit/board/BoardReport.h"
#include "framework/util/Split.h"
#include "tables/DataTableComponent.h"
#include "tables/fronts/TableChoices.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/reading/Cells.h"

namespace {
int ByScheme(int plain, int purchase) {
    return TableChoices::Get().PlayerIsIAPScheme() ? purchase : plain;
}

template <class Number>
std::optional<Number> TryRead(std::string_view text) {
    Number number{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    // The whole text has to be the number: "12a", " 12" and an empty text all give nothing.
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

std::vector<Vector2Int> ReadSquares(const std::string& text, const CellPlace& place) {
    std::vector<Vector2Int> squares;
    for (const std::string_view piece : Split(text, ';')) {
        const std::vector<int> numbers = Cells::Ints(piece, place, ',');
        // A piece with fewer than two numbers is dropped, and numbers after the second are
        // ignored.
        if (numbers.size() >= 2) squares.push_back({numbers[0], numbers[1]});
    }
    return squares;
}
}  // namespace

std::int64_t EventSchedule::PreviewDayTimeStamp() const {
    // Without a preview day the preview begins with the run itself, so asking with or without it
    // gives the same answer.
    return previewStartDay.empty() ? StartDayTimeStamp() : preview.BeginOf(previewStartDay);
}

int EventSchedule::ConfigIndexInPlayerTier() const {
    return ByScheme(configIndexInPlayerTier, configIndexInPlayerTier_IAP);
}

int EventSchedule::RewardInfoID() const {
    return ByScheme(rewardInfoID, rewardInfoID_IAP);
}

int EventSchedule::CollectionID() const {
    return ByScheme(collectionID, collectionID_IAP);
}

const std::vector<int>& EventSchedule::MainSeries() const {
    // Static, because the caller gets a reference that must outlive this call.
    static const std::vector<int> none;
    const PropMergeData* series = TableOf<DTMergePropMergeData>()->GetDataRow(mainSeriesID);
    return series ? series->MergeRoute() : none;
}

std::vector<int> EventPropCollection::PropsToCollect() const {
    return Cells::Ints(seriesContent, {"EventPropCollection", propCollectionID, "seriesContent"});
}

std::vector<Vector2Int> EventUnlockInfo::Area(int rowOffset, int rows, int columns) const {
    std::vector<Vector2Int> area;
    const auto corners =
        ReadSquares(unlockAreaSimple, {"EventUnlockInfo", step, "unlockAreaSimple"});
    if (corners.size() >= 2) {
        // The corners may stand in either order. "0,4;6,5" with an offset of 2 covers columns 0 to
        // 6 of rows 6 and 7, which is 14 squares on a board of 7 columns and 9 rows.
        const auto [left, right] = std::minmax(corners[0].x, corners[1].x);
        const auto [low, high] = std::minmax(corners[0].y, corners[1].y);
        // The offset is added before the limits are applied, so an area can slide partly or wholly
        // off the board; what lies outside is left out.
        for (int row = std::max(low + rowOffset, 0); row <= high + rowOffset && row < rows; ++row)
            for (int column = std::max(left, 0); column <= right && column < columns; ++column)
                area.push_back({column, row});
    }
    for (Vector2Int square :
         ReadSquares(unlockAreaDetail, {"EventUnlockInfo", step, "unlockAreaDetail"})) {
        square.y += rowOffset;
        if (square.x >= 0 && square.x < columns && square.y >= 0 && square.y < rows)
            area.push_back(square);
    }
    return area;
}

Vector2 EventUnlockInfo::UnlockIconPos() const {
    const auto numbers = SplitAll(unlockIconPos, ',');
    if (numbers.size() < 2) return {};
    // Each half is read on its own: "3.5,x" gives 3.5 and 0.
    return {TryRead<float>(numbers[0]).value_or(0), TryRead<float>(numbers[1]).value_or(0)};
}

EventLevelInitRow::Cell EventLevelInitRow::GetCell(int column) const {
    const std::array cells{&column1, &column2, &column3, &column4, &column5, &column6, &column7};
    if (column < 0 || column >= static_cast<int>(cells.size())) return {};
    // Column 0 reads column1. "12/3" is prop 12 with attachment 3, "12" has attachment 0, and an
    // empty cell gives 0 for both.
    const auto ids = Cells::Ints(*cells[static_cast<std::size_t>(column)],
                                 {"EventLevelInitRow", row, "column"}, '/');
    return {ids.empty() ? 0 : ids[0], ids.size() < 2 ? 0 : ids[1]};
}

bool EventBoostSchedule::Holds(std::int64_t now) const {
    // A row without an end day never holds, while one without a start day has been running since
    // time 0.
    return !endDay.empty() && DayWindow::Holds(startDay.empty() ? 0 : start.BeginOf(startDay),
                                               end.EndOf(endDay), now, Edges::None);
}

EventBoostConfig::Step EventBoostConfig::GetStep(int step) const {
    const std::array<const std::string*, LastStep> texts{
        &step1InfoString, &step2InfoString, &step3InfoString, &step4InfoString, &step5InfoString,
        &step6InfoString, &step7InfoString, &step8InfoString, &step9InfoString, &step10InfoString};
    if (step < 1 || step > LastStep) return {};
    const auto pieces = SplitAll(*texts[static_cast<std::size_t>(step - 1)], '#');
    // Also the way out for an empty text: the step keeps its 3 hours and 30 minutes but is not
    // valid.
    if (pieces.size() != 3) return {};

    Step read;
    MergeItemData::ParseMergeItemDataList(pieces[0], read.rewards);
    const std::optional<int> hours = TryRead<int>(pieces[1]);
    read.inactiveHours = hours.value_or(0);
    read.lastMinutes = TryRead<int>(pieces[2]).value_or(0);
    // The optional is asked again because an unreadable number of hours has become 0 above, and a
    // written 0 is allowed. The minutes need no such check, since 0 is refused either way.
    read.isValid = !read.rewards.empty() && hours && *hours >= 0 && read.lastMinutes >= 1;
    return read;
}

int EventBoostConfig::DailyTarget(int day) const {
    int target = 0;
    for (const std::string_view entry : Split(dailyTargetString, ';')) {
        const auto pair = SplitAll(entry, '|');
        if (pair.size() != 2 || TryRead<int>(pair[0]) != day) continue;
        const int step = TryRead<int>(pair[1]).value_or(-1);
        // The last usable entry for a day wins. For "0|2;1|3" day 1 gives 3; a further "1|11" is
        // beyond the last step and leaves the 3 in place.
        if (step >= 0 && step <= LastStep) target = step;
    }
    return target;
}
