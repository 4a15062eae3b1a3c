/*
 * Tests whether a moment lies in a window; moments strictly between the edges count whatever edges
 * says.
 */
#include "tables/reading/DayWindow.h"

bool DayWindow::Holds(std::int64_t begin, std::int64_t end, std::int64_t now, Edges edges) {
    const bool withBegin = edges == Edges::Begin || edges == Edges::Both;
    const bool withEnd = edges == Edges::End || edges == Edges::Both;
    // With Edges::Begin, a window from 100 to 200 holds at 100 and 199 but not at 200.
    return (begin < now || (withBegin && begin == now)) && (now < end || (withEnd && now == end));
}
