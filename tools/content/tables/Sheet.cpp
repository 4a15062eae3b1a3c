/*
 * Turns the comma-separated text of one sheet into rows under named columns, then repeats those
 * rows and looks for keys used twice. ReadSheet hands the lines in order to one SheetReader, which
 * keeps what remarks above the header say until the header shows where the named columns stand.
 * WriteOutRepeats and CheckKeys work on the finished sheet and index cells by column, so they need
 * rows as long as the header, which the reader sees to. Damage goes to the Report and reading goes
 * on.
 */
#include "Sheet.h"

#include <algorithm>
#include <charconv>
#include <limits>
#include <map>
#include <optional>

#include "../Phrase.h"
#include "OrderedChains.h"
#include "engine/base/DateTime.h"

namespace content {

namespace {

// The whole text has to be the number: "12a", " 12", "+12", an empty text and a number too big for
// 64 bits give nothing.
std::optional<std::int64_t> WholeNumber(std::string_view text) {
    std::int64_t number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
    return number;
}

// "a,"b, c",""quoted""": a cell in quotes may hold commas, and quotes written twice.
std::optional<std::vector<std::string>> SplitCells(std::string_view line) {
    std::vector<std::string> cells(1);
    bool quoted = false;
    for (std::size_t i = 0; i < line.size(); ++i) {
        std::string& cell = cells.back();
        // Inside quotes this pair has to be tested before the single quote below, which would end
        // the quoted part. The extra step of i skips the second quote, so "say ""hi""" becomes say
        // "hi".
        if (quoted && line[i] == '"' && i + 1 < line.size() && line[i + 1] == '"') {
            cell += line[++i];
        } else if (line[i] == '"' && (quoted || cell.empty())) {
            quoted = !quoted;
        } else if (line[i] == ',' && !quoted) {
            cells.emplace_back();
        } else {
            cell += line[i];
        }
    }
    if (quoted) return std::nullopt;
    return cells;
}

bool IsBlank(const std::vector<std::string>& cells) {
    return std::all_of(cells.begin(), cells.end(), [](auto& cell) { return Trim(cell).empty(); });
}

// Takes a count and a unit, with or without an s: "4 weeks" becomes 28 days. The limit of 10,000
// keeps seven times the count well inside an int.
std::optional<Repeat> ReadRepeat(std::string_view text) {
    std::vector<std::string_view> words;
    for (std::string_view word : Split(text, ' '))
        if (!word.empty()) words.push_back(word);
    if (words.size() != 2) return std::nullopt;
    const auto count = WholeNumber(words[0]);
    if (!count || *count < 1 || *count > 10'000) return std::nullopt;
    const int number = static_cast<int>(*count);
    std::string_view unit = words[1];
    if (unit.ends_with('s')) unit.remove_suffix(1);
    if (unit == "day") return Repeat{number, 0};
    if (unit == "week") return Repeat{7 * number, 0};
    if (unit == "year") return Repeat{0, number};
    if (unit == "time") return Repeat{.times = number};
    return std::nullopt;
}

// "2026/1/5", alone or before a time of day.
struct SheetDate {
    DateTime day;
    std::string rest;
};
// A time of day stays in rest with the blank before it: "2026/1/5 08:00" gives that day and "
// 08:00", so MovedDate can put it back unchanged.
std::optional<SheetDate> ReadDate(std::string_view cell) {
    const auto end = std::min(cell.find(' '), cell.size());
    const auto parts = Split(cell.substr(0, end), '/');
    if (parts.size() != 3) return std::nullopt;
    int numbers[3];
    for (int i = 0; i < 3; ++i) {
        const auto number = WholeNumber(parts[i]);
        if (!number || *number < 1 || *number > 9999) return std::nullopt;
        numbers[i] = static_cast<int>(*number);
    }
    const DateTime day = DateTime::Of(numbers[0], numbers[1], numbers[2]);
    if (day == DateTime()) return std::nullopt;
    return SheetDate{day, std::string(cell.substr(end))};
}

// Counts from the date as written, not from the previous copy, so a day that had to give way comes
// back: 2024/2/29 moved by one year becomes 2025/2/28, and by four years 2028/2/29 again.
std::string MovedDate(const SheetDate& date, const Repeat& repeat, int times) {
    DateTime day = date.day.AddDays(repeat.days * times);
    if (repeat.years) {
        const int year = date.day.Year() + repeat.years * times;
        day = DateTime::Of(year, date.day.Month(), date.day.Day());
        if (day == DateTime()) day = DateTime::Of(year, date.day.Month(), date.day.Day() - 1);
    }
    return std::to_string(day.Year()) + "/" + std::to_string(day.Month()) + "/" +
           std::to_string(day.Day()) + date.rest;
}

// What a line above the header lists.
struct ColumnNames {
    std::vector<std::string> names;
    int line = 0;
};

void AddTo(std::string& cell, std::int64_t amount) {
    if (const auto number = WholeNumber(cell)) cell = std::to_string(*number + amount);
}

class SheetReader {
public:
    SheetReader(const std::string& file, Report& report) : report(report) { sheet.file = file; }

    void Line(int number, std::string_view line) {
        if (line.starts_with('#')) return Remark(number, line.substr(1));
        const auto cells = SplitCells(line);
        if (!cells) return report.Error({sheet.file, number, {}}, "a quote is not closed");
        if (IsBlank(*cells)) return;
        if (sheet.columns.empty()) {
            Header(number, *cells);
        } else {
            Row(number, *cells);
        }
    }

    Sheet Finish() {
        if (sheet.columns.empty()) report.Error({sheet.file, 0, {}}, "there is no header");
        return std::move(sheet);
    }

private:
    void Remark(int number, std::string_view text) {
        while (!text.empty() && (text.back() == ',' || text.back() == ' ')) text.remove_suffix(1);
        // The word has to follow the # at once; "# also" is a plain remark. Unlike the words
        // below, this one may also stand under the header.
        if (text.starts_with("also ")) {
            for (std::string_view name : Split(text.substr(5), ','))
                sheet.alsoLists.emplace_back(Trim(name));
            return;
        }
        const bool repeats = text.starts_with("repeat "), keys = text.starts_with("key ");
        const bool counts = text.starts_with("count ");
        if (!repeats && !keys && !counts) return;
        if (!sheet.columns.empty())
            return report.Error({sheet.file, number, {}}, "this belongs above the header");
        // Columns are not known yet, so the names wait here for Header. Several such lines add up,
        // and errors name the last of them.
        if (keys || counts) {
            ColumnNames& named = keys ? keyNames : countNames;
            named.line = number;
            for (std::string_view name : Split(text.substr(text.find(' ')), ','))
                named.names.emplace_back(Trim(name));
        } else if (const auto repeat = ReadRepeat(text.substr(7))) {
            sheet.repeat = *repeat;
        } else {
            report.Error({sheet.file, number, {}}, "write for example: #repeat 4 weeks");
        }
    }

    void Header(int number, const std::vector<std::string>& cells) {
        sheet.headerLine = number;
        // The loop that drops unnamed columns at the end would run past the front if all names
        // were empty; Line has let no blank line through.
        for (auto& cell : cells) sheet.columns.emplace_back(Trim(cell));
        while (sheet.columns.back().empty()) sheet.columns.pop_back();
        // "#key none" fills keyNames but Find passes over "none", which leaves the key empty and
        // switches the check off; without any #key line the first column is the key.
        sheet.key = keyNames.names.empty() ? std::vector<std::size_t>{0} : Find(keyNames);
        sheet.counting = Find(countNames);
    }

    std::vector<std::size_t> Find(const ColumnNames& named) {
        std::vector<std::size_t> found;
        for (auto& name : named.names) {
            if (name == "none") continue;
            const auto column = std::find(sheet.columns.begin(), sheet.columns.end(), name);
            if (column == sheet.columns.end()) {
                report.Error({sheet.file, named.line, {}}, "there is no column \"" + name + "\"");
            } else {
                found.push_back(static_cast<std::size_t>(column - sheet.columns.begin()));
            }
        }
        return found;
    }

    void Row(int number, std::vector<std::string> cells) {
        while (cells.size() > sheet.columns.size() && Trim(cells.back()).empty()) cells.pop_back();
        if (cells.size() > sheet.columns.size()) {
            report.Error({sheet.file, number, {}}, std::to_string(cells.size()) + " cells under " +
                                                       std::to_string(sheet.columns.size()) +
                                                       " columns");
        }
        // Fills short rows with empty cells and cuts long ones, which were reported above, so that
        // each row has one cell for each column.
        cells.resize(sheet.columns.size());
        sheet.rows.push_back({number, std::move(cells)});
    }

    Sheet sheet;
    Report& report;
    ColumnNames keyNames, countNames;
};

}  // namespace

Sheet ReadSheet(const std::string& file, std::string_view text, Report& report) {
    // A byte order mark would otherwise stick to the first column's name or hide the # of a
    // remark.
    if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
    SheetReader reader(file, report);
    int number = 0;
    for (std::string_view line : Split(text, '\n')) {
        if (line.ends_with('\r')) line.remove_suffix(1);
        ++number;
        // Rows made from one line of the file share its number, so messages lead to the line that
        // the designer wrote.
        for (std::string_view row : Split(line, RowsOfOneLine)) reader.Line(number, row);
    }
    return reader.Finish();
}

// Appends copies of the written rows, round after round. Each round raises the first key by the
// span of the written keys: with 10 and 12 the span is 3, so the copies get 13 and 15, then 16 and
// 18.
void WriteOutRepeats(Sheet& sheet, int lastYear, Report& report) {
    if (!sheet.repeat.Set() || sheet.rows.empty()) return;
    std::int64_t least = std::numeric_limits<std::int64_t>::max(), most = 0;
    int firstYear = lastYear + 1;
    for (auto& row : sheet.rows) {
        for (auto& cell : row.cells)
            if (const auto date = ReadDate(cell)) firstYear = std::min(firstYear, date->day.Year());
        if (sheet.key.empty()) continue;
        const auto id = WholeNumber(row.cells[sheet.key[0]]);
        least = std::min(least, id.value_or(0));
        most = std::max(most, id.value_or(0));
    }
    if (firstYear > lastYear && !sheet.repeat.times) {
        return report.Error({sheet.file, sheet.headerLine, {}}, "rows repeat, but none has a date");
    }
    const std::size_t count = sheet.rows.size();
    // Goes on while the round before had a date up to lastYear, so the last round is the first
    // whose dates all lie beyond it: a yearly date in 2039 with lastYear 2040 also gets 2040 and
    // 2041. With "20 times" and no dates, the written rows count as the first round and 19 follow.
    for (int times = 1; firstYear <= lastYear || times < sheet.repeat.times; ++times) {
        firstYear = lastYear + 1;
        for (std::size_t i = 0; i < count; ++i) {
            SheetRow copy = sheet.rows[i];
            for (auto& cell : copy.cells) {
                if (const auto date = ReadDate(cell); date && !sheet.repeat.times) {
                    cell = MovedDate(*date, sheet.repeat, times);
                    firstYear = std::min(firstYear, ReadDate(cell)->day.Year());
                }
            }
            if (!sheet.key.empty()) AddTo(copy.cells[sheet.key[0]], times * (most - least + 1));
            for (const std::size_t column : sheet.counting) AddTo(copy.cells[column], times);
            sheet.rows.push_back(std::move(copy));
        }
    }
}

// The caller keeps `seen` from sheet to sheet, so a key used in two files of one list is found
// too. The first place stays in the map, and later twins are reported against it.
void CheckKeys(const Sheet& sheet, KeyPlaces& seen, Report& report) {
    if (sheet.key.empty()) return;
    for (auto& row : sheet.rows) {
        std::string key;
        for (std::size_t column : sheet.key) key += (key.empty() ? "" : ", ") + row.cells[column];
        const auto [first, isNew] = seen.try_emplace(key, sheet.At(row, sheet.key[0]));
        if (isNew) continue;
        const Place& twin = first->second;
        report.Error(sheet.At(row, sheet.key[0]),
                     "\"" + key + "\" stands in line " + std::to_string(twin.line) +
                         (twin.file == sheet.file ? "" : " of " + twin.file) +
                         " already (if rows may share it, name what tells them apart: #key a, b)");
    }
}

}  // namespace content
