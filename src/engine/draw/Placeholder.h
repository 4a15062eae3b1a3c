// What stands in for a missing picture: a soft coloured plate with the initials of its name.
#pragma once

#include "engine/draw/Picture.h"

namespace Placeholder {
PicturePtr Make(const std::string& address, const std::string& name);
}
