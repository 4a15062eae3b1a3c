/*
 * Builds the list from the level table and keeps the frame, the label and the purchase button on
 * the area at the middle of the view. OnInit fills the list and OnShow places the area, refreshes,
 * and then either starts the level-up presentation or sets its end state directly. The area's
 * first level, held in currentBPAreaStartLevel, links scrolling, the button and the purchase menu.
 * OnRelease clears that state for the next use.
 */
#include "offers/passes/royal/RoyalPassMainMenu.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "offers/passes/royal/PlayerLevelPassPurchaseMenu.h"
#include "offers/passes/royal/RoyalPassColumn.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "player/level/DTMergePlayerLevel.h"
#include "services/language/LocalizationComponent.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/lists/ScrollArea.h"

FIELDS_OF_AFTER(RoyalPassMainMenu, PopupMenuForm, scrollArea, processText, playerLevelText,
                closeButton, BPAreaText, activateButtton, activatedRoot, currentBPAreaRoot,
                guide_7_3_Area, rootCG, playerLevelText2CG, animRootObj, animSkeleton, flyImage,
                playerLevelText2, playerLevelText3, topImage, flyImageRef, flyMidRef,
                tapToClaimRoot, levelUpInfo, closeAnimButton, stripeEffect, hitEffect,
                fireworkEffect, BehindEffect, shinyEffect, rewardGetTip)

void RoyalPassMainMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    activateButtton->OnInit(On(this, &RoyalPassMainMenu::OnActivateButttonClick));
    closeButton->OnInit(On(this, &RoyalPassMainMenu::OnClose));
    // The presentation of a new level ends on its row.
    FillList(userData.As<int>() ? GameManager::PlayerData->GetLevel()
                                : PlayerLevelBarManager::FindShownLevel());
    ShowLevel();
    PopupMenuForm::OnInit(group, ready, userData);
}

void RoyalPassMainMenu::FillList(int firstLevel) {
    scrollArea->OnReset();
    for (const MergePlayerLevelData& row : TableOf<DTMergePlayerLevel>()->mergePlayerLevelData) {
        // This can run long after the loop, when the list makes a column for the row. Holding the
        // row by reference works because the loop walks the table itself and not a copy.
        const auto fill = [this, &row](SceneObject& made) {
            made.Find<RoyalPassColumn>()->OnInit(*this, row);
        };
        scrollArea->AddColumnLast(std::make_unique<PooledColumn>(
            *scrollArea, "RoyalPassColumn", PassLevelColumn::Height, On(this, fill)));
    }
    // Turns a level counted from 1 into an index counted from 0, held within the list: level 7
    // starts at index 6, level 0 at index 0, and a level past the end at the last row.
    scrollArea->currentIndex = std::clamp(firstLevel, 1, scrollArea->Count()) - 1;
    // Remembered so that RefreshPopupLayout lays the list out again only after a real change.
    popupHeight = rootCG->GetTransform().GetHeight();
    scrollArea->OnInit(rootCG->GetTransform());
    scrollArea->scrollRect->onScroll.Add(On(Showing(), [this] { OnScroll(); }));
}

void RoyalPassMainMenu::ShowLevel() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const DTMergePlayerLevel& levels = *TableOf<DTMergePlayerLevel>();
    const auto progress = levels.GetPlayerLevelAndThisLevelExp(player.GetExp());
    // Behind the last row there is no next level to count towards, so a fixed text stands in for
    // the numbers.
    processText->SetText(levels.IsBehindLastRow(progress.level)
                             ? GameManager::Localization->GetString("LevelPass.Full")
                             : Format("{0} / {1}", progress.exp, progress.needed));
    // All three take the real level, even before it has been presented, because the badge must
    // already carry the new number when it arrives.
    for (auto& text : {playerLevelText, playerLevelText2, playerLevelText3})
        text->SetText(std::to_string(player.GetLevel()));
}

bool RoyalPassMainMenu::CheckInitComplete() {
    return scrollArea->CheckSpawnComplete();
}

void RoyalPassMainMenu::OnShow(const ShowAction& shown, const Value& userData) {
    // The base gets an empty callback; the caller's is called at the end, once the presentation
    // has started or been skipped.
    PopupMenuForm::OnShow({}, userData);
    // Has to come before Refresh, whose button state reads the area that is set here. On a first
    // showing it is still 0.
    RefreshCurrentBPArea(false);
    Refresh();
    if (fromReveal) return;
    // A tap on the level bar may show the menu anew while it presents a level.
    if (userData.As<int>() || inAnim) {
        PlayLevelUpAnim1();
    } else {
        SkipLevelUpAnim();
    }
    shown(*this);
}

// The flag is up only while the base reveals the form. An OnShow that comes from there refreshes
// the contents but neither starts a presentation nor calls back.
void RoyalPassMainMenu::OnReveal() {
    fromReveal = true;
    PopupMenuForm::OnReveal();
    fromReveal = false;
}

// Leaves nothing for the next showing to trip over: a leftover inAnim would send OnShow into the
// presentation, and a motion still running would go on moving the frame. 0 is the first level of
// no area.
void RoyalPassMainMenu::OnRelease() {
    inAnim = false;
    currentBPAreaStartLevel = 0;
    closeAnimButton->OnReset();
    Motion::Kill(*currentBPAreaRoot);
    scrollArea->OnRelease();
    PopupMenuForm::OnRelease();
}

void RoyalPassMainMenu::OnClose() {
    HideThisForm([] { GameManager::Event->Fire(CommonEventType::OnPopUpPanelClose); });
}

void RoyalPassMainMenu::OnEscapeBtnClicked() {
    // The presentation can't be left this way, as it is the player's tap on the badge that makes
    // the new level count.
    if (!inAnim) OnClose();
}

// ---- The list and its areas

RoyalPassColumn* RoyalPassMainMenu::FindColumn(int rowLevel) const {
    for (const ScrollColumn* entry : scrollArea->GetColumns()) {
        // An entry keeps its place in the list even without an instance, so a row that exists in
        // the table may still yield null here. Callers have to test for it.
        auto* column = entry->Instance() ? entry->Instance()->Find<RoyalPassColumn>() : nullptr;
        if (column && column->GetRowLevel() == rowLevel) return column;
    }
    return nullptr;
}

void RoyalPassMainMenu::Refresh() {
    UpdateBPActivateButtonState();
    scrollArea->Refresh();
}

void RoyalPassMainMenu::OnScroll() {
    // Brings the list up to date with no time passing, before its middle is read below.
    scrollArea->OnUpdate(0, 0);
    // The frame glides only while the form is active; otherwise it is put in place at once.
    RefreshCurrentBPArea(GetObject().IsActive());
}

void RoyalPassMainMenu::RefreshCurrentBPArea(bool animate) {
    // An index of 0 still gives area 2, since -1 / 5 is cut to 0.
    const int area = AreaOf(scrollArea->GetViewportCenterIndex());
    // The new area is stored in either case. Only an animated call may stop when it is unchanged;
    // a direct one goes on, because a new layout can move the columns of the same area.
    if (std::exchange(currentBPAreaStartLevel, area) == area && animate) return;
    UpdateBPActivateButtonState();
    // Area 7 gives index 5, which is row 6, the first that shows a level of that area.
    const Vector2 firstColumn = scrollArea->GetColumnLocalPosition(area - 2);
    // An earlier glide would otherwise go on pulling the frame towards the old area.
    Motion::Kill(*currentBPAreaRoot);
    if (!animate) return currentBPAreaRoot->SetLocalPosition(firstColumn);
    Motion::MoveLocal(*currentBPAreaRoot, firstColumn, 0.5f);
}

void RoyalPassMainMenu::UpdateBPActivateButtonState() {
    const int first = currentBPAreaStartLevel;
    const bool isBought = GameManager::PlayerData->GetTargetBPAreaIsBought(first);
    BPAreaText->SetText(GameManager::Localization->GetString(
        "LevelPass.Levels", {std::to_string(first), std::to_string(first + LevelsOfAnArea - 1)}));
    activateButtton->GetObject().SetActive(!isBought);
    activatedRoot->SetActive(isBought);
}

// Works on a copy of the sample, so several tips can float at once. The copy stays at scale 0
// until the delay is over, then rises for one second; the fade starts 0.6 later and ends together
// with the rise. Its removal hangs on the end of the sequence, which belongs to this showing.
void RoyalPassMainMenu::ShowRoyalRewardGetTip(const MergeItemData& item, Vector2 start,
                                              float delay) {
    SceneObject& tip = rewardGetTip->GetObject().Copy(&GetObject());
    tip.Find<ItemSlot>()->OnInit(item);
    Transform& place = tip.GetTransform();
    place.SetPosition(start);
    place.SetScale(0);
    Showing().Own(Sequence(place)
                      .Insert(delay, Motion::Scale(place, 1, 0.2f))
                      .Insert(delay, Motion::MoveY(place, start.y + 0.22f, 1).Ease(Ease::InSine))
                      .Insert(delay + 0.6f, Motion::Fade(tip.FindOrAdd<GroupAlpha>(), 0, 0.4f))
                      .OnKilled(On(&tip, [&tip] { tip.Destroy(); })));
}

void RoyalPassMainMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // The list has no final layout to correct until the form has finished initialising.
    if (!IsInitialising()) RefreshPopupLayout();
}

// The list keeps its place when the popup's height changes.
void RoyalPassMainMenu::RefreshPopupLayout() {
    const float height = rootCG->GetTransform().GetHeight();
    if (std::exchange(popupHeight, height) == height) return;
    // Read before the new layout and written back after it. A normalised place still means the
    // same part of the list when the height is different.
    const Vector2 place = scrollArea->scrollRect->GetNormalized();
    scrollArea->OnInit(rootCG->GetTransform());
    scrollArea->scrollRect->SetNormalized(place);
    scrollArea->OnUpdate(0, 0);
    // Without animation, since the columns have moved at once too.
    RefreshCurrentBPArea(false);
}

void RoyalPassMainMenu::OnActivateButttonClick() {
    // The button is hidden for a bought area, so this is reached only if the record and the button
    // disagree.
    if (GameManager::PlayerData->GetTargetBPAreaIsBought(currentBPAreaStartLevel))
        return Log::Error("Already bought {0}", currentBPAreaStartLevel);
    // Runs on the offer once it is shown, and hangs the refresh on its hiding, when a purchase is
    // already in the record. The inner binding ties that refresh to this showing of the menu.
    const auto refreshAfterwards = On(this, [this](UIForm& offer) {
        offer.onHideCompleteAction.Append(On(Showing(), [this] { Refresh(); }));
    });
    GameManager::UI->ShowUIFormWithGlobalMask<PlayerLevelPassPurchaseMenu>(refreshAfterwards, {},
                                                                           currentBPAreaStartLevel);
}

// ---- The tutorial

void RoyalPassMainMenu::CheckGuide() {
    using enum MergeGuideType;
    // Row 1 is shown as level 2 and row 2 as level 3. A finished step skips the search for its
    // column, and a column that is out of sight or has no free reward to claim is passed over, so
    // the step can be tried again at a later showing.
    for (const auto& [rowLevel, step] : {std::pair{1, MergeGuide_7_2}, {2, MergeGuide_10_2}}) {
        const RoyalPassColumn* column =
            TutorialFront::Get().IsFinished(step) ? nullptr : FindColumn(rowLevel);
        if (column && column->CanClaim(false))
            TutorialFront::Get().CheckAndShow(step,
                                              {.at = &column->leftRewardClaimButton->GetTransform(),
                                               .area = &column->leftRewardButton->GetTransform()});
    }
}

void RoyalPassMainMenu::CheckGuide103() {
    const auto pointAtPremium = [this] {
        TutorialFront::Get().CheckAndShow(
            MergeGuideType::MergeGuide_7_3,
            {.at = &activateButtton->GetTransform(), .area = guide_7_3_Area});
    };
    // The short wait is tied to this showing, so a menu closed in the meantime gets no tutorial.
    GameManager::Task->AddDelayTriggerTask(0.2f, On(Showing(), pointAtPremium));
}
