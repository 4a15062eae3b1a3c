// What the rules of all passes and packs ask for again and again.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "tables/ProductNameType.h"

namespace Offers {
std::int64_t Now();  // Unix seconds
int ShownLevel();
int Wave();
bool IsIAPScheme();
// 1 for the first catalogue, 2 for all later ones: which rows of a pack's table count.
int TableVersion();
int ActivityTier();
// So many packages with consecutive numbers.
std::vector<ProductNameType> Ladder(ProductNameType first, int count);
void Report(const std::string& event, const Json::Object& parameters = {});
// Also tells how far the player is.
void ReportProgress(const std::string& event, const Json::Object& more = {});

// The first row of a table that fits, or null.
template <class Row, class Fits>
const Row* FirstRow(const std::vector<Row>& rows, Fits fits) {
    for (const Row& row : rows)
        if (fits(row)) return &row;
    return nullptr;
}
}  // namespace Offers
