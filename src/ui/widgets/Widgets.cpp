/*
 * Makes the widgets' component types known to Scene in one call, so that layouts can name them.
 * The types are passed as template arguments alone, so each must be declared by one of the headers
 * above. A new widget therefore needs two things here: a header that declares it and its name in
 * one of the lists.
 */
#include "ui/widgets/Widgets.h"

#include "engine/scene/Scene.h"
#include "ui/widgets/countdown/ClockBar.h"
#include "ui/widgets/countdown/MilliSecondCountdownTimer.h"
#include "ui/widgets/items/DisplayAreas.h"
#include "ui/widgets/items/RewardPreviewer.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/lists/LoopScrollView.h"
#include "ui/widgets/lists/PageScroller.h"
#include "ui/widgets/lists/PageSlider.h"
#include "ui/widgets/lists/ScrollArea.h"
#include "ui/widgets/prompts/InfoPromptBox.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/prompts/RectMaskFollower.h"
#include "ui/widgets/prompts/TaskRewardPromptBox.h"
#include "ui/widgets/screen/Backdrop.h"
#include "ui/widgets/screen/OpaqueArea.h"
#include "ui/widgets/screen/SafeArea.h"
#include "ui/widgets/screen/StaysOnScreen.h"
#include "ui/widgets/sliders/EasyProgressBar.h"
#include "ui/widgets/sliders/RectMaskSlider.h"
#include "ui/widgets/sliders/SimpleSlider.h"
#include "ui/widgets/small/CircleFillArea.h"
#include "ui/widgets/small/HiddenInstruction.h"
#include "ui/widgets/small/MeshRendererLayerChanger.h"
#include "ui/widgets/small/PointerEventRelay.h"
#include "ui/widgets/small/UIScaleMoveControl.h"
#include "ui/widgets/small/UiVisible.h"

// Has to run before a layout that names one of these types is built.
void RegisterWidgets() {
    // CountdownTimer has no include of its own above; ClockBar.h brings it in.
    Scene::Register<CountdownTimer, ThreePartCountDownTimer, ClockBar, MilliSecondCountdownTimer>();
    Scene::Register<RectMaskSlider, EasyProgressBar, SimpleSlider>();
    Scene::Register<UISingleItem, SimpleItemSlot, ClickableItemSlot, PromptItemSlot,
                    ShopItemSlot>();
    Scene::Register<ClickableItemSlot_FlexibleImageSize, RewardPreviewer>();
    Scene::Register<DisplayAreaBase, DisplayCoinArea, PackageDisplayArea>();
    Scene::Register<PromptBox, TextPromptBox, ItemPromptBox, ButtonPromptBox, InfoPromptBox>();
    Scene::Register<TaskRewardPromptBox, RectMaskFollower>();
    Scene::Register<ScrollArea, PageScroller, PageSlider, PageContainer, PageView>();
    Scene::Register<PageDotsIndicator, PageDot, LoopScrollView, GridScrollView>();
    Scene::Register<SafeArea, FullScreenArea, Backdrop, OpaqueArea, StaysOnScreen>();
    // Neither name has a header of its own above; both come in with another widget's.
    Scene::Register<BannerRelatedObject, SimpleTitlePositionController>();
    Scene::Register<HiddenInstruction, HiddenInstructionWithoutClicker>();
    Scene::Register<PointerEventRelay, TileOnPointEvent, UiVisible, CircleFillArea>();
    Scene::Register<MeshRendererLayerChanger, UIScaleMoveControl>();
}
