/*
 * Draws what stands around the excavation's board: the pickaxe count, the stage bar and the bubble
 * that puts waiting props back on the board. The widgets take their numbers from the one
 * ExcavationActivityModel and show a change only when their Refresh runs. The bar and the
 * generator also keep small caches, so that they can animate ahead of the model or notice that the
 * stage has changed. A tap on the bubble looks at the next drop, finds a square, and only then
 * takes the entry from the queue and places the prop.
 */
#include "events/excavation/ExcavationWidgets.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/props/PropLogic.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF(ExcavationActivityPickaxeDisplayer, icon, num)
FIELDS_OF(ExcavationMainPanelProgressBar, stageNumText, completedText, progressText, infoButton,
          chest0, chest1, chest2, progressBar)
FIELDS_OF(ExcavationBoardNewPropGenerator, image, receiver, bubbleButton, restNumText)

namespace {
using Bar = ExcavationMainPanelProgressBar;
using Generator = ExcavationBoardNewPropGenerator;

constexpr float FillSeconds = 0.5f;
// A fixed wait between placing a prop and OnLanded. It does not follow the bounce itself, so the
// two have to be kept in step by hand.
constexpr float LandingSeconds = 0.6f;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

bool IsKey(const PropLogic& prop) {
    return prop.propData && prop.propData->propType == PropType::Key_29;
}

// A key qualifies at once, without a look for a chest. A locked chest qualifies only if a key
// already lies free on the board.
bool BringsKeyAndChestTogether(const PropLogic& prop) {
    const bool isChest = prop.propData && prop.propData->propType == PropType::LockedChest_28;
    return IsKey(prop) || (isChest && LiveBoard::FindFree(IsKey));
}
}  // namespace

void ExcavationScoreReceiver::OnFlyHit(const MergeItemData&) {
    ExternalPlayPunchAnim();
    SoundExtension::PlayAudio("SFX_DIAMOND_Hit");
}

void ExcavationActivityPickaxeDisplayer::Init() {
    picture.Load(*icon, Model().Pickaxes(1), {}, false);
    Refresh();
}

void ExcavationActivityPickaxeDisplayer::Refresh() {
    num->SetText(std::to_string(Model().Data.pickaxeNum));
}

// ---- The stage bar

void Bar::OnInit() {
    // The suffix is read at the tap, not here, so the panel fits the run that is current by then.
    infoButton->OnInit([] {
        GameManager::UI->ShowUIFormWithGlobalMask("ExcavationActivityStageRewardPanel" +
                                                  Model().CurrentSuffix());
    });
    Refresh(true);
}

// Stages count from 0 but are shown from 1: with stage 2 under way the text is 3. When no stage is
// left, the plain number is shown, the chests and the score are hidden, and the bar stays full.
void Bar::Refresh(bool atOnce) {
    const ExcavationRewardInfo* next = Model().GetCurrentRewardInfo();
    const int stage = Model().Data.stage;
    stageNumText->SetText(std::to_string(next ? stage + 1 : stage));
    completedText->SetActive(!next);
    progressText->GetObject().SetActive(next != nullptr);
    ShowChestOf(next ? stage : -1);
    // A new stage starts from an empty bar. Without this the fill would run backwards from the
    // full bar of the stage before.
    if (std::exchange(stageCache, stage) != stage) progressBar->SetValue(0);
    // Leaves before targetCache is set, as there is no target to divide by.
    if (!next) return progressBar->SetValue(1);

    targetCache = next->Target();
    // A score of 130 for a target of 100 is capped at 1. The casts matter, since a division of
    // integers would give 0 until the target is reached.
    const float part =
        std::min(static_cast<float>(Model().Data.score) / static_cast<float>(targetCache), 1.0f);
    progressBar->SetValue(part, atOnce, FillSeconds, On(this, &Bar::WriteProgress));
    // Puts the new target into the text at once, without waiting for the animation to report a
    // value.
    WriteProgress(progressBar->GetValue());
}

// Has to run before Refresh moves on to the next stage, because the text counts up to targetCache,
// which Refresh replaces.
void Bar::FillProgressBar(Action<> onFinish) {
    progressBar->SetValue(1, false, FillSeconds, On(this, &Bar::WriteProgress),
                          std::move(onFinish));
}

void Bar::WriteProgress(float part) {
    // Turns the bar's part back into points, so the number runs along with the fill. Half of a
    // target of 75 is 37.5 and shows as 38.
    const int score = static_cast<int>(std::lround(part * static_cast<float>(targetCache)));
    progressText->SetText(Format("{0}/{1}", score, targetCache));
}

// Stages 0 to 2 show the first chest, 3 to 5 the second, and 6 and above the third. A stage of -1
// hides all three.
void Bar::ShowChestOf(int stage) {
    chest0->SetActive(stage >= 0 && stage < 3);
    chest1->SetActive(stage >= 3 && stage < 6);
    chest2->SetActive(stage >= 6);
}

void Bar::OnRelease() {
    // Ends a fill that is still under way, since its callback writes to the text of this bar.
    progressBar->GetCurrentTween().Kill();
    infoButton->OnReset();
}

// ---- The generator

void Generator::OnInit(Action<> landed) {
    whenLanded = std::move(landed);
    bubbleButton->OnInit(On(this, [this] { TryGenerateFromBubble(); }));
    Refresh();
}

void Generator::Refresh() {
    // The model's number replaces the one that ShowIncoming has counted up.
    restNumCache = Model().GetNewPropNum();
    bubbleButton->GetObject().SetActive(restNumCache > 0);
    if (const auto next = Model().NextDrop()) Show(*next);
}

void Generator::ShowIncoming(const MergeItemData& item) {
    // Runs ahead of the model: with 2 in the queue, two arrivals show 3 and then 4 until the next
    // Refresh.
    ++restNumCache;
    Show(item);
    receiver->ExternalPlayPunchAnim();
}

void Generator::Show(const MergeItemData& next) {
    // An arrival may find the bubble hidden because the queue was empty.
    bubbleButton->GetObject().SetActive(true);
    restNumText->SetText(std::to_string(restNumCache));
    picture.Load(*image, next, {}, false);
}

// Returns true only when an entry has been taken and its placing attempted. A full board leaves
// the queue untouched, so the prop waits for the next tap.
bool Generator::TryGenerateFromBubble() {
    MergeComponent& board = *GameManager::Merge;
    if (Model().GetNewPropNum() < 1 || board.RecentType != MergeComponentType::ExcavationBoard_4)
        return false;
    const auto next = Model().NextDrop();
    if (!next) {  // a bubble that holds nothing
        // Taken off the queue, or it would stand in front of the entries behind it at each tap.
        Model().PopFirstActivityBoardProp();
        Refresh();
        return false;
    }
    const Vector2 here = GetTransform().GetPosition();
    Square* square = board.FindABetterPropGenerateSquare(nullptr, next->itemID);
    if (!square) square = board.GetRandomEmptySquare();
    if (!square) {
        UIExtension::ShowWeakHint("Merge.BoardFull", here + Vector2(0, 0.1f));
        return false;
    }

    SoundExtension::PlayAudio("SFX_ClickGenerator");
    // Taken only now that a square is certain; earlier, a full board would cost the player the
    // prop.
    const DropQueue::Entry entry = Model().PopFirstActivityBoardProp();
    const Ref<PropLogic> prop = LiveBoard::Put(
        *next,
        {.square = square, .position = here, .movementState = PropMovementState::NewBouncing});
    if (prop && entry.propID != DropQueue::Bubble) prop->notYetGetRewardList = entry.carried;
    // If Put gave no prop, nothing lands and whenLanded does not run.
    GameManager::Task->AddDelayTriggerTask(LandingSeconds, On(this, [this, prop] {
                                               if (prop) OnLanded(*prop);
                                           }));
    LiveBoard::Changed();
    Refresh();
    return true;
}

// Only now can a chest show which key it needs.
void Generator::OnLanded(const PropLogic& prop) {
    if (BringsKeyAndChestTogether(prop))
        GameManager::Event->Fire(CommonEventType::ExcavationActivityKeyFound);
    whenLanded();
}

void Generator::OnRelease() {
    bubbleButton->OnReset();
    picture.Release();
}
