// Where a line of text may end.
#pragma once

// Whether a new line may begin between these two neighbouring letters.
bool MayBreakBetween(char32_t before, char32_t after);
bool IsBlank(char32_t letter);  // vanishes at the end of a line
