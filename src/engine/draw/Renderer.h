// The window and what is drawn in it. Only the engine knows this class.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

enum class Display;

namespace Renderer {
void Open(const std::string& title, Display display, Vector2Int pixels);
void Close();
bool IsOpen();
// Draws the scene and shows it.
void DrawFrame();
// The last frame as a PNG file; false when there is no picture or the file cannot be written.
bool SavePicture(const std::string& file);
}  // namespace Renderer
