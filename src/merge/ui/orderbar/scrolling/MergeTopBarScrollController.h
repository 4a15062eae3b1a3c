// Scrolls the order bar by code, one way at a time, and keeps the player from dragging meanwhile.
// Whoever asks is answered once: when the row has arrived, or as interrupted when the wish was
// refused, replaced or cancelled.
//
// The row's x is 0 at its left end, and falls as it scrolls on.
#pragma once

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"
#include "plugins/Question.h"

class ScrollView;

enum class MergeTopBarScrollAlignment { Left, Center, Right };

// From left to right within the row.
struct RowSpan {
    float left = 0, width = 0;
    float Right() const { return left + width; }
    float Middle() const { return left + width / 2; }
    static RowSpan Of(const Transform& container);
};

namespace MergeTopBarScrollMath {
float ClampContentX(float targetX, float contentWidth, float viewportWidth);
float CalculateTargetX(RowSpan item, float viewportWidth, MergeTopBarScrollAlignment alignment,
                       float edgePadding);
// Shows an order that can be served: one spacing from the left edge where enough follows it,
// otherwise just in view.
float RevealX(RowSpan card, float spacing, float rowWidth, float rightPadding, float viewportWidth);
}  // namespace MergeTopBarScrollMath

struct ScrollPace {
    float seconds = 0.6f;
    bool highPriority = false;  // ordinary wishes are refused while it runs
    EaseCurve ease;

    static ScrollPace Firm(float seconds = 0.6f) { return {seconds, true}; }
    // Draws back a little first, and swings beyond its goal.
    static ScrollPace Swinging(float seconds) { return {seconds, true, {Ease::InOutBack, 1.2f}}; }
};

class MergeTopBarScrollController : public Living {
public:
    using Alignment = MergeTopBarScrollAlignment;
    using Answer = Action<bool>;  // interrupted

    MergeTopBarScrollController(ScrollView& view, Question<bool()> canEnableInteraction);

    // False when it is refused. With no way to go the answer comes inside the call.
    bool ScrollToContentX(float targetX, const ScrollPace& pace, Answer callback = {});
    bool ScrollToRect(const Transform* container, Alignment alignment, float edgePadding,
                      const ScrollPace& pace, Answer callback = {});
    void CancelActive();
    // Stops for good, and hands out the answer that is still owed.
    Answer Dispose();
    void RefreshInteractionState();
    bool IsScrolling() const { return tween.IsRunning(); }

    float GetViewportWidth() const;
    float GetContentX() const;
    // Where ScrollToRect would end.
    float GetTargetX(const Transform& container, Alignment alignment, float edgePadding) const;
    bool Shows(RowSpan span) const;  // all of it
    bool ShowsPart(RowSpan span) const;

private:
    float Clamp(float x) const;
    void SetContentX(float x);
    void Finish(bool interrupted);

    Ref<ScrollView> view;
    Question<bool()> canEnableInteraction;
    Tween tween;
    Answer callback;
    bool isHighPriority = false;
};
