// What features plug into the screen of the main board.
#pragma once

#include "framework/steps/ProcessType.h"
#include "plugins/CustomContentBehaviour.h"
#include "plugins/orderbar/MergeTopBarActivityRewardRoute.h"

class SceneObject;

// A popup that may come up whenever nothing covers the board any more. The board queues one step
// for each active one.
class MainBoardPopupBehaviour : public CustomContentBehaviour {
public:
    virtual int Priority() const = 0;  // the largest first
    virtual ProcessType Type() const = 0;
    // Its step has begun, and must end on every way out. PopupStep does that.
    virtual void MainBoardPopup() = 0;
};

// Something in the column at the board's right side. Those that are active when the column begins
// are kept until it is released.
class MainBoardRightEntranceBehaviour : public CustomContentBehaviour {
public:
    virtual void OnInit(SceneObject& column) = 0;
    virtual void OnRelease() = 0;
    virtual void OnUpdate(float, float) {}
    // A reward of an order is handed out; it flies from `source`.
    virtual void OnGetRewardFromTopBar(const MergeItemData&, Transform& /*source*/) {}
    // Where such a reward flies to; none when it is not for this entrance.
    virtual RewardRoute TryGetTopBarRewardRoute(const MergeItemData&) { return nullptr; }
};

// Runs when the main board has just been loaded.
class MainBoardPostProcessBehaviour : public CustomContentBehaviour {
public:
    virtual void OnInit() = 0;
};
