// Covers the whole screen for a moment while a picture slides across it, so that a page can change
// unseen. It runs in real time. The main menu does not use it: it has a curtain of its own.
#pragma once

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Transform;

class PenguinContestTransition : public Component {
public:
    static constexpr float FadeDuration = 0.8f, MoveDuration = 1.4f;

    Ref<Image> bg;
    Ref<Transform> moveRoot;
    Ref<Transform> startRef, endRef;  // `moveRoot` slides as far as from one to the other
    HAS_FIELDS

    // Each action runs once, in this order, also when the play is replaced or the overlay destroyed.
    void PlayOnThis(Action<> onCovered, Action<> onFinished);

    void WhenCreated() override;
    void WhenDestroyed() override { RunPending(); }

private:
    void RunPending();

    Action<> pendingCover, pendingFinished;
    Vector2 moveOrigin;
};
