// Delivers the oldest pending batch: a helicopter crosses the screen, and boxes jump onto the empty
// squares of the main board, where each becomes a prop. What finds no square waits in the order bar.
// It closes by itself; AirDropActivityBehaviours::DeliverAndEnd goes on with the next batch.
#pragma once

#include "framework/util/CompletionBarrier.h"
#include "ui/popups/Popup.h"

class MergeMainBoard;
class SceneObject;
class Skeleton;
class Square;
class Transform;

class AirDropActivityAirDropMenu : public Popup {
public:
    Ref<Transform> titleGO, propFlyFromTrans;
    Ref<SceneObject> boxTemplate;
    Ref<Skeleton> heliSkeleton;
    bool useNewBouncingInsteadOfStaticAfterAirDropBox = true;
    float propFlyFromRandomHalfExtent = 0.2f;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void DeliverBatch();
    // Null unless the main board is open.
    static MergeMainBoard* Board();
    void DropOn(Square& square, int propID, float delay);
    void LandProp(const Ref<Square>& square, int propID);
    void FlyToWaitingProps(int count, const Action<>& done);
    void FlyBox(Vector2 target, bool jumps, float delay, Action<> landed);
    void FinishBatch();

    std::unique_ptr<CompletionBarrier> delivery;  // the helicopter and every box
};
