// How counts are written beside pictures.
#pragma once

class Text;
struct MergeItemData;

namespace GameExtension {
void SetItemText(Text& text, const MergeItemData& item, bool tight = true);     // "x3" or "x 3"
void SetItemAddText(Text& text, const MergeItemData& item, bool tight = true);  // "+3" or "+ 3"
void SetRedNumSignText(Text& text, int number);  // in a red dot: smaller from 10 on
}  // namespace GameExtension
