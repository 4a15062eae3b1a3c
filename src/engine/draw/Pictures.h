// Finds pictures by address, "GeneralAtlas[plate]", in the atlases that the content compiler wrote:
// atlas/NAME.txt lists the sprites of the pages atlas/NAME-0.png, -1 ... An address without
// brackets, "Normal_Logo", is the file picture/Normal_Logo.png.
//
// Nothing is read before it is asked for, and no page before it is drawn.
#pragma once

#include <string>
#include <vector>

#include "engine/draw/Picture.h"

namespace Pictures {
// Looks through these asset folders; an atlas in an earlier one wins.
void Open(std::vector<std::string> assetFolders);
// After new content came: what was missing is looked for again.
void LookAgain();
void Close();

bool Has(const std::string& address);
// A missing one comes as a drawn plate with its initials, and is logged once.
PicturePtr Find(const std::string& address);
// A PNG file as a picture of its own. Fails with an ordinary error that names the file.
PicturePtr FromFile(const std::string& file);
}  // namespace Pictures
