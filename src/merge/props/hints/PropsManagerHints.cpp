// While the player does nothing, two props that could be merged wiggle toward each other; on a full
// board without a merge, one that could go into the storage does.
#include "engine/frame/Clock.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/Production.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/hints/MergeHintSearch.h"
#include "merge/props/input/PropsManagerTouch.h"
#include "merge/props/matching/OrderNeeds.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "tables/GameConfig.h"
#include "tables/props/DTMergePropData.h"

// ---- When

void PropsManager::HintNowAndThen() {
    // The time stands still during a drag or a step of the guide, so no hint comes up in the
    // middle of either.
    const TutorialFront& guide = TutorialFront::Get();
    if (showMergeHintTimer > 0) {
        if (!touch->isDragging && !guide.HasCurrentStep()) showMergeHintTimer -= Clock::Delta();
        return;
    }
    // Set before the guide is asked. With a weak hint on show the next try then waits a full
    // interval instead of coming at the next call.
    showMergeHintTimer = NextHintAfter;
    if (guide.IsWeakHintShown()) return;
    // Must come before the search, which overwrites the props that still wiggle.
    StopRecentHintAnim();
    // With no early exit the search goes down to the lowest priority.
    WeakHint_FindOutShowMergeHintProps(false, false, false);
    ShowMergeHintAnim();
}

void PropsManager::StopRecentHintAnim() {
    // The list keeps its props after the hint, and some may be gone by now, hence the test of
    // each.
    for (auto& prop : showMergeHintProps)
        if (prop) prop->StopMergeHintAnim();
    if (showPuttingIntoStorageAnimProp) showPuttingIntoStorageAnimProp->StopMergeHintAnim();
    if (storageButton) storageButton->StopHintAnim();
}
// Also starts the wait anew, with the first interval rather than the one between repeated hints.
void PropsManager::ExteralStopRecentHintAnim() {
    StopRecentHintAnim();
    ResetShowMergeHintTimer();
}
void PropsManager::ResetShowMergeHintTimer() {
    showMergeHintTimer = FirstHintAfter;
}

// ---- Which

PropList PropsManager::GetNeedShowMergeHintProps(bool exitAfterHighPriority,
                                                 bool exitAfterMidHighPrioriy,
                                                 bool exitAfterMidPriority) {
    const auto groups = GameManager::Merge->GetPropDicOnChessboard(true, true, true);
    // Done even when there is no pair, because the storage hint that follows reads the same order
    // needs.
    PrepareMergeTaskNeedPropInfo();
    // Without two props of one id no search could succeed.
    if (groups.maxSamePropCount < 2) return {};
    const MergeHintSearch search(groups.byPropId, GetOrderNeeds());
    PropList found = search.FindUrgent();
    // The flag ends the search here even with nothing found, so a caller can ask for the more
    // pressing merges alone. The two flags below work the same way.
    if (!found.empty() || exitAfterHighPriority) return found;
    found = search.FindTowardConversion();
    if (!found.empty() || exitAfterMidHighPrioriy) return found;
    found = search.FindBetterGenerator();
    if (!found.empty() || exitAfterMidPriority) return found;
    // Without a selection 0 is passed, and the choice falls to the lowest level.
    return search.FindAny(selectedProp ? selectedProp->propId : 0);
}

void PropsManager::WeakHint_FindOutShowMergeHintProps(bool exitAfterHighPriority,
                                                      bool exitAfterMidHighPrioriy,
                                                      bool exitAfterMidPriority) {
    // Cleared so that a prop from an earlier storage hint is not stopped again along with the new
    // pair.
    showPuttingIntoStorageAnimProp = nullptr;
    showMergeHintProps = MergeHintSearch::PairOf(GetNeedShowMergeHintProps(
        exitAfterHighPriority, exitAfterMidHighPrioriy, exitAfterMidPriority));
}

void PropsManager::ShowMergeHintAnim() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    if (player.GetIsHintDisabled()) return;
    // A group can yield fewer than two props, and then the storage is suggested instead.
    if (showMergeHintProps.size() < 2) {
        FindPropLogicForPuttingIntoStorage(true);
        return;
    }
    const Ref<PropLogic> one = showMergeHintProps[0], other = showMergeHintProps[1];
    // The level holds back the merge hint alone; the storage hint above is given at any level.
    if (player.GetAnimLevel() < GameConfig::WeakHintLevelCap || !one || !other) return;
    // Each is told of the other so that they can move toward one another.
    one->ShowMergeHintAnim(*other);
    other->ShowMergeHintAnim(*one);
}

// With showHint false it only answers which prop could go, and starts no animation. Null means
// another kind of board, a full storage or no fitting prop.
PropLogic* PropsManager::FindPropLogicForPuttingIntoStorage(bool showHint) {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    if (mergeType != MergeComponentType::MainBoard_1 ||
        player.GetStorageRecentNum() >= player.GetStorageCapacity())
        return nullptr;
    // Keeps the highest level that orders need in each series: needs of level 3 and 5 in one
    // series leave 5. Ids without a table row are skipped.
    SlotMap<int, int> highestNeeded;  // level by series
    for (const auto* needed : {&GetOrderNeeds().props, &GetOrderNeeds().ingredients})
        for (int propId : *needed)
            if (const MergePropData* row = Production::FindProp(propId))
                highestNeeded[row->Series] = std::max(highestNeeded[row->Series], row->Level);
    PropLogic* prop = GameManager::Merge->GetWeakHintPutIntoStoragePropLogicIfFull(highestNeeded);
    if (!prop || !showHint) return prop;
    // Remembered so that StopRecentHintAnim can end its animation later.
    showPuttingIntoStorageAnimProp = prop;
    prop->ShowHintPuttingIntoStorageAnim();
    if (storageButton) storageButton->ShowHintAnim();
    return prop;
}
