// The gift box on every order card while the soup kitchen is on a stage: it promises the order's
// prop, and has the model give it when the order is served.
#pragma once

#include <vector>

#include "merge/orders/cards/MergeTaskUnit.h"

class HiddenInstructionWithoutClicker;
class Skeleton;
struct CookingManiaStateChangeEventArgs;

class CookingManiaMergeTaskRewardRoot : public Component, public IOrderCardPart {
public:
    Ref<SceneObject> boxRoot;
    Ref<Skeleton> boxSkeleton;  // its figure is loaded when it is first shown
    std::string boxFigure;
    Ref<HiddenInstructionWithoutClicker> hiddenInstructionWithoutClicker;
    std::vector<Ref<SceneObject>> guides;  // what the instruction says on stage 1, 2 and 3
    HAS_FIELDS

    // Null when that order has no card.
    static CookingManiaMergeTaskRewardRoot* Find(int orderId);
    void HideAtOnce();

    void OnCardSpawn(MergeTaskUnit& card) override;
    void OnOrderServed() override;
    void OnCardUnspawn() override;

private:
    void OnStateChange(const CookingManiaStateChangeEventArgs& event);
    void OnStageChange(bool animate);
    void HideBox();

    int orderId = 0;
    int shownStage = 0;  // 0: no box
};
