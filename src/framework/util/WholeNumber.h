// A number in the cell of a table: blanks around it and one sign are fine.
#pragma once

#include <string_view>

// Fails with std::invalid_argument, which says why.
int ReadWholeNumber(std::string_view text);
// `otherwise` for what is no number.
int ReadWholeNumberOr(std::string_view text, int otherwise);
