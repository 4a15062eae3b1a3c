// The sentence about a prop in the bars under the board and under the storage.
#pragma once

#include <string>

class LocalizedText;

// An empty term clears the text. One that tells what the prop merges into is given that name.
void ShowPropDescription(LocalizedText& text, int propId, const std::string& term);
