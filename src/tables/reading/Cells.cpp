/*
 * Splits cell texts into numbers and keeps going past bad pieces. Ints and Rows catch a failure
 * for each piece and report it through CellPlace, so one bad piece does not cost the others;
 * Weighted builds on Rows.
 */
#include "tables/reading/Cells.h"

#include "framework/core/Log.h"
#include "framework/util/Split.h"
#include "framework/util/WholeNumber.h"

void CellPlace::Report(std::string_view piece, std::string_view reason) const {
    Log::Error("{0} {1}, {2}: \"{3}\" is left out: {4}", table, row, column, piece, reason);
}

std::vector<int> Cells::Ints(std::string_view text, const CellPlace& place, char separator) {
    std::vector<int> numbers;
    for (std::string_view piece : Split(text, separator)) {
        try {
            numbers.push_back(ReadWholeNumber(piece));
        } catch (const std::exception& failure) {
            place.Report(piece, failure.what());
        }
    }
    return numbers;
}

std::vector<std::vector<int>> Cells::Rows(std::string_view text, std::size_t columns,
                                          const CellPlace& place) {
    std::vector<std::vector<int>> rows;
    for (std::string_view piece : Split(text, ';')) {
        try {
            std::vector<int> row;
            for (std::string_view number : Split(piece, '|')) {
                // Stops before reading further numbers, so even an unreadable one there does no
                // harm: with two columns, "3|1|x" gives 3 and 1.
                if (row.size() == columns) break;
                row.push_back(ReadWholeNumber(number));
            }
            // Thrown to the catch below, so that a short row is reported and dropped in the same
            // way as an unreadable one.
            if (row.size() < columns) throw std::invalid_argument("numbers are missing");
            rows.push_back(std::move(row));
        } catch (const std::exception& failure) {
            place.Report(piece, failure.what());
        }
    }
    return rows;
}

WeightedIds Cells::Weighted(std::string_view text, const CellPlace& place) {
    WeightedIds pool;
    // Rows returns only rows of exactly two numbers, so both accesses are in range and the two
    // lists stay equally long.
    for (auto& row : Rows(text, 2, place)) {
        pool.ids.push_back(row[0]);
        pool.weights.push_back(row[1]);
    }
    return pool;
}
