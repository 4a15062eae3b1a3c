// Steps that begin or end when a prop is made, and those that get a second chance.
#include "guide/steps/MainSteps.h"

#include "framework/steps/ProcessComponent.h"
#include "framework/util/InputExtension.h"
#include "guide/MergeGuide.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/board/BoardEvents.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "ui/GameUIComponent.h"

using namespace MainSteps;
using enum MergeGuideType;

namespace {
// Turns what happens on the board into calls on the guide. OnPropChange first finishes the steps
// that waited for the prop just made, and then offers the steps that this prop may begin.
// OfferMissedSteps works from the other side: with no step running and the board at rest, it goes
// through fixed lists and offers each step that has not been given up. Neither picks targets for
// the listed steps, since their own `needs` functions do that and refuse when nothing fits.
constexpr int FirstChest = 100750, LastChest = 100754, FirstWaveWithStorageLesson = 2;

// A prop may stand here more than once: BreadBasket ends both 5_3_2 and 2_4.
constexpr std::pair<int, MergeGuideType> Endings[] = {
    {101552, MergeGuide_2_2},      {101553, MergeGuide_2_3},       {BreadBasket, MergeGuide_5_3_2},
    {BreadBasket, MergeGuide_2_4}, {BakersBasket, MergeGuide_5_4}, {Flatbread, MergeGuide_3_3},
    {100002, MergeGuide_8_0_6},    {100003, MergeGuide_8_0_7},     {TulipBucket, MergeGuide_8_0_8},
    {100037, MergeGuide_11_7},     {100051, MergeGuide_11_8},      {Oven, MergeGuide_12_2},
};
// A step can stand in both tables: making 100036 offers 11_7, and making 100037 ends it.
constexpr std::pair<int, MergeGuideType> Beginnings[] = {
    {Cow, MergeGuide_11_2}, {Backpack, MergeGuide_11_6}, {100036, MergeGuide_11_7}};

// These find their targets by themselves. The earliest that fits comes first.
constexpr MergeGuideType SecondChances[] = {
    MergeGuide_2_1,  MergeGuide_2_1_2, MergeGuide_2_2,   MergeGuide_2_3,   MergeGuide_2_4,
    MergeGuide_3_1,  MergeGuide_8_0_5, MergeGuide_8_0_6, MergeGuide_8_0_7, MergeGuide_8_0_8,
    MergeGuide_11_2, MergeGuide_11_4,  MergeGuide_11_6,  MergeGuide_11_7,  MergeGuide_11_8,
    MergeGuide_12_1, MergeGuide_12_2,  MergeGuide_12_3,  MergeGuide_12_4,  MergeGuide_33_0,
    MergeGuide_37_0, MergeGuide_37_1,  MergeGuide_37_2};
constexpr MergeGuideType SecondChancesOfMainLine[] = {MergeGuide_3_2, MergeGuide_3_3,
                                                      MergeGuide_5_4};
// Inclusive: at level 8 missed steps are still offered, at 9 no longer.
constexpr int LastLevelWithSecondChances = 8;

// FindBoard comes first because the later terms read through it. It also finds a board that lies
// under a popup or is just coming in, hence the separate checks for popups and activity.
bool IsBoardAtRest() {
    return FindBoard() && FindBoard()->IsActive() && !IsPopupShown() &&
           !GameManager::UI->GlobalMaskPanelIsShown() && GameManager::Process->Count() == 0 &&
           !InputExtension::AnyInput() && FindBoard()->gameTopBar->IsQuiet() &&
           !FindBoard()->gameTopBar->IsLevelUpDue() && GameManager::Merge->CheckAllPropStatic();
}

// Only the storage can make room: no square is free, and there is nothing to serve or to merge.
bool IsBoardJammed() {
    const MergeModel& model = MergeModel::Instance();
    const auto canBeServed = [](int id) {
        return GameManager::MergeTask->CheckMergeTaskCanFinish(id);
    };
    // The storage must have room as well, or the lesson would ask for a drag that cannot succeed:
    // with 6 of 6 places taken this is false. The caller makes sure that there is a board before
    // the merge hints are read from it.
    return GameManager::Merge->GetEmptySquareNum() == 0 &&
           model.GetStorageRecentNum() < model.GetStorageCapacity() &&
           GameManager::PlayerData->GetOrderSingleWaveRewardIndex() >= FirstWaveWithStorageLesson &&
           std::ranges::none_of(GameManager::MergeTask->GetCurrentMergeTaskIds(), canBeServed) &&
           FindBoard()->propsManager->GetNeedShowMergeHintProps(false, false, false).empty();
}
}  // namespace

void MainSteps::OnPropChange(const PropChangeEventArgs& event) {
    if (event.propChangeType != PropChangeType::Generate || !FindBoard()) return;
    MergeGuide& guide = MergeGuide::Instance();
    const int made = event.PropID;
    // Runs through the whole table instead of stopping at the first match, so that one prop can
    // finish several steps. This comes before any offer below, which then finds those steps out of
    // the way.
    for (const auto& [propId, step] : Endings)
        if (propId == made) guide.Finish(step);
    for (const auto& [propId, step] : Beginnings)
        if (propId == made && GameManager::PlayerData->CheckPropHasGenerated(made))
            guide.CheckAndShow(step);
    guide.CheckAndShow(MergeGuide_12_4);
    // Looked at after each prop made, since a new prop may have taken the last free square.
    if (!IsFinished(MergeGuide_39_1) && IsBoardJammed()) guide.CheckAndShow(MergeGuide_39_1);
    // Both ends count, so the ids 100750 to 100754 fit. The prop is passed along because the
    // `needs` of 40_1 reads its lock state and refuses without one.
    if (made >= FirstChest && made <= LastChest)
        guide.CheckAndShow(MergeGuide_40_1,
                           {.prop = GameManager::Merge->FindFirstPropByPropID(made)});
    // No prop is passed: the `needs` of 55_0 searches the board for a material by itself.
    if (MergeModel::Instance().IsGeneratorStorageEnabled() &&
        MergeModel::Instance().IsGeneratorStorageMaterial(made))
        guide.CheckAndShow(MergeGuide_55_0);
    MergeWeakHintManager::Instance().OnPropMade(made);
}

void MainSteps::OfferMissedSteps() {
    MergeGuide& guide = MergeGuide::Instance();
    // A running step is left alone; these lists fill the gaps between steps.
    if (guide.HasCurrentStep() ||
        GameManager::PlayerData->GetAnimLevel() > LastLevelWithSecondChances || !IsBoardAtRest())
        return;
    for (const MergeGuideType step : SecondChances)
        if (!guide.HasGivenUp(step)) guide.CheckAndShow(step);
    // The remaining steps belong to the longer way through the tutorial, which players of the
    // experiment do not take.
    if (HasOtherOrders()) return;
    for (const MergeGuideType step : SecondChancesOfMainLine)
        if (!guide.HasGivenUp(step)) guide.CheckAndShow(step);
}
