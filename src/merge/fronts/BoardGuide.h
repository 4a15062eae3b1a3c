// What the boards ask of the tutorial. Without one no step runs and all are finished.
#pragma once

#include "engine/base/Geometry.h"
#include "framework/core/Front.h"
#include "player/MergeGuideType.h"

class PropLogic;
class Transform;

class BoardGuide : public Front<BoardGuide> {
public:
    // The step that the player is in now; 0 for none.
    virtual int CurrentStep() const { return 0; }

    // Begins a step if the player is ready for it; some point at a prop.
    virtual void CheckAndShow(MergeGuideType /*step*/, PropLogic* /*at*/ = nullptr) {}
    virtual void CheckAndShowAt(MergeGuideType /*step*/, Transform& /*at*/) {}
    // The same on the card of an order; some point at a part of it.
    virtual void CheckAndShowOnOrder(MergeGuideType /*step*/, Transform* /*at*/,
                                     Transform& /*card*/) {}
    // Ends the step, if it is the one that the player is in.
    virtual void Finish(MergeGuideType /*step*/) {}
    virtual void HideFinger(MergeGuideType /*step*/) {}  // the same for its finger alone
    // While a step runs, only what it points at can be touched.
    virtual bool IsOutsideHole(Vector2 /*screenPoint*/) const { return false; }
    // A finger shows what could be done next; the board gives no hints of its own then.
    virtual bool IsWeakHintShown() const { return false; }
    virtual void FinishWeakHint_1_1() {}             // a box was tapped for the first time
    virtual void EndPointTakeOutFromInstrument() {}  // a dish was taken out

    // Begin where the player is ready for them.
    virtual void CheckAndShowMergeGuide_32_1() {}  // extra uses for a generator
    // The bread basket was made. True when it is the tutorial's business to present it.
    virtual bool CheckAndShowMergeGuide_2_4_1() { return false; }

    // A finger suggests a unit of the order bar.
    virtual void TriggerPointAdditionalProp() {}
    virtual void TriggerPointNewDecorationBtn() {}
    // Fingers that only suggest: at the shop, at an instrument whose dish is ready (none: any).
    virtual void TriggerPointShopButton(Transform& /*button*/) {}
    virtual void TriggerPointTakeOutFromInstrument(PropLogic* /*instrument*/) {}
    virtual void TriggerPointGenerator(PropLogic* /*generator*/) {}
    virtual void TriggerPointFinishTaskUnit() {}  // at an order that can be served
    // At a material of the generator storage; none takes the finger away.
    virtual void SetGeneratorStorageHint(const Transform* /*material*/) {}

    // The popup that presents a new generator is on its way or open.
    virtual void SetMergeNewGeneratorMenuIsOpening(bool) {}
};
