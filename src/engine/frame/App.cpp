/*
 * Keeps the state of the running app and tells listeners when it changes. Quit merely raises a
 * flag that IsQuitting shows; the listeners hear of the end through TellQuitting. Pausing and
 * quitting both finish with the last work, after the listeners, so that it covers what they did.
 */
#include "engine/frame/App.h"

#include "engine/base/Guard.h"
#include "engine/base/Listeners.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/sound/Sound.h"

namespace App {
Listeners<bool> paused;
Listeners<bool> focused;
Listeners<> quitting;
Listeners<> lowMemory;
Listeners<> inBackground;

namespace {
struct State {
    bool quits = false;
    bool toldQuitting = false;
    bool isPaused = false;
    int frameRate = 60;
    Action<> lastWork;
};
State state;
}  // namespace

void Quit() {
    state.quits = true;
}
bool IsQuitting() {
    return state.quits;
}
bool IsPaused() {
    return state.isPaused;
}
void SetTargetFrameRate(int framesPerSecond) {
    state.frameRate = std::clamp(framesPerSecond, 1, 60);
}
int TargetFrameRate() {
    return state.frameRate;
}
void SetLastWork(Action<> work) {
    state.lastWork = std::move(work);
}

void SetPaused(bool on) {
    // Listeners hear of changes only, not of a state set twice.
    if (state.isPaused == on) return;
    state.isPaused = on;
    if (on) Input::CancelTouches();
    Sound::SetPaused(on);
    paused(on);
    if (on) DoLastWork();
}

void TellQuitting() {
    state.quits = true;
    // Marked before the listeners run, so one that calls back in here returns at once.
    if (std::exchange(state.toldQuitting, true)) return;
    quitting();
    DoLastWork();
}

void DoLastWork() {
    Safely("last work of the frame", [] { state.lastWork(); });
}

void Forget() {
    paused.Clear();
    focused.Clear();
    quitting.Clear();
    lowMemory.Clear();
    inBackground.Clear();
    state = {};
}
}  // namespace App
