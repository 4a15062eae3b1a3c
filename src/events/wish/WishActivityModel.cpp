/*
 * Holds the wish event's own rules on top of the staged board event: its traits, how props enter
 * the queue, when the event is won, and what a clover pays. The second half repairs collections in
 * which two props were not counted. During the event FixCollectionError marks those props as got,
 * while OnEnd sends a mail with compensation instead. Both paths start from NeedsSchedule1Fix and
 * set schedule1Fixed when done.
 */
#include "events/wish/WishActivityModel.h"

#include <algorithm>
#include <limits>

#include "engine/base/Lists.h"
#include "framework/assets/DynamicAtlasKey.h"
#include "framework/events/CommonEventType.h"
#include "framework/steps/ProcessType.h"
#include "gifts/mail/MailManager.h"
#include "merge/board/MergeComponentType.h"
#include "player/ReceiverType.h"
#include "player/RewardPanelType.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemDataType.h"
#include "tables/props/DTMergePropMergeData.h"
#include "tables/tiers/DTPlayerActivityTier.h"

namespace {
constexpr int FirstScheduleWithTimedBoost = 12;
constexpr int Converters[] = {701701, 702701};

// The props that schedule 1 did not count, and the steps from which a player must have had them.
constexpr int FirstLostProp = 701601, FirstLostStep = 4;
constexpr int SecondLostProp = 701602, SecondLostStep = 7;
}  // namespace

const BoardEventTraits& WishActivityModel::EventTraits() {
    // Built once on the first call, so the returned reference stays valid.
    static const BoardEventTraits traits{
        .name = "Wish",
        .board = MergeComponentType::WishBoard_6,
        .rows = 7,
        .columns = 7,
        .freedRows = 3,
        .configIDs = &PlayerActivityTier::WishActivityConfigDictionary,
        .propType = MergeItemDataType::WishBoardProp,
        .ownProps = {700001, 799999},
        .scoreID = MergeItemData::WISH_SCORE,
        .atlas = DynamicAtlasKey::WBAtlas,
        .receiver = ReceiverType::WishActivityBoardMergeProp,
        .soundPrefix = "SFX_WB_",
        .events = {.stockChanged = CommonEventType::WishBoardNewPropNumChange,
                   .collectionChanged = CommonEventType::WishActivityCollectionStatusChanged,
                   .mainPropGot = CommonEventType::WishBoardNewMainSeriesPropGot,
                   .scoreChanged = CommonEventType::WishActivityScoreChange,
                   .scoreHit = CommonEventType::WishBoardFlyObjectHit,
                   .boostBoxPlaced = CommonEventType::WishActivityBoostRewardManuallyInit},
        .previewPopup = {ProcessType::WishActivityPreviewPopup, 1371},
        .startPopup = {ProcessType::WishActivityStartPopup, 1370},
        .endPopup = {ProcessType::WishActivityEndPopup, 1372},
        .chestPanel = RewardPanelType::WishActivityChestRewardPanel,
        .boostPanel = RewardPanelType::WishActivityBoostRewardPanel,
        .analytics = "Makeup",
        .milestones = {{701308, "Candle8"}, {702308, "Candle8"}}};
    return traits;
}

const DTWishActivity& WishActivityModel::Table() const {
    return TableOrEmpty<DTWishActivity>();
}

TimedBoost::Rules WishActivityModel::BoostRules() const {
    // Schedules 1 to 11 lie outside the range; it has no upper end.
    return {.schedules = {FirstScheduleWithTimedBoost, std::numeric_limits<int>::max()}};
}

void WishActivityModel::AddMergePropToBubble(const MergeItemData& props) {
    // Only a beginner's valid props take the path below; the base class handles everything else.
    if (!IsBeginner() || props.itemID < 1) return StagedEventModel::AddMergePropToBubble(props);
    // Each unit becomes its own queue entry, so an amount of 3 pushes the id three times.
    // MostPropsAtOnce caps the number, and one save covers them all.
    for (int i = 0; i < std::min(props.itemNum, MostPropsAtOnce); ++i)
        Queue().PushToBottom(props.itemID);
    Save();
}

bool WishActivityModel::IsStock(const MergeItemData& reward) const {
    return StagedEventModel::IsStock(reward) && LevelOf(reward.itemID) > 0;
}

void WishActivityModel::SortQueue() {
    if (Queue().LiftLowest(Converters)) Save();
}

bool WishActivityModel::IsWon() const {
    // The last prop of the main series decides. The check for an empty series comes first because
    // back() on an empty list is undefined.
    return !MainSeries().empty() && PropIsCollected(MainSeries().back());
}

int WishActivityModel::WishedPropID() const {
    // The cast relies on this event's table being built from WishActivitySchedule rows. Without a
    // schedule, a series or a merge route the result is 0.
    const auto* schedule = static_cast<const WishActivitySchedule*>(Schedule());
    const PropMergeData* series =
        schedule ? TableOf<DTMergePropMergeData>()->GetDataRow(schedule->convertableSeriesID)
                 : nullptr;
    return series && !series->MergeRoute().empty() ? series->MergeRoute().back() : 0;
}

// The row has two lists, joined by ",": one for the time of the stages, one for afterwards.
void WishActivityModel::StoreCloverRewards(const MergePropData& clover) {
    const std::string_view lists = clover.CustomString();
    const std::size_t comma = lists.find(',');
    // "A,B" pays A until all stages are completed and B afterwards. A row without a comma pays its
    // whole text at both times, as substr then runs to the end.
    const bool takesSecond = AllStageCompleted() && comma != std::string_view::npos;
    std::vector<int> props;
    MergeItemData::ParseMergeItemDataListToIntList(
        takesSecond ? lists.substr(comma + 1) : lists.substr(0, comma), props);
    StorePropsInStatue(props);
}

// ---- The repair of schedule 1

void WishActivityModel::OnEnd() {
    // The base class ends the event first; the compensation follows.
    StagedEventModel::OnEnd();
    TryFixSchedule1CollectionError();
}

// A step reached proves that the player had the prop, even if the collection lacks it. With
// neither collected, step 5 yields only 701601 and step 7 yields both.
std::vector<int> WishActivityModel::UncountedProps() const {
    std::vector<int> props;
    if (Data.unlockStep >= FirstLostStep && !PropIsCollected(FirstLostProp))
        props.push_back(FirstLostProp);
    if (Data.unlockStep >= SecondLostStep && !PropIsCollected(SecondLostProp))
        props.push_back(SecondLostProp);
    return props;
}

void WishActivityModel::FixCollectionError() {
    if (!NeedsSchedule1Fix()) return;
    // The list is complete before the loop starts, so marking a prop does not change what is
    // walked through.
    for (const int propID : UncountedProps()) TryMarkPropAsGot(propID);
    Change(Data.schedule1Fixed, true);
}

std::string WishActivityModel::Schedule1Compensation() const {
    if (PropIsCollected(FirstLostProp) && PropIsCollected(SecondLostProp)) return "";
    const std::vector<int> uncounted = UncountedProps();
    // Reaching step 7 is enough for the group's reward, whichever of the two props is missing.
    const bool owesGroup = Data.unlockStep >= SecondLostStep;
    // The book counts as complete if its only gaps are the uncounted props. A gap the player
    // really has rules this reward out.
    const bool owesBook = std::ranges::all_of(
        Book().AllProps(), [&](int id) { return PropIsCollected(id) || Contains(uncounted, id); });
    if (!owesGroup && !owesBook) return "";

    // Missing props alone pay nothing; the check above demands one of the two larger debts. At
    // step 7 with only 701602 missing and the book otherwise full, the text is
    // "1|1007|1;2|100766|1;20|3|1;2|100777|1".
    std::string text;
    if (Contains(uncounted, FirstLostProp)) text += "1|1004|1;";
    if (Contains(uncounted, SecondLostProp)) text += "1|1007|1;";
    if (owesGroup) text += "2|100766|1;20|3|1;";
    if (owesBook) text += "2|100777|1;";
    // Removes the last separator. The text cannot be empty here, since at least one debt has added
    // to it.
    text.pop_back();
    return text;
}

void WishActivityModel::TryFixSchedule1CollectionError() {
    if (!NeedsSchedule1Fix()) return;
    constexpr int amendsMailID = 400007;
    if (const std::string owed = Schedule1Compensation(); !owed.empty())
        MailManager::Instance().ExternalTrySendManualMail(amendsMailID, owed);
    // Set even when nothing was owed and no mail went out, so the matter is settled either way.
    Change(Data.schedule1Fixed, true);
}
