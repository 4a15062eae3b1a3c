// Touches, mouse and the back key, as flags that hold for one frame. A touch shorter than a frame
// is a press in this frame and a release in the next. Points are pixels from the lower left corner.
#pragma once

#include <string>

#include "engine/base/Geometry.h"

enum class TouchPhase { Began, Moved, Stationary, Ended, Canceled };

struct Touch {
    int finger = 0;
    Vector2 position;
    TouchPhase phase = TouchPhase::Stationary;
};

namespace Input {
int TouchCount();
const Touch& GetTouch(int index);
// The mouse counts as finger 0 for everything that hears touches; its buttons can also be asked.
bool MouseDown(int button);  // went down this frame
bool MouseHeld(int button);
bool MouseUp(int button);  // went up this frame
Vector2 PointerPosition();
// Any press, by touch or mouse, that began this frame.
bool PressBegan();
bool BackKeyDown();
bool KeyDown(int key);           // developer console and text fields; SDL key codes
const std::string& TypedText();  // what was typed this frame, UTF-8
float WheelTurn();               // of the mouse wheel this frame, in notches; up is positive
// Off: while a finger is down, others are not heard.
void SetMultiTouch(bool on);

// What the system and tests feed in; it takes effect at the next frame's input step.
void FeedPress(int finger, Vector2 position);
void FeedMove(int finger, Vector2 position);
void FeedRelease(int finger, Vector2 position);
void FeedButton(int button, bool down);  // of the mouse; button 0 is finger 0
void FeedHover(Vector2 position);        // the mouse moves with no button down
void FeedWheel(float notches);
void FeedBackKey();
void FeedText(const char* utf8);
void FeedKey(int key);
void CancelTouches();  // the system took them away: a call, the home gesture
void BeginFrame();
void Clear();
}  // namespace Input
