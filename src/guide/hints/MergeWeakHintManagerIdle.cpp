// Which hint is the most useful one after a pause.
#include <algorithm>

#include "framework/steps/TaskComponent.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "guide/steps/MainSteps.h"
#include "map/MapTopPanelManager.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/matching/OrderMatching.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBarCookingArea.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/TutorialFront.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/props/DTMergePropData.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/GameUIComponent.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/forms/UIFormType.h"
#include "ui/forms/UIGroup.h"

using enum WeakHintState;
using MainSteps::FindBoard;
using MainSteps::IsFinished;

namespace {
// The order matters: ShowGiftBox points at the first of these that is usable and in sight.
constexpr int GiftBoxes[] = {114500, 100755, 100756, 100757, 100758, 100620};
constexpr int LastHintedDecoration = 1007, FirstLevelWithoutLesson = 4;
constexpr float SimpleInterval = 1, FullInterval = 3, PairInterval = 5, LandingSeconds = 0.6f;
enum PairPriority { High, MidHigh, Mid };

// From then on hints come later, and pairs move by themselves.
bool KnowsOrders() {
    return IsFinished(MergeGuideType::MergeGuide_5_8);
}

// Below level 4 a waiting reward is not hinted at.
bool HasLevelReward() {
    return GameManager::PlayerData->GetLevel() >= FirstLevelWithoutLesson &&
           GameManager::PlayerData->HaveLevelRewardToClaim();
}

bool CanDecorate() {
    return DecorationRecords::Get().GetOperatingAreaCanDecorateObjectNum() > 0;
}

bool HasRoom() {
    return GameManager::Merge->GetRandomEmptySquare() != nullptr;
}

// Of the props that orders lack, those on the way first.
std::vector<int> FindWantedSeries(const OrderMatching& matching) {
    // A series can appear more than once. Props without a table row or with series 0 are skipped.
    std::vector<int> series;
    for (const auto* ids :
         {&matching.propIDAsMaterialNotEnoughList, &matching.propIDNotFinishedList})
        for (const int propId : *ids)
            if (const MergePropData* row = TableOf<DTMergePropData>()->GetDataRow(propId);
                row && row->Series != 0)
                series.push_back(row->Series);
    return series;
}

// Without a usable bucket nothing counts as given by it.
bool IsGivenByTulipBucket(int propId) {
    const PropLogic* bucket = MainSteps::FindUsable(MainSteps::TulipBucket);
    return bucket && std::ranges::count(bucket->GetGeneratePropsId(false), propId) > 0;
}

// Takes the counter by reference and leaves the surplus in it: 1.02 seconds against an interval of
// 1 passes and leaves 0.02. Callers add the frame's time in the argument itself.
bool Passes(float& seconds, float interval) {
    if (seconds < interval) return false;
    seconds -= interval;
    return true;
}
}  // namespace

void MergeWeakHintManager::CountIdleTime(float elapseSeconds) {
    if (skipCheck || GameManager::PlayerData->GetAnimLevel() >= GameConfig::WeakHintLevelCap ||
        !IsFinished(MergeGuideType::MergeGuide_2_1) || GameManager::UI->GlobalMaskPanelIsShown())
        return;
    // After five seconds the pair rests and the full check chooses anew, which may bring the same
    // pair again.
    if (state == PairAnimation && Passes(pairSeconds += elapseSeconds, PairInterval)) {
        EndWeakHint();
        return CheckWeakHint(false);
    }
    // Before KnowsOrders this is a full check every second. Afterwards the simple one runs each
    // second and the full one every third. If the first call shows a hint, the second finds the
    // state taken and does nothing.
    if (Passes(sinceSimpleCheck += elapseSeconds, SimpleInterval)) CheckWeakHint(KnowsOrders());
    if (Passes(sinceFullCheck += elapseSeconds, FullInterval)) CheckWeakHint(false);
}

void MergeWeakHintManager::CheckWeakHint(bool simpleVersion) {
    if (state != None) return;
    MergeMainBoard* board = FindBoard();
    if (!board) return HintOnMap();
    // The first group with something to show ends the search: rewards, then cooking, then
    // producing.
    if (!HintAtRewards(*board) && !HintAtCooking(*board)) HintAtProducing(*board, simpleVersion);
}

void MergeWeakHintManager::HintOnMap() {
    const auto* map =
        dynamic_cast<const MapTopPanelManager*>(UIGroup::ShownForm(UIFormType::CenterUI));
    // True here means that the shop hint is up, so nothing else is considered.
    if (!map || TriggerPointShopButton(map->ShopBtn->GetTransform())) return;
    const DecorationRecords& village = DecorationRecords::Get();
    if (HasLevelReward() && map->playerLevelBarManager) {
        Point(&map->playerLevelBarManager->GetTransform());
    } else if (!CanDecorate()) {
        // Starts the hint without Point, because this one uses the arrow and not the finger.
        Begin(Pointing, &map->Merge_Btn->GetTransform());
        ShowArrow({-170, 170}, 40);
    } else if (village.GetDecorationOperatingAreaID() == 1 &&
               !village.IsDecorated(LastHintedDecoration)) {
        Point(&map->Help_Btn->GetTransform());
    }
}

// ---- On the board

bool MergeWeakHintManager::HintAtRewards(MergeMainBoard& board) {
    const MergeTopBar& bar = *board.gameTopBar;
    // The delayed hint of OnPropMade gets the first chance; from then on the idle check repeats
    // it.
    if (IsFinished(MergeGuideType::WeakHint_1_1_EverTriggered) && ShowGiftBox()) return true;
    if (TriggerPointShopButton(board.shopButton->GetTransform())) return true;
    // Returns in either case, so a level reward keeps the lower rewards from being hinted at. The
    // two tests below go on to the next reward if their target is scrolled away.
    if (HasLevelReward()) return Point(&board.playerLevelBar->GetTransform());
    if (CanDecorate() && Point(bar.GetNewDecorationUnitTrans())) return true;
    if (bar.HasCanFinishTask() && Point(bar.GetFirstTaskUnitClaimBtnTrans())) return true;
    return HasRoom() && GameManager::PlayerData->CheckHasAdditionalPropId() &&
           Point(bar.GetAdditionalPropUnitOffsetTrans());
}

bool MergeWeakHintManager::HintAtCooking(MergeMainBoard& board) {
    const PropsManager& input = *board.propsManager;
    // Taking out needs an empty square, so a full board skips this.
    if (HasRoom() && Point(ViewOf(input.FindPropLogicReadyToTakeOut()), true)) return true;
    // Once something is ready to cook, no ingredient is suggested. If it is already selected, the
    // start button is the next step; otherwise the prop itself is.
    if (const PropLogic* ready = input.FindPropLogicReadyToCookTaskItem()) {
        const Transform& start = board.gameBottomBar->cookingArea->startCookButton->GetTransform();
        return Point(ready == input.GetSelectedProp() ? &start : ViewOf(ready));
    }
    const MergeComponent& props = *GameManager::Merge;
    // Stops at the first step that Slide can show. A step whose material or instrument is not
    // there is passed over.
    return std::ranges::any_of(
        input.GetWeakHintToPutIntoInstrumentInfoList(), [&](const auto& step) {
            return Slide(MainSteps::FindUsable(step.materialId),
                         props.GetHighestCanUseToCookTargetReceipeInstrument(
                             step.materialId, step.instrumentType, step.productId));
        });
}

// A full check tries, in this order, high pairs, conversion props, middle-high pairs, generators
// and middle pairs. A simple check tries the conversion props alone, so it can come more often
// without proposing merges.
void MergeWeakHintManager::HintAtProducing(MergeMainBoard& board, bool simpleVersion) {
    if (!simpleVersion && ShowPair(board, High)) return;
    const MergeComponent& props = *GameManager::Merge;
    const OrderMatching& orders = board.propsManager->GetOrderMatching();
    // Kept apart from the list below, which is also empty when the board is full. Merging can
    // still help then, while producing cannot.
    const bool isAnythingWanted =
        !orders.propIDAsMaterialNotEnoughList.empty() || !orders.propIDNotFinishedList.empty();
    const std::vector<int> wanted = HasRoom() ? FindWantedSeries(orders) : std::vector<int>();
    for (const int series : wanted)
        if (Point(ViewOf(props.GetHighestCanGenerateTargetSeries_ConversionProp(series)), true))
            return;
    if (simpleVersion || ShowPair(board, MidHigh)) return;
    for (const int series : wanted)
        if (Point(ViewOf(props.GetHighestCanGenerateTargetSeriesGenerator(series, false)), true))
            return;
    if (isAnythingWanted) ShowPair(board, Mid);
}

// Returns false with nothing begun if the search finds fewer than two props or one of them has no
// view.
bool MergeWeakHintManager::ShowPair(MergeMainBoard& board, int leastPriority) {
    PropsManager& input = *board.propsManager;
    input.StopRecentHintAnim();
    // Exactly one flag is true: MidHigh gives false, true, false.
    input.WeakHint_FindOutShowMergeHintProps(leastPriority == High, leastPriority == MidHigh,
                                             leastPriority == Mid);
    const PropList& pair = input.GetShowMergeHintProps();
    if (pair.size() < 2 || !ViewOf(pair[0].Get()) || !ViewOf(pair[1].Get())) return false;
    PropLogic &first = *pair[0], &second = *pair[1];
    const PropMergeData* route = GameManager::Merge->GetMergeRouteData(first.propId);
    // Beginners, and everyone on a generator's route, get a finger that shows the drag.
    // IsDraggedFirst decides which prop it starts from.
    if (!KnowsOrders() || (route && route->IsGeneratorRoute))
        return Guide::IsDraggedFirst(first, second) ? Slide(&first, &second)
                                                    : Slide(&second, &first);
    // Two props move, so none is tracked. Begin also sets pairSeconds to zero, from which
    // CountIdleTime measures how long they lean.
    Begin(PairAnimation, nullptr);
    first.ShowMergeHintAnim(second);
    second.ShowMergeHintAnim(first);
    return true;
}

bool MergeWeakHintManager::Slide(const PropLogic* from, const PropLogic* to) {
    const Transform *start = MainSteps::SquareOf(from), *end = MainSteps::SquareOf(to);
    if (!start || !end) return false;
    // The start is tracked because the finger itself does not watch a slide; Update ends the hint
    // when the start goes out of sight.
    Begin(Pointing, start);
    Layer().weakHintFinger->ShowFingerSlideAnim(start->GetPosition(), end->GetPosition());
    return true;
}

// ---- New props

void MergeWeakHintManager::OnPropMade(int propId) {
    // The generator hint has served its purpose once the bucket has given something.
    if (state == TWH_PointGenerator && IsGivenByTulipBucket(propId)) EndWeakHint();
    if (std::ranges::count(GiftBoxes, propId) == 0 || IsFinished(MergeGuideType::WeakHint_1_1))
        return;
    // Marked before the delayed attempt, so the idle check can still point at the box if that
    // attempt finds none in sight.
    MainSteps::MarkFinished(MergeGuideType::WeakHint_1_1_EverTriggered);
    // By then it has landed, or is gone again.
    GameManager::Task->AddDelayTriggerTask(LandingSeconds, On(this, [this] { ShowGiftBox(); }));
}

bool MergeWeakHintManager::ShowGiftBox() {
    // Tested here as well because the delayed task arrives outside Update, and Begin does not ask
    // whether hints are on.
    if (AreHintsOff() || IsFinished(MergeGuideType::WeakHint_1_1) ||
        TutorialFront::Get().HasCurrentStep())
        return false;
    for (const int propId : GiftBoxes) {
        const Transform* box = ViewOf(MainSteps::FindUsable(propId));
        // Also passes over boxes that are not on the board, as IsLegal is false for null.
        if (!IsLegal(GiftBox, box)) continue;
        Begin(GiftBox, box);
        Layer().weakHintFinger->ShowFinger(false, *box);
        return true;
    }
    return false;
}
