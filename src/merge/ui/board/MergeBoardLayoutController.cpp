/*
 * Fits the main board's screen to the display by scaling and moving its parts from the poses they
 * had at construction. ApplyLayout measures the inputs, skips the work when nothing has changed,
 * computes a profile, and places the background first and then the bars and the board. Parts that
 * have been moved to another parent block the layout and leave it marked dirty. RefreshBeforeShow
 * lays out at once; other calls wait until two measurements in a row agree.
 */
#include "merge/ui/board/MergeBoardLayoutController.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "merge/ui/board/MergeBoardComposedBackground.h"
#include "merge/ui/board/MergeMainBoardBottomPartAnchor.h"
#include "ui/widgets/screen/SafeArea.h"

FIELDS_OF(MergeBoardLayoutBindings, canvasRect, top, levelBar, shop, order, orderWidthRoot,
          alignOrderToCounter, orderSupportLocalY, orderCounterInset, boardCenter, boardTargets,
          bottomInfo, storageScaleRoot, quitScaleRoot, bottomAnchor,
          storageHitEffect | MayBeMissing, background)

namespace {
// From the outside in, since each one's size depends on those around it.
void RefreshSafeAreasAround(const SceneObject& object) {
    if (const SceneObject* parent = object.GetParent()) RefreshSafeAreasAround(*parent);
    if (auto* area = object.Find<SafeArea>()) area->Refresh();
}
}  // namespace

// Must hold before a controller is built, since its constructor dereferences these parts untested.
// The board's targets need the same parent as boardCenter because ApplyBoard reckons with their
// local positions together. storageHitEffect may be missing and is not tested.
bool MergeBoardLayoutBindings::Validate() const {
    for (auto& part : {canvasRect, top, levelBar, shop, order, orderWidthRoot, boardCenter,
                       bottomInfo, storageScaleRoot, quitScaleRoot})
        if (!part) return false;
    if (!bottomAnchor || !background || boardTargets.empty()) return false;
    return std::all_of(boardTargets.begin(), boardTargets.end(), [&](const Ref<Transform>& target) {
        return target && target->GetObject().GetParent() == boardCenter->GetObject().GetParent() &&
               std::count(boardTargets.begin(), boardTargets.end(), target) == 1;
    });
}

// Records the pose at construction; layouts start from it, so applying one twice does not shrink a
// part twice.
MergeBoardLayoutController::NodeState::NodeState(Transform& target)
    : Target(&target),
      Parent(target.GetObject().GetParent()),
      Position(target.GetLocalPosition()),
      Scale(target.GetScale()),
      AnchoredPosition(target.GetAnchoredPosition()) {}

bool MergeBoardLayoutController::NodeState::IsHome() const {
    return Target && Target->GetObject().GetParent() == Parent.Get();
}

MergeBoardLayoutController::MergeBoardLayoutController(MergeBoardLayoutBindings& from)
    : bindings(&from),
      top(*from.top),
      level(*from.levelBar),
      shop(*from.shop),
      order(*from.order),
      bottom(*from.bottomInfo),
      storage(*from.storageScaleRoot),
      quit(*from.quitScaleRoot),
      center(from.boardCenter->GetLocalPosition()) {
    if (from.storageHitEffect) hit.emplace(*from.storageHitEffect);
    for (auto& target : from.boardTargets) boardNodes.emplace_back(*target);
}

void MergeBoardLayoutController::MarkDirty() {
    // Forgetting the last measurement makes a call that is not immediate wait for two equal ones
    // again.
    pending.reset();
    dirty = true;
}

bool MergeBoardLayoutController::AllTargetsHome() const {
    for (const NodeState* node : {&top, &level, &shop, &order, &bottom, &storage, &quit})
        if (!node->IsHome()) return false;
    return std::all_of(boardNodes.begin(), boardNodes.end(),
                       [](const NodeState& node) { return node.IsHome(); });
}

bool MergeBoardLayoutController::RefreshBeforeShow() {
    if (AllTargetsHome()) {
        RefreshSafeAreasAround(bindings->canvasRect->GetObject());
        RefreshSafeAreasAround(bindings->top->GetObject());
        RefreshSafeAreasAround(bindings->bottomAnchor->GetObject());
    }
    return ApplyLayout(true);
}

// Holds the inputs that are compared to detect a change; a new setting that affects the layout
// belongs here too. Asking for the background's size also initializes it on first use.
MergeBoardLayoutController::InputState MergeBoardLayoutController::Measure() const {
    const Vector2Int pixels = Screen::Pixels();
    return {SafeArea::GetEffectiveSafeArea(),
            {static_cast<float>(pixels.x), static_cast<float>(pixels.y)},
            bindings->canvasRect->GetSize(),
            bindings->top->GetSize(),
            bindings->background->GetParentSize(),
            bindings->alignOrderToCounter,
            bindings->orderSupportLocalY,
            bindings->orderCounterInset};
}

bool MergeBoardLayoutController::ApplyLayout(bool immediate) {
    if (!AllTargetsHome()) {  // the tutorial has lifted a part above its shade
        MarkDirty();
        return false;
    }
    const InputState now = Measure();
    for (Vector2 size : {now.canvasSize, now.topSize, now.backgroundSize})
        if (!(size.x > 0 && size.y > 0)) return false;
    MergeBoardComposedBackground& background = *bindings->background;
    if (!dirty && applied == now && !background.HasResourceChanges()) return false;
    // While a size is still changing, nothing is laid out: measurements A, B, B lead to a layout
    // on the third call. An immediate call takes the first.
    if (std::exchange(pending, now) != now && !immediate) return false;

    const auto profile = MergeBoardLayoutProfile::Calculate(
        {now.safeArea, now.screenSize, now.canvasSize, now.backgroundSize,
         background.usesSafeAreaHeight, background.GetCounterOriginalY()});
    // The background goes first because ApplyOrder reads the counter's top from it. On failure
    // `applied` and `dirty` stay as they were.
    if (!background.Apply(profile)) return false;
    ApplyTop(profile.TopScale);
    ApplyOrder(profile);
    ApplyBoard(profile);
    ApplyBottom(profile);
    applied = now;
    dirty = false;
    return true;
}

// The bar shrinks toward its upper edge, while what stands at its two ends keeps its place.
void MergeBoardLayoutController::ApplyTop(float scale) {
    Transform& bar = *top.Target;
    top.ApplyScale(scale);
    // Height 100, pivot 0.5 and scale 0.8 lower the upper edge from 50 to 40, so the bar rises by
    // 10.
    const float rise = bar.GetHeight() * top.Scale.y * (1 - bar.GetPivot().y) * (1 - scale);
    bar.SetAnchoredPosition(top.AnchoredPosition + Vector2(0, rise));
    for (const NodeState* end : {&level, &shop}) {
        Transform& place = *end->Target;
        const float anchor = (place.GetAnchorMin().x + place.GetAnchorMax().x) / 2;
        const Vector2 fromPivot((anchor - bar.GetPivot().x) * bar.GetWidth(), 0);
        // Solves for the offset that the bar's scale brings back to the old place. With an anchor
        // 300 from the pivot, an offset of -50 and scale 0.8, it is 250 / 0.8 - 300 = 12.5, and
        // (300 + 12.5) * 0.8 is 250 again.
        place.SetAnchoredPosition((end->AnchoredPosition + fromPivot) / scale - fromPivot);
    }
}

void MergeBoardLayoutController::ApplyOrder(const MergeBoardLayoutProfile& profile) {
    Transform& bar = *order.Target;
    order.ApplyScale(profile.OrderScale);
    float y = profile.OrderCenterY;
    if (bindings->alignOrderToCounter) {
        const Vector2 counterTop = bindings->background->GetCounterTopWorldPosition();
        const float anchorY = bar.GetLocalPosition().y - bar.GetAnchoredPosition().y;
        // Puts the bar's support line orderCounterInset below the counter's top. With the top at
        // 400, anchorY 0, support at -60, scale 0.5 and inset 10, y is 420 and the line lies at
        // 390. The bar's scale must already be set here.
        y = order.Parent->GetTransform().ToLocal(counterTop).y - anchorY -
            bindings->orderSupportLocalY * bar.GetScale().y - bindings->orderCounterInset;
    }
    bar.SetAnchoredPosition({order.AnchoredPosition.x, y});
    bindings->orderWidthRoot->SetWidth(profile.OrderLogicalWidth);
}

void MergeBoardLayoutController::ApplyBoard(const MergeBoardLayoutProfile& profile) {
    for (const NodeState& node : boardNodes) {
        // Scales the distance from the centre and then shifts: centre 100, node 300, scale 0.5 and
        // offset 20 give 220.
        node.Target->SetLocalPosition(center + (node.Position - center) * profile.BoardScale +
                                      Vector2(0, profile.BoardYOffset));
        node.ApplyScale(profile.BoardScale);
    }
}

void MergeBoardLayoutController::ApplyBottom(const MergeBoardLayoutProfile& profile) {
    bottom.ApplyScale(profile.BottomInfoScale);
    storage.ApplyScale(profile.BottomButtonScale);
    quit.ApplyScale(profile.BottomButtonScale);
    bindings->bottomAnchor->RefreshPosition();
    if (!hit || !hit->Target) return;
    hit->ApplyScale(profile.BottomButtonScale);
    // Copied after the anchor has been refreshed, so that the effect lies on the storage button's
    // final position.
    hit->Target->SetPosition(storage.Target->GetPosition());
}
