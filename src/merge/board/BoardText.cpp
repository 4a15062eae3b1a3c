/*
 * Splits one prop's entry at '#' and turns its fields into numbers, throwing when there are too
 * few.
 */
#include "merge/board/BoardText.h"

#include "framework/util/WholeNumber.h"

BoardEntry ReadBoardEntry(std::string_view text, bool hasLevel) {
    const std::vector<std::string_view> fields = SplitAll(text, '#');
    const std::size_t numbers = hasLevel ? 5 : 4;
    if (fields.size() < numbers) throw std::invalid_argument("fields are missing");
    BoardEntry entry;
    entry.row = ReadWholeNumber(fields[0]);
    entry.column = ReadWholeNumber(fields[1]);
    entry.propId = ReadWholeNumber(fields[2]);
    entry.attachmentId = ReadWholeNumber(fields[3]);
    if (hasLevel) entry.levelRestrict = ReadWholeNumber(fields[4]);
    // The saved data comes right after the numbers: index 5 on the main board, 4 elsewhere.
    // Without that field it stays empty.
    if (fields.size() > numbers) entry.savedData.emplace(fields[numbers]);
    return entry;
}
