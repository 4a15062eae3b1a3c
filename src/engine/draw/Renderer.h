// The window and what is drawn in it. Only the engine knows this class.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

struct Pixels;
enum class Display;

namespace Renderer {
// Opens what `display` asks for and tells Screen its size. Without a graphics card, or without any
// graphics library, a slower drawer in plain memory takes over.
void Open(const std::string& title, Display display, Vector2Int pixels);
void Close();
bool IsOpen();
// "opengl", "software" ...; empty while closed.
std::string DriverName();

// The game fills the window but for bars at the sides when it is wider than a tablet. This turns a
// point of the window, as the system tells touches, into screen pixels from the lower left corner.
Vector2 FromWindow(Vector2 windowPoint);

// Draws the scene and shows it. A frame that equals the last one is not painted again, and idle
// motions are painted less often while nobody touches the screen.
void DrawFrame();
int PaintedFrames();  // since it was opened
// For measuring: a driver may put painting off, or drop frames that nobody reads.
void WaitUntilPainted();
// The last frame; empty when there is none.
Pixels TakePicture();
// The same as a PNG file; false when there is no picture or the file cannot be written.
bool SavePicture(const std::string& file);
}  // namespace Renderer
