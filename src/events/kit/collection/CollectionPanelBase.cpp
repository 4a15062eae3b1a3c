/*
 * Builds a column of areas from what the derived class reports and plays the steps that follow a
 * claim. A slot that opens its gift fires an event; the panel then updates the progress, tries to
 * claim a group reward, shows it, and after that tries the final one. A claim of everything comes
 * in through FinishClaimAll instead. Claims are made before their animations start, so the delayed
 * steps only show what is already claimed. These paths share ignoreAutoScroll, which holds back
 * delayed scrolling while rewards are on show.
 */
#include "events/kit/collection/CollectionPanelBase.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "events/kit/board/EventCountdown.h"
#include "events/kit/collection/CollectionSlotBase.h"
#include "events/kit/panels/OverBoard.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/fronts/RewardFront.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF_AFTER(CollectionPanelBase, PopupMenuForm, closeButton, scrollRect, areaRoot, areaTemplate,
                illustrationSlotTemplate, claimAllButton | MayBeMissing, easyProgressBar,
                progressText, finalRewardImage, finalRewardAmountText | MayBeMissing,
                countdownTimer)

void CollectionPanelBase::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    if (claimAllButton) claimAllButton->OnInit(On(this, &CollectionPanelBase::OnClaimAll));
    OverBoard::KeepSquaresOff(Showing());
    EventCountdown::Start(*countdownTimer, EndTime());
    // Must be reset before CheckAndClaimFinalReward below, which may set it again.
    ignoreAutoScroll = false;
    // Comes before the final reward and the progress, since both read the total that is counted
    // here.
    InitAreas();
    ShowFinalReward();
    RefreshProgress(true);
    // Picks up a final reward that is already due when the book opens.
    CheckAndClaimFinalReward();
    PopupMenuForm::OnInit(group, ready, userData);
}

void CollectionPanelBase::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void CollectionPanelBase::InitAreas() {
    areaTemplate->GetObject().SetActive(false);
    illustrationSlotTemplate->GetObject().SetActive(false);
    totalCollectionItemNum = 0;
    float height = 0;
    for (auto& info : GetAllCollectionInfos()) {
        SceneObject& object = areaTemplate->GetObject().Copy(&areaRoot->GetObject());
        object.SetActive(true);
        auto* area = object.Find<CollectionAreaBase>();
        area->Init(*illustrationSlotTemplate, info);
        areaList.push_back(area);
        totalCollectionItemNum += static_cast<int>(info.propsToCollect.size());
        // Read after Init, which makes the slots. Spacing is added after the last area too, as
        // ColumnHeight does, so the scroll limit matches this height.
        height += area->GetTransform().GetHeight() + CollectionLayout::AreaSpacing;
    }
    areaRoot->SetHeight(height);
}

void CollectionPanelBase::ShowFinalReward() {
    const auto reward = GetFinalRewardIconItemData();
    finalRewardImage->GetObject().SetActive(reward &&
                                            GetCollectedItemNum() <= totalCollectionItemNum);
    if (!reward) return;
    finalRewardPicture.Load(*finalRewardImage, *reward);
    // Also undoes HideFinalRewardIcon, whose motion leaves the scale at 0.
    finalRewardImage->GetTransform().SetScale(reward->IsEnergy() || reward->IsDiamond() ? 1.3f : 1);
    const float alpha = IsFinalRewardTaken() ? 0.5f : 1;  // like an area's
    finalRewardImage->SetAlpha(alpha);
    if (!finalRewardAmountText) return;
    finalRewardAmountText->SetAlpha(alpha);
    finalRewardAmountText->GetObject().SetActive(reward->itemNum > 1);
    finalRewardAmountText->SetText(std::to_string(reward->itemNum));
}

void CollectionPanelBase::OnShowInit() {
    RefreshClaimAllButton();
    PopupMenuForm::OnShowInit();
    GameManager::Task->AddDelayTriggerTask(
        0.1f, On(Showing(), [this] { ScrollToFirstUnClaimedReward(true); }));
}

void CollectionPanelBase::OnRelease() {
    PopupMenuForm::OnRelease();
    closeButton->OnReset();
    countdownTimer->OnReset();
    if (claimAllButton) claimAllButton->OnReset();
    for (auto& area : areaList) {
        if (!area) continue;
        area->Reset();
        area->GetObject().Destroy();
    }
    // InitAreas appends to this list, so destroyed areas must not stay in it.
    areaList.clear();
    // Stops a shrink that may still be running, so that the scale set below is not overwritten.
    Motion::Kill(*finalRewardImage);
    finalRewardPicture.Release();
    finalRewardImage->GetTransform().SetScale(1);
}

void CollectionPanelBase::OnCommonEvent(const CommonEventArgs& event) {
    // The subscription brings in other common events as well. The sender must be a slot, because
    // its area is the one that shakes.
    if (event.Type != CommonEventType::OnIllustrationRewardClaimed) return;
    if (auto* slot = dynamic_cast<CollectionSlotBase*>(event.Sender.Get()))
        OnClaimReward(slot->CollectionArea());
}

void CollectionPanelBase::OnClaimReward(CollectionAreaBase* area) {
    RefreshProgress(false);
    // The claim happens here, ahead of the 1.5 seconds of shaking. The mask covers that wait and
    // must be lifted with the same reason it was set with.
    if (TryClaimGroupReward()) {
        ignoreAutoScroll = true;
        Showing().Mask(GlobalMaskReason::CollectionAreaAnim);
        if (area) area->PlayRewardShakingAnim();
        GameManager::Task->AddDelayTriggerTask(
            1.5f, On(Showing(), [this] {
                Showing().Unmask(GlobalMaskReason::CollectionAreaAnim);
                ShowRewards(On(Showing(), [this] {
                    // Cleared before the final reward is tried, which sets it again if that one is
                    // due. The scroll requested next then finds the flag set and does nothing.
                    ignoreAutoScroll = false;
                    CheckAndClaimFinalReward();
                    DelayScroll(0.1f);
                }));
            }));
    } else {
        DelayScroll(0.7f);
    }
    RefreshClaimAllButton();
}

void CollectionPanelBase::CheckAndClaimFinalReward() {
    // False leaves everything untouched, so this can be called whenever the final reward might
    // have become due.
    if (!TryClaimFinalReward()) return;
    RefreshClaimAllButton();
    ignoreAutoScroll = true;
    Showing().Mask(GlobalMaskReason::ExcavationBoardClaimReward);
    GameManager::Task->AddDelayTriggerTask(
        0.25f, On(Showing(), [this] {
            Showing().Unmask(GlobalMaskReason::ExcavationBoardClaimReward);
            HideFinalRewardIcon();
            ShowRewards({});
        }));
}

void CollectionPanelBase::FinishClaimAll(const ClaimedAll& claimed) {
    for (auto& area : areaList) {
        // When group or final rewards are included, no gift flies from the slots; the reward panel
        // opens 0.3 seconds later instead.
        area->PlayClaimedVisuals(claimed.propIDs, claimed.groupOrFinal ? nullptr : &claimed.gift);
        area->RefreshGroupRewardClaimedVisual();
    }
    RefreshProgress(false);
    RefreshClaimAllButton();
    if (!claimed.groupOrFinal) return DelayScroll(0.7f);
    ignoreAutoScroll = true;
    // finalNow is copied because `claimed` is a reference and may be gone when the task runs.
    GameManager::Task->AddDelayTriggerTask(0.3f, On(Showing(), [this, finalNow = claimed.finalNow] {
                                               ShowRewards(On(Showing(), [this, finalNow] {
                                                   ignoreAutoScroll = false;
                                                   if (finalNow) HideFinalRewardIcon();
                                                   DelayScroll(0.1f);
                                               }));
                                           }));
}

void CollectionPanelBase::ShowRewards(Action<> thenDo) {
    RewardFront::Get().ShowNeedGetRewards(RewardPanelType::DefaultRewardPanelWithBtn,
                                          std::move(thenDo));
}

void CollectionPanelBase::HideFinalRewardIcon() {
    if (!finalRewardImage->GetObject().IsActiveSelf()) return;
    if (finalRewardAmountText) finalRewardAmountText->GetObject().SetActive(false);
    // ShowFinalReward runs only after the shrink, as it sets the scale and would otherwise break
    // into the motion.
    Showing().Own(Motion::Scale(*finalRewardImage, 0, 0.3f)).OnComplete(On(Showing(), [this] {
        ShowFinalReward();
    }));
}

void CollectionPanelBase::ShowClaimAllDisabledHint() {
    if (!claimAllButton) return;
    const Vector2 above = claimAllButton->GetTransform().GetPosition() + Vector2{0, 0.1f};
    const bool isFull = GetCollectedItemNum() >= totalCollectionItemNum;
    UIExtension::ShowWeakHint(
        isFull ? "UI.Collection.AllCollected" : "UI.Collection.NoClaimableReward", above);
}

void CollectionPanelBase::RefreshClaimAllButton() {
    // Both looks are needed; a button with fewer than two children is left as it is.
    if (!claimAllButton || claimAllButton->GetObject().ChildCount() < 2) return;
    const int look = HasAnyClaimableCollectionReward() ? 0 : 1;
    for (int i : {0, 1}) claimAllButton->GetObject().GetChild(i).SetActive(i == look);
    // Keeps the button's body on the child that is visible now.
    claimAllButton->body = &claimAllButton->GetObject().GetChild(look).GetTransform();
}

void CollectionPanelBase::RefreshProgress(bool atOnce) {
    const int total = totalCollectionItemNum;
    // Capped so that the text and the bar do not pass the total. A total of 0 gives an empty bar
    // instead of a division by zero.
    const int collected = std::min(GetCollectedItemNum(), total);
    const std::string numbers = Format("{0}/{1}", collected, total);
    const float part = total > 0 ? static_cast<float>(collected) / static_cast<float>(total) : 0;
    // Holds the text by value, so it shows the count from this call. Unless atOnce is set, the old
    // numbers stay until the bar runs the callback.
    const auto show = [this, numbers] { progressText->SetText(numbers); };
    if (atOnce) show();
    easyProgressBar->SetValue(part, atOnce, 0.2f, {}, On(Showing(), show));
}

void CollectionPanelBase::DelayScroll(float seconds) {
    GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), [this] {
                                               // Checked when the delay ends, not when it starts,
                                               // so a reward that comes up in between still cancels
                                               // the scroll.
                                               if (!ignoreAutoScroll)
                                                   ScrollToFirstUnClaimedReward(false);
                                           }));
}

void CollectionPanelBase::ScrollToFirstUnClaimedReward(bool scrollToTopIfNothingToClaim) {
    std::vector<CollectionLayout::Area> areas;
    for (auto& area : areaList)
        areas.push_back({area->GetTransform().GetHeight(), area->HasUnClaimed()});
    // With two areas 517 high, a gift in the second and a view of 800, the area starts at 557 but
    // the column of 1114 can move only 314, so the target is 314.
    const float target =
        CollectionLayout::ScrollTarget(areas, scrollRect->GetTransform().GetHeight());
    // 0 means that no gift waits, or that the first one needs no scrolling. After a claim the
    // column then stays where the player left it; on opening it goes to the top.
    if (target == 0 && !scrollToTopIfNothingToClaim) return;
    // The list's own movement and an earlier scroll would otherwise pull against the new motion.
    scrollRect->StopMovement();
    Motion::Kill(*areaRoot);
    Showing().Own(
        Motion::MoveAnchored(*areaRoot, {areaRoot->GetAnchoredPosition().x, target}, 0.5f));
}
