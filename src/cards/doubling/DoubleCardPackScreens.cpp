/*
 * Counts down a run beside the board and plays the farewell of its announcement. The entrance and
 * the popup both take the end time from the model. Closing an announcement that was not opened by
 * a click scrolls the order bar to a pack, fades the popup, sends a spark to each order's pack and
 * then fires the status event. The entrance fires the same event a little after the countdown
 * ends, so orders hear of both the start and the end of the doubling.
 */
#include "cards/doubling/DoubleCardPackScreens.h"

#include "cards/doubling/DoubleCardPackActivityModel.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/MergeBarUnitLogic.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF(DoubleCardPackActivityMainBoardRightEntrance, button, countdownTimer, breatheEffect)
FIELDS_OF_AFTER(DoubleCardPackActivityOpenPopup, Popup, confirmButton, canvasGroup, flyRootTrans,
                leavingPacks)

namespace {
using Entrance = DoubleCardPackActivityMainBoardRightEntrance;
constexpr float MarksLeaveAfter = 1.5f;
constexpr float FadeSeconds = 0.3f, FlyAt = 0.6f, FlySeconds = 0.3f, MarksAt = 0.95f,
                CloseAt = 1.45f;
constexpr float ShrinkAt = 0.4f, ShrinkSeconds = 0.25f;

DoubleCardPackActivityModel& Model() {
    return DoubleCardPackActivityModel::Instance();
}

void TellOrders() {
    GameManager::Event->Fire(CommonEventType::DoubleCardPackActivityStatusChange);
}

// Of an order's card; none while it shows no pack.
const Transform* FindPackIcon(const MergeBarUnitLogic& unit) {
    // A unit may have no view, and a view may hold no card, so both are checked before the pack's
    // picture is looked at.
    const auto* card = unit.GetView() ? unit.GetView()->Find<MergeTaskUnit>() : nullptr;
    return card && card->packItem->GetObject().IsActive() ? &card->packItem->GetTransform()
                                                          : nullptr;
}
}  // namespace

// ---- The entrance

void Entrance::OnInit() {
    button->OnInit([] {
        GameManager::UI->ShowUIFormWithGlobalMask<DoubleCardPackActivityOpenPopup>(
            [](DoubleCardPackActivityOpenPopup& popup) { popup.SetOpenByClick(); });
    });
    RestartCountdown();
    breatheEffect->StartBreathe();
}

void Entrance::RestartCountdown() {
    // This runs again on each reopening, when the model may hold the end of a newer run. The old
    // countdown is reset before the handler and the new end are set.
    countdownTimer->OnReset();
    countdownTimer->CountdownOver.Add(On(this, &Entrance::OnCountdownOver));
    countdownTimer->StartCountdown(Model().CurrentActivityEndTimestamp());
}

void Entrance::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void Entrance::OnRelease() {
    countdownTimer->OnReset();
    breatheEffect->EndBreathe();
}

void Entrance::OnCountdownOver() {
    GetObject().SetActive(false);
    // The entrance vanishes at once, but orders are told 1.5 seconds later. The task keeps no
    // pointer to the entrance, so it does not depend on the entrance still being there.
    GameManager::Task->AddDelayTriggerTask(MarksLeaveAfter, [] { TellOrders(); });
}

// ---- The popup

bool DoubleCardPackActivityOpenPopup::CanOpen() {
    return Model().ActivityActive();
}

void DoubleCardPackActivityOpenPopup::OnOpen(const Value&) {
    // The last closing may have left this false. SetOpenByClick has an effect only when it is
    // called after this line.
    openByProgressAnim = true;
    canvasGroup->alpha = 1;
    // Asks for no sparks, so none of an earlier farewell are on show; the next two lines likewise
    // undo its shrunken packs.
    GameUtility::FillWithFirstChild(flyRootTrans->GetObject(), 0);
    leavingPacks->GetObject().SetActive(false);
    leavingPacks->SetScale(1);
    Bind(confirmButton, &DoubleCardPackActivityOpenPopup::OnCloseClicked);
    CountDownTo(Model().CurrentActivityEndTimestamp());
}

void DoubleCardPackActivityOpenPopup::OnShowInit() {
    Popup::OnShowInit();
    SoundExtension::PlayAudio("DoubleCardPackPopSE");
    // The timer starts at 0.7, swells to 1.08 and settles at 1, in 0.32 seconds altogether.
    countdownTimer->GetTransform().SetScale(0.7f);
    Showing().Own(Sequence(*countdownTimer)
                      .Append(Motion::Scale(*countdownTimer, 1.08f, 0.2f))
                      .Append(Motion::Scale(*countdownTimer, 1, 0.12f)));
}

void DoubleCardPackActivityOpenPopup::OnCloseClicked() {
    const MergeTopBar::CardTest hasPack = [](const MergeBarUnitLogic& unit) {
        return FindPackIcon(unit) != nullptr;
    };
    MergeTopBar* bar = MergeTopBar::Find();
    // The exchange stands first so that the flag is used up whatever the other tests say, and a
    // second click takes the plain way out. Without a bar, or without a pack on it, the sparks
    // would have no target.
    if (!std::exchange(openByProgressAnim, false) || !bar || !bar->FindFirstTaskUnit(hasPack))
        return HideThisForm();

    // Scrolling starts ahead of the animation because FlyToPacks reads the packs' positions only
    // 0.6 seconds later.
    bar->ScrollToFirstTaskUnitWhere(hasPack);
    Showing().Mask(GlobalMaskReason::DoubleCardPackActivityOpenAnim);
    leavingPacks->GetObject().SetActive(true);
    // The times overlap on purpose: the popup fades until 0.3, the packs shrink from 0.4 to 0.65,
    // sparks fly from 0.6 to 0.9, orders are told at 0.95 and the form is hidden at 1.45. Moving
    // one constant means checking its neighbours.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Fade(*canvasGroup, 0, FadeSeconds))
            .Insert(ShrinkAt, Motion::Scale(*leavingPacks, 0, ShrinkSeconds).Ease(Ease::InBack))
            .InsertCall(FlyAt, On(this, &DoubleCardPackActivityOpenPopup::FlyToPacks))
            .InsertCall(MarksAt, [] { TellOrders(); })
            .InsertCall(CloseAt, On(this, [this] { GameManager::UI->HideUIForm(this); })));
}

void DoubleCardPackActivityOpenPopup::FlyToPacks() {
    const MergeTopBar* bar = MergeTopBar::Find();
    // The bar is looked up afresh, since it may have gone between the click and this call.
    if (!bar) return;
    std::vector<Vector2> packs;
    for (const auto& unit : bar->GetGameBarUnits(BarUnits::Order))
        if (const Transform* icon = FindPackIcon(*unit)) packs.push_back(icon->GetPosition());
    // One spark is made for each pack found, so both lists share their index.
    const auto sparks = GameUtility::FillWithFirstChild<Image>(flyRootTrans->GetObject(),
                                                               static_cast<int>(packs.size()));
    for (std::size_t i = 0; i < packs.size(); ++i) {
        sparks[i]->GetTransform().SetLocalPosition({});
        Showing().Own(Motion::Move(*sparks[i], packs[i], FlySeconds));
    }
}
