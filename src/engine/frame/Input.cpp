/*
 * Queues what is fed in and turns it into state that holds for one frame. Most Feed calls only add
 * to the `fed` members; BeginFrame ends the phases of the last frame, applies the queue finger by
 * finger, derives the buttons and then swaps in keys, text, wheel and back key. The query
 * functions just read the result. Happenings that would hide a press or a release stay queued for
 * a later frame.
 */
#include "engine/frame/Input.h"

#include <algorithm>
#include <deque>
#include <stdexcept>
#include <vector>

#include "engine/base/Lists.h"

namespace Input {
namespace {
struct Happening {
    enum class Kind { Press, Move, Release, Cancel } kind;
    int finger;
    Vector2 position;
};
struct MouseButton {
    bool down = false, held = false, up = false;
};

struct State {
    std::deque<Happening> fed;
    // In the order of their presses; the front one moves the pointer.
    std::vector<Touch> touches;
    std::vector<std::pair<int, bool>> fedButtons;
    MouseButton buttons[3];
    Vector2 pointer;
    bool multiTouch = true;

    // Fed for the next frame, and valid in this one.
    std::vector<int> fedKeys, keys;
    std::string fedText, text;
    float fedWheel = 0, wheel = 0;
    bool fedBack = false, back = false;
};
State state;

Touch* FindTouch(int finger) {
    for (auto& touch : state.touches)
        if (touch.finger == finger) return &touch;
    return nullptr;
}

bool HasEnded(const Touch& touch) {
    return touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled;
}
bool AnyFingerDown() {
    return !std::all_of(state.touches.begin(), state.touches.end(), HasEnded);
}

// False when it has to wait for the next frame: a finger goes down or up once a frame, so that
// nobody misses it.
bool Apply(const Happening& happening) {
    using Kind = Happening::Kind;
    Touch* touch = FindTouch(happening.finger);
    const bool ended = touch && HasEnded(*touch);
    if (happening.kind == Kind::Press) {
        // The finger was lifted in this frame and is down again: the new press waits until
        // BeginFrame has removed the ended touch.
        if (ended) return false;
        // True without a new touch means the press is dropped: the finger is already down, or
        // another one is and multi-touch is off. Later moves and the release of an unheard finger
        // find no touch and are dropped as well.
        if (touch || (!state.multiTouch && AnyFingerDown())) return true;
        // Adding may move the touches in memory, so `touch` must not be used after this.
        state.touches.push_back({happening.finger, happening.position, TouchPhase::Began});
    } else {
        if (!touch) return true;  // its press was not heard
        // Began has to last a whole frame. Press, move and release fed together give Began in the
        // first frame; in the second the move and then the release are applied, which leaves
        // Ended; the third removes the touch.
        if (ended || touch->phase == TouchPhase::Began) return false;
        touch->position = happening.position;
        touch->phase = happening.kind == Kind::Move      ? TouchPhase::Moved
                       : happening.kind == Kind::Release ? TouchPhase::Ended
                                                         : TouchPhase::Canceled;
    }
    // The list cannot be empty here: the touch was either found or just added.
    if (happening.finger == state.touches.front().finger) state.pointer = happening.position;
    return true;
}

void Feed(Happening::Kind kind, int finger, Vector2 position) {
    state.fed.push_back({kind, finger, position});
}

const MouseButton& Button(int button) {
    static const MouseButton none;
    return button >= 0 && button < 3 ? state.buttons[button] : none;
}

void RefreshButtons() {
    for (auto& button : state.buttons) button.down = button.up = false;
    std::vector<std::pair<int, bool>> early;
    for (auto [index, down] : state.fedButtons) {
        auto& button = state.buttons[index];
        // One change per button and frame. Down and up fed together show as down now and as up in
        // the next frame; a change to the state the button already has is dropped.
        if (button.down || button.up) {
            early.emplace_back(index, down);
        } else if (button.held != down) {
            (down ? button.down : button.up) = true;
            button.held = down;
        }
    }
    state.fedButtons = std::move(early);
    // Button 0 is read off finger 0, so the touches must be up to date before this runs. A
    // cancelled touch counts as up too.
    const Touch* first = FindTouch(0);
    auto& main = state.buttons[0];
    main.down = first && first->phase == TouchPhase::Began;
    main.up = first && HasEnded(*first);
    main.held = first && !main.up;
}
}  // namespace

int TouchCount() {
    return static_cast<int>(state.touches.size());
}
const Touch& GetTouch(int index) {
    return state.touches.at(static_cast<std::size_t>(index));
}
bool MouseDown(int button) {
    return Button(button).down;
}
bool MouseHeld(int button) {
    return Button(button).held;
}
bool MouseUp(int button) {
    return Button(button).up;
}
Vector2 PointerPosition() {
    return state.pointer;
}

bool PressBegan() {
    return std::any_of(state.touches.begin(), state.touches.end(),
                       [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
}

bool BackKeyDown() {
    return state.back;
}
bool KeyDown(int key) {
    return Contains(state.keys, key);
}
const std::string& TypedText() {
    return state.text;
}
float WheelTurn() {
    return state.wheel;
}
void SetMultiTouch(bool on) {
    state.multiTouch = on;
}

void FeedPress(int finger, Vector2 position) {
    Feed(Happening::Kind::Press, finger, position);
}
void FeedMove(int finger, Vector2 position) {
    Feed(Happening::Kind::Move, finger, position);
}
void FeedRelease(int finger, Vector2 position) {
    Feed(Happening::Kind::Release, finger, position);
}
void FeedButton(int button, bool down) {
    // Button 0 follows finger 0 and is not fed. The check also keeps the index within `buttons`
    // when RefreshButtons uses it.
    if (button == 1 || button == 2) state.fedButtons.emplace_back(button, down);
}
void FeedHover(Vector2 position) {
    state.pointer = position;
}
void FeedWheel(float notches) {
    state.fedWheel += notches;
}
void FeedBackKey() {
    state.fedBack = true;
}
void FeedText(const char* utf8) {
    state.fedText += utf8;
}
void FeedKey(int key) {
    state.fedKeys.push_back(key);
}

void CancelTouches() {
    // Goes through the queue, so a touch that began in this frame keeps its Began until the next
    // BeginFrame.
    for (auto& touch : state.touches) Feed(Happening::Kind::Cancel, touch.finger, touch.position);
}

void BeginFrame() {
    // Must come before the queue is applied: an ended touch would hold back a new press of its
    // finger, and a phase left at Began would hold back its moves.
    std::erase_if(state.touches, HasEnded);
    for (auto& touch : state.touches) touch.phase = TouchPhase::Stationary;

    std::deque<Happening> early;
    std::vector<int> waiting;  // fingers whose further happenings wait too, to keep their order
    for (auto& happening : state.fed) {
        // The waiting list is asked first, so that a release never overtakes the held-back press
        // before it. Other fingers go on meanwhile.
        if (!Contains(waiting, happening.finger) && Apply(happening)) continue;
        AddOnce(waiting, happening.finger);
        early.push_back(happening);
    }
    state.fed = std::move(early);
    RefreshButtons();

    state.keys = std::exchange(state.fedKeys, {});
    state.text = std::exchange(state.fedText, {});
    state.wheel = std::exchange(state.fedWheel, 0.0f);
    state.back = std::exchange(state.fedBack, false);
}

void Clear() {
    // A setting of the game, not input, so it outlives the clearing.
    const bool multiTouch = state.multiTouch;
    state = {};
    state.multiTouch = multiTouch;
}
}  // namespace Input
