// How counts are written beside pictures.
#pragma once

#include <cstdint>

class Text;
struct MergeItemData;
enum class ProductNameType : std::int32_t;

namespace GameExtension {
void SetItemText(Text& text, const MergeItemData& item, bool tight = true);     // "x3" or "x 3"
void SetItemAddText(Text& text, const MergeItemData& item, bool tight = true);  // "+3" or "+ 3"
void SetRedNumSignText(Text& text, int number);  // in a red dot: smaller from 10 on
// Writes the price of a package in place of the label's term; without a price the label stays.
void SetPriceFromProduct(Text& text, ProductNameType product);
}  // namespace GameExtension
