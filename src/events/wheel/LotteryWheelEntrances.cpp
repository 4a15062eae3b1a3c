/*
 * Fills the tombola's map entrance and order bar unit with the token count and the end time. Both
 * use the same two helpers, so they agree. The bar unit also listens for token changes, while its
 * visibility and countdown go through the overrides that its base class asks for.
 */
#include "events/wheel/LotteryWheelEntrances.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/wheel/DTLotteryWheel.h"
#include "events/wheel/LotteryWheelModel.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/ui/orderbar/MergeTopBar.h"

FIELDS_OF_AFTER(LotteryWheelMapTopEntrance, GeneralMapTopEntrance, alertObj, redPointNumText)
FIELDS_OF_AFTER(LotteryWheelMergeBarUnit, ProgressBarUnit, redPointText)

namespace {
void ShowTokens(SceneObject& dot, Text& number) {
    const int tokens = LotteryWheelModel::Instance().Data.tokenNum;
    // At 0 the dot is hidden, though its number is still brought up to date.
    dot.SetActive(tokens > 0);
    number.SetText(std::to_string(tokens));
}

// Of the table's period, which may not have been started for the player yet.
std::int64_t EndOfPeriod() {
    const LotteryWheelSchedule* current = DTLotteryWheel::Get().GetCurrentSchedule();
    // Falls back to the player's own period when the table has none running, as during a last go
    // after the end.
    return current ? current->EndMomentTimeStamp() : LotteryWheelModel::Instance().EndTime();
}
}  // namespace

std::int64_t LotteryWheelMapTopEntrance::EndTime() const {
    return EndOfPeriod();
}

void LotteryWheelMapTopEntrance::UpdateObj() {
    ShowTokens(*alertObj, *redPointNumText);
}

void LotteryWheelMergeBarUnit::OnSpawn(const Value& unitData) {
    ProgressBarUnit::OnSpawn(unitData);
    // Bound to this spawn, so a unit that has gone back does not keep listening.
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Spawned(), [this](const CommonEventArgs& event) {
            if (event.Type == CommonEventType::LotteryWheelTokenNumChange) Refresh(true);
        }));
}

bool LotteryWheelMergeBarUnit::IsRunning() const {
    return !LotteryWheelModel::Instance().Ended();
}

std::optional<std::int64_t> LotteryWheelMergeBarUnit::EndTime() const {
    return EndOfPeriod();
}

void LotteryWheelMergeBarUnit::Refresh(bool) {
    ShowTokens(*redPoint, *redPointText);
}

void LotteryWheelMergeBarUnit::OnCountdownOver() {
    // Asks for a later layout instead of moving units during the countdown's own callback.
    if (MergeTopBar* bar = GetGameTopBar()) bar->DeferRefreshLayout();
}
