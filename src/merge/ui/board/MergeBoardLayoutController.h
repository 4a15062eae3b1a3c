// Fits the board's screen to the display: measures it, asks for the MergeBoardLayoutProfile, and
// scales and moves each part, always starting from where the layout file put it.
#pragma once

#include <optional>
#include <vector>

#include "engine/data/Fields.h"
#include "engine/scene/Transform.h"
#include "merge/ui/board/MergeBoardLayoutProfile.h"

class MergeBoardComposedBackground;
class MergeMainBoardBottomPartAnchor;

// The parts that are fitted.
class MergeBoardLayoutBindings : public Component {
public:
    Ref<Transform> canvasRect;
    Ref<Transform> top, levelBar, shop;  // the latter two stand in the first
    Ref<Transform> order, orderWidthRoot;
    // The order bar stands on the counter with this point of its own, sunk in a little.
    bool alignOrderToCounter = false;
    float orderSupportLocalY = -70;
    float orderCounterInset = 10;
    Ref<Transform> boardCenter;
    std::vector<Ref<Transform>> boardTargets;  // siblings of the centre; they move as one
    Ref<Transform> bottomInfo, storageScaleRoot, quitScaleRoot;
    Ref<MergeMainBoardBottomPartAnchor> bottomAnchor;
    Ref<Transform> storageHitEffect;  // follows the storage button; may be missing
    Ref<MergeBoardComposedBackground> background;
    HAS_FIELDS

    bool Validate() const;
};

class MergeBoardLayoutController {
public:
    // A part, and where it was when the controller was made.
    struct NodeState {
        explicit NodeState(Transform& target);
        bool IsHome() const;  // it still has that parent
        void ApplyScale(float factor) const { Target->SetScale(Scale * factor); }

        Ref<Transform> Target;
        Ref<SceneObject> Parent;
        Vector2 Position, Scale, AnchoredPosition;
    };

    // The bindings are valid.
    explicit MergeBoardLayoutController(MergeBoardLayoutBindings& bindings);

    void MarkDirty();
    // Both answer whether a layout was applied. Each frame: a change counts once it was seen twice,
    // so that nothing jumps while a window is being resized.
    bool Refresh() { return ApplyLayout(false); }
    bool RefreshBeforeShow();  // at once
    bool IsLayoutReady() const { return applied && !dirty && AllTargetsHome(); }

private:
    struct InputState {
        Rect safeArea;
        Vector2 screenSize, canvasSize, topSize, backgroundSize;
        bool alignOrderToCounter;
        float orderSupportLocalY, orderCounterInset;
        bool operator==(const InputState&) const = default;
    };
    InputState Measure() const;
    bool AllTargetsHome() const;
    bool ApplyLayout(bool immediate);
    void ApplyTop(float scale);
    void ApplyOrder(const MergeBoardLayoutProfile& profile);
    void ApplyBoard(const MergeBoardLayoutProfile& profile);
    void ApplyBottom(const MergeBoardLayoutProfile& profile);

    Ref<MergeBoardLayoutBindings> bindings;
    NodeState top, level, shop, order, bottom, storage, quit;
    std::optional<NodeState> hit;
    std::vector<NodeState> boardNodes;
    Vector2 center;
    std::optional<InputState> pending, applied;
    bool dirty = true;
};
