// The engine of one run: it opens the window, the store and the assets, and runs frames.
//
// One frame, in this order:
//   1. system events and input; pause, focus, quit, low memory
//   2. answers to earlier questions
//   3. start hooks of new components, then frame hooks of active ones
//   4. tweens, routines, skeletons, particles
//   5. late hooks, then what SetLastWork names (boards into models, models into the store)
//   6. layout, end-of-frame work, drawing; then destroyed objects are freed
#pragma once

#include <memory>
#include <string>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Listeners.h"

class PreferenceStore;
class TimeSource;

enum class Display {
    None,       // no pictures at all: most tests
    Offscreen,  // draws without a display, for pictures of screens
    Window
};

struct EngineSettings {
    std::string title = "Murmelvale";
    std::string assetFolder;  // what the content compiler wrote; "" = no assets at all
    std::string dataFolder;   // the store and what the services keep; "" = in memory
    std::string cloudFolder;  // what the built-in services share between stores; "" = dataFolder
    std::shared_ptr<PreferenceStore> store;  // in place of the data folder's
    Display display = Display::Window;
    Vector2Int pixels{1080, 1920};     // Window: the largest size that fits the screen is taken
    std::shared_ptr<TimeSource> time;  // none: the device's
    // Files and networks answer as soon as they can; without threads always in the same frame,
    // as tests want it.
    bool threads = true;
};

class Engine {
public:
    explicit Engine(EngineSettings settings);
    ~Engine();  // destroys the scene, stops the services; a new run may begin afterwards
    Engine(const Engine&) = delete;
    Engine& operator=(const Engine&) = delete;

    // Whoever plays the game by hand needs a picture only now and then.
    enum class Drawing { Off, On };
    void Frame(Drawing drawing = Drawing::On);
    // Frames until the game quits, at most `TargetFrameRate` a second.
    void Run();

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};

// What the running program is told by its device, and what it asks of it.
namespace App {
extern Listeners<bool> paused;  // true when sent to the background, false when back
extern Listeners<bool> focused;
extern Listeners<> quitting;
extern Listeners<> lowMemory;
extern Listeners<> inBackground;  // told a few times a second meanwhile, when no frames run

void Quit();  // ends the run after this frame, `quitting` included
bool IsQuitting();
// In the background: no frames run and no sound is heard until it is back.
bool IsPaused();
void SetTargetFrameRate(int framesPerSecond);
int TargetFrameRate();
// The very last work of each frame's game part: saving.
void SetLastWork(Action<> work);

// For the engine and tests: tells the listeners and does the last work at once, since the system
// may end a program that is in the background without another word.
void SetPaused(bool on);
void TellQuitting();
}  // namespace App
