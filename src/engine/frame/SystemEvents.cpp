/*
 * Translates SDL events into calls to Input and App. Events take one of two ways: Pump and Wait
 * draw them from SDL's queue and give them to Hear, while HearAtOnce is called by SDL itself as an
 * event is added, for those that cannot wait. Open registers that watch and Close removes it.
 * Touches and the left mouse button end up as the same finger calls to Input, with places turned
 * into picture pixels first.
 */
#include "engine/frame/SystemEvents.h"

#include <SDL.h>

#include "engine/draw/Renderer.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"

namespace SystemEvents {
namespace {
// Fingers have long numbers in the system and small ones here; the lowest free one is given.
std::vector<std::optional<SDL_FingerID>> fingers;

int NumberOf(SDL_FingerID id, bool pressed) {
    std::size_t unused = fingers.size();
    // Walking from the back leaves the lowest free slot in `unused` and still finds the id
    // wherever it is. With slots {A, free, C} a new finger gets 1.
    for (std::size_t i = fingers.size(); i-- > 0;) {
        if (fingers[i] == id) return static_cast<int>(i);
        if (!fingers[i]) unused = i;
    }
    // Moves and releases never take a number, so a finger whose press was not seen stays unknown.
    if (!pressed) return -1;
    if (unused == fingers.size()) fingers.emplace_back();
    fingers[unused] = id;
    return static_cast<int>(unused);
}

Vector2 PlaceOf(const SDL_TouchFingerEvent& touch) {
    const auto pixels = Screen::Pixels();
    if (SDL_Window* window = SDL_GetWindowFromID(touch.windowID)) {
        int width = 1, height = 1;
        // SDL gives finger places as shares of the window from 0 to 1; times the window size they
        // are in the units of mouse events, which FromWindow takes too.
        SDL_GetWindowSize(window, &width, &height);
        return Renderer::FromWindow(
            {touch.x * static_cast<float>(width), touch.y * static_cast<float>(height)});
    }
    // Without a window only the direction of y has to be turned: SDL counts downward from the top,
    // Input upward from the bottom.
    return {touch.x * static_cast<float>(pixels.x), (1 - touch.y) * static_cast<float>(pixels.y)};
}

Vector2 PlaceOf(int x, int y) {
    return Renderer::FromWindow({static_cast<float>(x), static_cast<float>(y)});
}

// A wide window has dark bars beside the picture, and what lies beneath them is not seen.
void Press(int finger, Vector2 at) {
    // Only presses are checked. Input ignores moves and releases of a finger whose press it did
    // not hear, while a drag that began in the picture may go on over the bars.
    if (at.x >= 0 && at.x <= static_cast<float>(Screen::Pixels().x)) Input::FeedPress(finger, at);
}

void HearFinger(const SDL_TouchFingerEvent& touch) {
    const int finger = NumberOf(touch.fingerId, touch.type == SDL_FINGERDOWN);
    if (finger < 0) return;
    if (touch.type == SDL_FINGERDOWN) {
        Press(finger, PlaceOf(touch));
    } else if (touch.type == SDL_FINGERMOTION) {
        Input::FeedMove(finger, PlaceOf(touch));
    } else {
        Input::FeedRelease(finger, PlaceOf(touch));
        // Freed only after the release is queued. If a new finger gets this number in the same
        // frame, Input holds its press back until the old touch is gone.
        fingers[static_cast<std::size_t>(finger)].reset();
    }
}

void HearMouseButton(const SDL_MouseButtonEvent& button) {
    const bool down = button.type == SDL_MOUSEBUTTONDOWN;
    // SDL numbers the middle button 2 and the right one 3; here right is 1 and middle is 2.
    if (button.button == SDL_BUTTON_RIGHT) Input::FeedButton(1, down);
    if (button.button == SDL_BUTTON_MIDDLE) Input::FeedButton(2, down);
    if (button.button != SDL_BUTTON_LEFT) return;
    if (down) {
        Press(0, PlaceOf(button.x, button.y));
    } else {
        Input::FeedRelease(0, PlaceOf(button.x, button.y));
    }
}

void HearKey(const SDL_KeyboardEvent& key) {
    const auto code = key.keysym.sym;
    const bool back = code == SDLK_AC_BACK || code == SDLK_ESCAPE;
    // A key held down goes back once, yet each repeat still reaches FeedKey. Escape and the back
    // key are fed both ways.
    if (back && !key.repeat) Input::FeedBackKey();
    Input::FeedKey(code);
}

void HearWindow(const SDL_WindowEvent& window) {
    switch (window.event) {
        case SDL_WINDOWEVENT_MINIMIZED:
            App::SetPaused(true);
            break;
        case SDL_WINDOWEVENT_RESTORED:
            App::SetPaused(false);
            break;
        case SDL_WINDOWEVENT_FOCUS_GAINED:
            App::focused(true);
            break;
        case SDL_WINDOWEVENT_FOCUS_LOST:
            // Releases may go to another window from now on, so the touches are ended here and
            // none stays down.
            Input::CancelTouches();
            App::focused(false);
            break;
        default:
            break;
    }
}

void Hear(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            App::Quit();
            break;
        case SDL_WINDOWEVENT:
            HearWindow(event.window);
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            HearFinger(event.tfinger);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            HearMouseButton(event.button);
            break;
        case SDL_MOUSEMOTION:
            // With the left button held the mouse is finger 0 being dragged; otherwise it moves
            // just the pointer.
            if (event.motion.state & SDL_BUTTON_LMASK) {
                Input::FeedMove(0, PlaceOf(event.motion.x, event.motion.y));
            } else {
                Input::FeedHover(PlaceOf(event.motion.x, event.motion.y));
            }
            break;
        case SDL_MOUSEWHEEL:
            Input::FeedWheel(event.wheel.preciseY);
            break;
        case SDL_KEYDOWN:
            HearKey(event.key);
            break;
        case SDL_TEXTINPUT:
            Input::FeedText(event.text.text);
            break;
        default:
            break;
    }
}

// A phone may stop the program as soon as this returns, so nothing can wait for the next frame.
int HearAtOnce(void*, SDL_Event* event) {
    switch (event->type) {
        // Hear leaves the SDL_APP_ events out, so they are not handled a second time when Pump
        // finds them in the queue.
        case SDL_APP_WILLENTERBACKGROUND:
            App::SetPaused(true);
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            App::SetPaused(false);
            break;
        case SDL_APP_LOWMEMORY:
            App::lowMemory();
            break;
        case SDL_APP_TERMINATING:
            // Tells the listeners directly: App::Quit would count on a frame that may never run.
            App::TellQuitting();
            break;
        default:
            break;
    }
    // SDL ignores what a watch returns; the event is queued either way.
    return 0;
}
}  // namespace

void Open() {
    fingers.clear();
    // SDL can make mouse events out of touches and touches out of mouse events. Both are turned
    // off, or one press would arrive twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_AddEventWatch(HearAtOnce, nullptr);
}

void Close() {
    SDL_DelEventWatch(HearAtOnce, nullptr);
}

void Pump() {
    for (SDL_Event event; SDL_PollEvent(&event);) Hear(event);
}

void Wait() {
    SDL_Event event;
    // Handles one event at most, then Run looks at the pause again. The limit of 100 ms lets
    // `inBackground` be told about ten times a second when nothing comes.
    if (SDL_WaitEventTimeout(&event, 100)) Hear(event);
}
}  // namespace SystemEvents
