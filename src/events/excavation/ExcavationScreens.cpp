/*
 * Fills the popups around the excavation's board from the model: the ready panel before it, stage
 * and chest rewards during the run, and two panels for its end. The ready panel needs an announced
 * schedule and records that it was seen, which decides where the event's entrances lead. The end
 * panels open only between the close of play and the settlement, and each of them claims what is
 * owed and ends the run. They differ in when they pay: one on leaving, the other when its rewards
 * are asked for.
 */
#include "events/excavation/ExcavationScreens.h"

#include <algorithm>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/excavation/ExcavationActivityMainMenu.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationWidgets.h"
#include "framework/core/Log.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/ReplacePopup.h"
#include "ui/widgets/items/UISingleItem.h"

FIELDS_OF_AFTER(ExcavationActivityCongratulatePanel, Popup, continueButton, text1, text2)
FIELDS_OF_AFTER(ExcavationActivityEndPanel, Popup, seeUButton, depthText)
FIELDS_OF_AFTER(ExcavationActivityEndAndUnclaimedRewardPanel, EXCVStyleEndAndUnclaimedRewardPanel,
                depthText)
FIELDS_OF(ExcavationActivitySkinMarker, images, imageToChangeColor, localizes)

namespace {
constexpr ChestScene StageChest{"open", "idle2", 0.45f, -1, ChestTitle::AfterRewards, "idle", 0.4f};

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

const EventSchedule* Announced() {
    return Model().CurrentSchedule(true);
}

// True while the run is no longer open for play but has not been ended either. Both end panels
// depend on it, so neither opens for a run already ended.
bool WaitsForItsEnd() {
    return !Model().Ended() && !Model().ActivityIsNowOpen();
}

std::string DepthReached() {
    const int depth = Model().GetCurrDepth();
    // A depth of 0 leaves the text blank; a depth of 12 reads "12m".
    return depth > 0 ? Format("{0}m", depth) : "";
}
}  // namespace

// ---- Before the board

bool ExcavationActivityReadyPanel::CanOpen() {
    return Announced() != nullptr;
}

void ExcavationActivityReadyPanel::OnOpen(const Value& userData) {
    EXCVStyleReadyPanel::OnOpen(userData);
    // Opened ahead of the start, as a preview, the panel does not set the flag, so the entrances
    // keep leading here until it is seen during the run.
    if (Model().ActivityIsNowOpen()) Model().SetStartPanelPoped();
}

std::int64_t ExcavationActivityReadyPanel::StartDayTimeStamp() const {
    // Relies on CanOpen having refused the panel when there is no announced schedule; the pointer
    // is not checked again.
    return Announced()->StartDayTimeStamp();
}

std::int64_t ExcavationActivityReadyPanel::EndDayTimeStamp() const {
    return Announced()->EndDayTimeStamp();
}

std::string ExcavationActivityReadyPanel::PanelName() const {
    return "ExcavationActivityMainMenu" + Model().PredictedSuffix();
}

// ---- Stages

void ExcavationStageReward::Emphasise(UISingleItem& slot, float scale) {
    slot.SetImageScale(scale);
}

std::int64_t ExcavationActivityStageRewardPanel::EndTime() const {
    return Model().EndTime();
}

// Counts reward rows upwards from stage 0 until one is missing, so a gap in the numbering would
// hide the stages behind it.
int ExcavationActivityStageRewardPanel::TotalStage() const {
    int count = 0;
    while (Model().GetRewardInfo(count)) ++count;
    return count;
}

// Each stage takes an equal part of the bar, whatever its target. With 5 stages, 2 of them won and
// 50 of 100 points, the result is (0.5 + 2) / 5 = 0.5. After the last stage there is no next row:
// the divisor becomes 1 and the clamp holds the bar at full. CanOpen keeps the panel shut when
// there are no stages, so TotalStage is not 0 here.
float ExcavationActivityStageRewardPanel::GetStagePercentage() const {
    const ExcavationRewardInfo* next = Model().GetCurrentRewardInfo();
    const float part =
        static_cast<float>(Model().Data.score) / static_cast<float>(next ? next->Target() : 1);
    return std::clamp(
        (part + static_cast<float>(Model().Data.stage)) / static_cast<float>(TotalStage()), 0.0f,
        1.0f);
}

std::vector<MergeItemData> ExcavationActivityStageRewardPanel::GetStageRewards(int stage) const {
    return Model().GetRewardInfo(stage)->Rewards();
}

ExcavationActivityChestRewardPanel::ExcavationActivityChestRewardPanel()
    : ClaimChestPanel(StageChest) {}

void ExcavationActivityChestRewardPanel::Enter() {
    const int won = Model().Data.stage;
    // Stages 4 to 6 show the blue chest and those from 7 on the violet one.
    chest->SetSkin(won < 4 ? "" : won < 7 ? "blue" : "violet");
    // With the board open, the chest starts from the one on its progress bar; otherwise the start
    // point stays where the layout has it. This has to be set before the base class's Enter runs.
    if (const auto* board = GameManager::UI->GetUIForm<ExcavationActivityMainMenu>())
        chestStartTransRef->SetPosition(
            board->excavationMainPanelProgressBar->chest0->GetTransform().GetPosition());
    ClaimChestPanel::Enter();
}

void ExcavationActivityCongratulatePanel::OnOpen(const Value& userData) {
    const int reason = userData.Or(0);
    // 0 stands for missing user data. The panel still opens and can be closed, but shows neither
    // text.
    if (reason == 0) Log::Error("ExcavationActivityCongratulatePanel userdata missing");
    text1->SetActive(reason == AllStagesWon);
    text2->SetActive(reason == BottomReached);
    Bind(continueButton, &ExcavationActivityCongratulatePanel::OnCloseClicked);
    CountDownTo(Model().EndTime());
}

// ---- The end

bool ExcavationActivityEndPanel::CanOpen() {
    return WaitsForItsEnd();
}

void ExcavationActivityEndPanel::OnOpen(const Value&) {
    Bind(seeUButton, &ExcavationActivityEndPanel::OnCloseClicked);
    depthText->SetText(DepthReached());
}

void ExcavationActivityEndPanel::OnCloseClicked() {
    // The claim comes before the choice of how to leave, since only its result tells whether there
    // is anything to list. With nothing paid the panel just closes; otherwise the list of rewards
    // takes its place.
    const std::vector<MergeItemData> paid = Model().ClaimUnclaimedRewardsAndEnd(true);
    if (paid.empty()) return HideThisForm();
    ReplacePopup(*this, "ExcavationActivityUnclaimedRewardPanel" + Model().CurrentSuffix(), {},
                 paid);
}

bool ExcavationActivityEndAndUnclaimedRewardPanel::CanOpen() {
    return WaitsForItsEnd();
}

std::vector<MergeItemData> ExcavationActivityEndAndUnclaimedRewardPanel::ClaimUnclaimedRewards() {
    // The depth is read before the next call ends the run it belongs to.
    depthText->SetText(DepthReached());
    return Model().ClaimUnclaimedRewardsAndEnd(true);
}
