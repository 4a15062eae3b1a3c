/*
 * Finds the current edition and keeps the saved record in step with it, from the first notice to
 * the last payment. The record names the edition that its props, notices and energy belong to,
 * while recent is the table row as last found. Whatever asks through PrepareRecentActivityInfo can
 * therefore start a new edition, save and pay. Ending one sets the recorded ID to -1 and drops
 * recent, so that the next look starts afresh.
 */
#include "events/kit/edition/EditionManager.h"

#include "engine/base/Lists.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/TypeNames.h"
#include "player/PlayerDataComponent.h"
#include "player/WrongClock.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/CreditQuietly.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropMergeData.h"
#include "ui/GameUIComponent.h"

using enum OpenEndMenuState;

namespace {
constexpr float SecondsBeforeCongratulation = 1.5f;

std::int64_t Now() {
    return TimeUtil::GetRecentTimeStampInSeconds();
}

int ShownLevel() {
    return GameManager::PlayerData->GetAnimLevel();
}
}  // namespace

// ---- The current edition

void EditionManager::PrepareRecentActivityInfo() {
    // The row found earlier is kept through its end second: with an end of 1000, a look at 1000
    // returns here and one at 1001 searches again. An edition that waits for its end is kept
    // beyond that.
    if (recent && (WaitsForItsEnd() || recent->EndMomentTimeStamp() >= Now())) return;
    // With nothing cached but an end still pending, the edition comes from the record.
    // FindCurrentRow is not asked, so a newer edition cannot replace it before it was paid.
    if (WaitsForItsEnd() && record.activityID > 0) {
        recent = FindRow(record.activityID);
        return UpdateSkin();
    }
    recent = FindCurrentRow();
    if (recent && recent->activityID != record.activityID) {
        const EditionRow* last = record.activityID > 0 ? FindRow(record.activityID) : nullptr;
        if (last && last->PreviewStartMomentTimeStamp() > Now()) {
            recent = nullptr;  // the clock is behind, and the last edition goes on once it is right
            return;
        }
        // The player was away when the last edition ended, and never saw its menus.
        const Rewards owed = record.activityID > 0 ? GetActivityNotClaimedRewardList() : Rewards();
        // What is owed was gathered above, while the record still described the last edition. The
        // new ID is saved before the payment, so the next look finds equal IDs and does not pay
        // again.
        record.BeginEdition(recent->activityID);
        OnStart(*recent);
        Save();
        Pay(owed);
    }
    UpdateSkin();
}

const EditionRow* EditionManager::RecentOrRecordedInfo() const {
    // Between the end of an edition and its menus there may be no current row. The recorded one
    // then still supplies the end time, the skin and the chain.
    if (recent) return recent;
    return record.activityID > 0 ? FindRow(record.activityID) : nullptr;
}

std::int64_t EditionManager::EndTime() const {
    const EditionRow* edition = RecentOrRecordedInfo();
    return edition ? edition->EndMomentTimeStamp() : 0;
}

void EditionManager::UpdateSkin() {
    const EditionRow* edition = RecentOrRecordedInfo();
    // The suffix is optional so that the first edition is applied even if its suffix is empty.
    // Without an edition the last skin stays.
    if (!edition || appliedSuffix == edition->perfabSuffix) return;
    appliedSuffix = edition->perfabSuffix;
    traits.setSkin(edition->perfabSuffix);
    // Recycled forms were built in the old skin and would come back with it.
    GameManager::UI->ReleaseAllRecycledUIForm();
}

std::string EditionManager::Themed(const std::string& assetName) const {
    const EditionRow* edition = RecentOrRecordedInfo();
    return assetName + (edition ? edition->perfabSuffix : traits.defaultSuffix);
}

bool EditionManager::CheckHaveAssetAndAddDownload() const {
    // A recorded edition is enough, because the end menu is needed after the current row is gone.
    if (!recent && record.activityID <= 0) return false;
    return IsReadyOrOnItsWay(GameUtility::GetTypeName(traits.openEndMenu), true);
}

bool EditionManager::IsOpenAt(std::int64_t now) const {
    return recent && DayWindow::Runs(*recent, now, Edges::Both);
}

// From level 7 on, an open edition comes before an announced one. Below that, only an open edition
// shows, and only from level 5 with wave index 3: level 6 with wave 3 gives the low-level face,
// level 6 with wave 2 gives Hidden. The FirstOpen face is returned for as long as the edition is
// open; TakeNotice tells whether it is the first time.
OpenEndMenuState EditionManager::ShowEntrance() {
    const bool isOpen = ActivityIsNowOpen();
    if (ShownLevel() >= UnlockLevel) {
        if (isOpen) return Open_Level8_TimeEnough_FirstOpen;
        return ActivityIsNowInPreview() ? Open_Level8_TimeNotEnough : Hidden;
    }
    const int wave = GameManager::PlayerData->GetOrderSingleWaveRewardIndex();
    const bool isNearlyThere = ShownLevel() >= PreviewLevel && wave >= PreviewWave;
    return isOpen && isNearlyThere ? Open_Level6to8_TimeEnough : Hidden;
}

bool EditionManager::ShowEntranceTimeAndLevelAllLegal() {
    return ShowEntrance() == Open_Level8_TimeEnough_FirstOpen;
}

bool EditionManager::ActivityIsNowOpen() {
    PrepareRecentActivityInfo();
    return IsOpenAt(Now());
}

bool EditionManager::ActivityIsNowInPreview() {
    PrepareRecentActivityInfo();
    return recent && DayWindow::Holds(recent->PreviewStartMomentTimeStamp(),
                                      recent->StartMomentTimeStamp(), Now(), Edges::Both);
}

bool EditionManager::ShowPackEntrance() {
    if (ShownLevel() < UnlockLevel) return false;
    PrepareRecentActivityInfo();
    return recent && DayWindow::Holds(recent->PackStartMomentTimeStamp(),
                                      recent->EndMomentTimeStamp(), Now(), Edges::Both);
}

bool EditionManager::TakeNotice(OpenEndMenuState face) {
    bool* wasShown = nullptr;
    if (face == Open_Level6to8_TimeEnough) wasShown = &record.levelNotEnoughTimeEnoughEverPoped;
    if (face == Open_Level8_TimeNotEnough) wasShown = &record.levelEnoughTimeNotEnoughEverPoped;
    if (face == Open_Level8_TimeEnough_FirstOpen) wasShown = &record.openMenuEverPoped;
    // Faces without a mark, such as the end ones, are never taken as a notice.
    if (!wasShown || *wasShown) return false;
    *wasShown = true;
    Save();
    return true;
}

// ---- The board

void EditionManager::SetActivityBoardInfoString(const std::string& text) {
    record.activityBoardInfoString = text;
    Save();
}

bool EditionManager::SpendEnergy(int amount, const Question<int()>& drawCost,
                                 const Action<>& earnProp) {
    // Uses the edition as last found and does not look for another, so spending energy cannot
    // start an edition or pay for one.
    if (!IsOpenAt(Now()) || ShownLevel() < UnlockLevel) return false;
    int& rest = record.restEnergyToGetANewProp;
    if (rest <= 0) rest = drawCost();
    // With 5 left, spending 8 gives -3: a prop is earned, and a next cost of 10 leaves 7 to go.
    // One call earns at most one prop.
    rest -= amount;
    const bool isEarned = rest <= 0;
    if (isEarned) {
        earnProp();
        rest += drawCost();
    }
    Save();
    return isEarned;
}

// ---- Progress

const std::vector<int>& EditionManager::MainChain() const {
    // The function returns a reference, so a missing row needs an empty list that outlives the
    // call.
    static const std::vector<int> none;
    const EditionRow* edition = RecentOrRecordedInfo();
    const int series = edition ? edition->mainPropSeriesID : traits.defaultSeriesID;
    const PropMergeData* chain = TableOf<DTMergePropMergeData>()->GetDataRow(series);
    return chain ? chain->MergeRoute() : none;
}

bool EditionManager::PropEverGet(int propID) const {
    return Contains(record.propEverGetList, propID);
}

bool EditionManager::RecordPropEverGet(int propID) {
    if (PropEverGet(propID)) return false;
    record.propEverGetList.push_back(propID);
    Save();
    return true;
}

int EditionManager::CountChainPropsGot() const {
    // Counts along the chain and not along the saved list, which may also hold props from outside
    // it.
    return static_cast<int>(
        std::ranges::count_if(MainChain(), [this](int propID) { return PropEverGet(propID); }));
}

float EditionManager::GetActivityProgress() const {
    // An empty chain counts as no progress, which also avoids dividing by zero. With 3 of 12 props
    // the result is 0.25.
    return MainChain().empty() ? 0 : static_cast<float>(CountChainPropsGot()) / MainChain().size();
}

void EditionManager::AnnounceHighestLevel(GlobalMaskReason reason) {
    highestLevelMask.Raise(reason);
    // The callback is bound to life, as it uses this manager. It lifts the mask before it opens
    // the menu.
    GameManager::Task->AddDelayTriggerTask(SecondsBeforeCongratulation, On(life, [this] {
                                               highestLevelMask.Drop();
                                               GameManager::UI->ShowUIFormWithGlobalMask(
                                                   traits.openEndMenu, {}, {},
                                                   End_FinishHighestLevel);
                                           }));
}

// ---- The end

bool EditionManager::CheckActivityEnd() const {
    // Goes by the recorded edition, since recent may be empty or already newer. The end second
    // itself is not yet past the end.
    const EditionRow* edition = record.activityID > 0 ? FindRow(record.activityID) : nullptr;
    return edition && (edition->EndMomentTimeStamp() < Now() ||
                       WrongClock::HasOpened(edition->PreviewStartMomentTimeStamp()));
}

bool EditionManager::CheckActivityEndAndEndActivitySilentlyIfTooLate() {
    if (record.activityID <= 0) return false;
    const EditionRow* edition = FindRow(record.activityID);
    if (!edition) {
        // Without a row there is no skin or date to show menus with, so the rewards are credited
        // directly. An edition marked to be skipped ends without a payment.
        PayAndEnd(GetActivityNotClaimedRewardList());
    } else if (edition->skip >= 1) {
        EndActivity();
    } else if (CheckActivityEnd()) {
        // The menus are about to show, perhaps in a session that has not applied this skin yet.
        // The record stays as it is until PayAndEnd.
        UpdateSkin();
        return true;
    }
    return false;
}

void EditionManager::PayAndEnd(const Rewards& rewards) {
    // EndActivity sets the ID to -1, so a second call stops here and does not pay twice.
    if (record.activityID <= 0) return;
    Pay(rewards);
    EndActivity();
}

void EditionManager::Pay(const Rewards& rewards) const {
    CreditQuietly(rewards, traits.rewardSource);
}

void EditionManager::EndActivity() {
    record.BeginEdition(-1);
    record.ClearPackMarks();
    OnEnd();
    recent = nullptr;
    Save();
}

// ---- The event's pack

void EditionManager::SetPackEverBought(int offer) {
    record.packEverBought = offer;
    Save();
    // Fired after the value is stored, so that listeners who ask for it read the new one.
    GameManager::Event->Fire(traits.packChanged);
}

void EditionManager::SetLastTimePopPackTimeStamp(std::int64_t time) {
    record.lastTimePopPackTimeStamp = time;
    Save();
}

void EditionManager::SetNeedToPopUp() {
    record.needToPopUp = true;
    Save();
}

void EditionManager::OnNewDay() {
    record.todayEverPopPack = false;
    Save();
}
