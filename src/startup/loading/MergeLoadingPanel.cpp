/*
 * Closes a curtain by growing its clipping area from no height to 2048, and opens it by shrinking
 * that area again. While the base class reports that the cover waits, OnUpdate asks at a fixed
 * interval whether the screen beneath is ready. A passed check leads through the base class to
 * Open, which hides the form when its motion ends.
 */
#include "startup/loading/MergeLoadingPanel.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Transform.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr Vector2 Opened{1000, 0}, Closed{1000, 2048};
constexpr float CurtainTime = 0.4f;
constexpr float DriftHeight = 264, DriftTime = 4;
}  // namespace

FIELDS_OF_AFTER(MergeLoadingPanel, UIForm, clippingRectTrans, decorGroup1, decorGroup2,
                checkFinishInterval)

void MergeLoadingPanel::Close() {
    accumulatedTime = 0;
    clippingRectTrans->SetSizeDelta(Opened);
    Showing()
        .Own(Motion::Resize(*clippingRectTrans, Closed, CurtainTime).Ease(Ease::Linear))
        .OnComplete(On(Showing(), [this] { OnClosed(); }));
    Drift(decorGroup1);
    Drift(decorGroup2);
}

void MergeLoadingPanel::Drift(const std::vector<Ref<Transform>>& group) {
    for (auto& decoration : group) {
        const Vector2 place = decoration->GetLocalPosition();
        // Each decoration starts from height 0, so a panel shown again does not drift on from
        // where the last showing left it.
        decoration->SetLocalPosition({place.x, 0});
        Showing().Own(
            Motion::MoveLocalY(*decoration, DriftHeight, DriftTime).Ease(Ease::Linear).Loops(-1));
    }
}

void MergeLoadingPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    // The base comes first: if its time limit starts the opening, IsWaiting turns false and no
    // check follows.
    LoadingCover::OnUpdate(elapseSeconds, realElapseSeconds);
    if (!IsWaiting() || !HasCheck()) return;
    accumulatedTime += elapseSeconds;
    if (accumulatedTime < checkFinishInterval) return;
    // Subtracting keeps the remainder: with an interval of 0.2, three frames of 0.07 reach 0.21,
    // and 0.01 counts towards the next check.
    accumulatedTime -= checkFinishInterval;
    RevealIfReady();
}

void MergeLoadingPanel::Open() {
    // The opening can be asked for while the curtain still closes, and two motions must not resize
    // the same area.
    Motion::Kill(*clippingRectTrans);
    clippingRectTrans->SetSizeDelta(Closed);
    Showing()
        .Own(Motion::Resize(*clippingRectTrans, Opened, CurtainTime).Ease(Ease::Linear))
        .OnComplete(On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
}
