/*
 * Runs the colossal board's scene: its opening, its single scroll to new rows, its tutorial and
 * the fireworks for chests. Proceed asks the model whether a move is due and hands it to the
 * animation helper, and leaving is refused until that animation ends. Chest events arrive through
 * OnCommonEvent, which opens the special panel with the chest's prop id after a short masked wait.
 * The panel turns that id into a level from 1 to 5, plays picture, sound and skeleton for it, and
 * then either closes or waits for a tap.
 */
#include "events/colossal/ColossalActivityMainBoard.h"

#include <algorithm>
#include <span>

#include "engine/base/Format.h"
#include "engine/base/Value.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(ColossalActivityMainBoard, EventMainBoard, playChestAnimOnChestEmpty)
FIELDS_OF(ColossalActivityMainBoardLayoutConfig, scalingItems, smallestHeight, largestHeight,
          smallestScaleRef, largestScaleRef)
FIELDS_OF_AFTER(ColossalActivitySpecialPanel, Popup, particles, levelObjs, fullScreenCloseButton,
                tapToContinueTextTrans, skeleton, autoHide, skeletonDelay)

bool ColossalActivityMainBoard::CanOpen() {
    if (EventMainBoard::CanOpen()) return true;
    Log::Error(
        "ColossalActivity: requires an active schedule and 10 rows x 7 columns (70 squares)");
    return false;
}

// The strip of entrances unfolds from the left, and the generator makes room for it.
void ColossalActivityMainBoard::OnBoardOpened() {
    // The handler is set before the base opens the board, so a fold change during the opening
    // already finds it. Only x changes, 0 when folded and 150 when unfolded; y keeps the value
    // from the layout.
    smallBoardActivityExtraEntranceHolder->SetOnFoldStatusChange(
        On(Showing(), [this](bool isFolded) {
            Transform& generator = newPropGenerator->GetTransform();
            generator.SetLocalPosition({isFolded ? 0.0f : 150.0f, generator.GetLocalPosition().y});
        }));
    EventMainBoard::OnBoardOpened();
}

// Returns true only when a scroll has been started. When the animation ends, ProceedWhenAtRest
// lets the board look for its next step.
bool ColossalActivityMainBoard::CheckAndMoveDown() {
    if (!Event().IsMoveDue()) return false;
    animHelper->PlayMoveAnim(ColossalActivityModel::MoveRows,
                             On(Showing(), [this] { ProceedWhenAtRest(); }));
    return true;
}

// Leaving in mid-scroll would cut off the callback that continues the board's flow.
bool ColossalActivityMainBoard::CanLeave() const {
    return !animHelper->IsPlaying();
}

void ColossalActivityMainBoard::OnCommonEvent(const CommonEventArgs& event) {
    // A chest can raise both an open and an empty event, so just one of them is awaited; otherwise
    // the same chest could be celebrated twice. An event without data is dropped before front() is
    // called, which needs at least one element.
    const auto awaited = playChestAnimOnChestEmpty ? CommonEventType::ColossalActivityChestEmpty
                                                   : CommonEventType::ColossalActivityChestOpen;
    if (event.Type != awaited || event.UserDatas.empty()) return;
    AfterMasked(playChestAnimOnChestEmpty ? 0.05f : 0.1f, GlobalMaskReason::OpenUIForm,
                On(this, [this, chest = event.UserDatas.front()] {
                    // The chest id was copied into the callback, since the event itself may be
                    // gone once the wait is over.
                    GameManager::UI->ShowUIFormWithGlobalMask(Event().AssetName("SpecialPanel"), {},
                                                              {}, chest);
                }));
}

// Looks through the coming rows first: one cell with a prop id below 1 is room enough, and the
// answer is false at once. For a move of 4 rows and 7 columns that is at most 28 cells. Only when
// all of them are filled does the base check decide.
bool ColossalActivityAnimHelper::PredictBoardIsFullAfterMoveDown(int rowDelta) const {
    for (int above = 0; above < rowDelta; ++above)
        for (int column = 0; column < Event().Traits().columns; ++column)
            if (ComingCell(above, column).propID < 1) return false;
    return BoardScroll::PredictBoardIsFullAfterMoveDown(rowDelta);
}

void ColossalActivityMainBoardLayoutConfig::UpdateLayout() {
    // Gives the place of the node's height between the two limits, held to 0 to 1 so that scales
    // never leave their range. With heights 1000 to 1500 and scales 0.8 to 1, a height of 1250
    // gives 0.5 and a scale of 0.9. The two heights must differ, as their difference is the
    // divisor.
    const float part =
        std::clamp((GetTransform().GetHeight() - smallestHeight) / (largestHeight - smallestHeight),
                   0.0f, 1.0f);
    for (const auto& item : scalingItems)
        item->SetScale(smallestScaleRef + (largestScaleRef - smallestScaleRef) * part);
}

// ---- The tutorial: the strip, then the generator

bool ColossalActivityMainBoard::BeginGuide(const Action<>& finished) {
    // The guide rows refer to these places by role: Area is the unlock displayer, At the
    // generator's bubble button. Swapping them would light up the wrong widget in each step.
    GuideTargets targets;
    targets.at = &newPropGenerator->bubbleButton->GetTransform();
    targets.area = &unlockDisplayer->GetTransform();
    targets.owner = &Showing();
    targets.onFinished = finished;
    return TutorialFront::Get().CheckAndShow(MergeGuideType::ColossalActivity_A1_G1_S1, targets);
}

std::span<const GuideStep> ColossalActivityMainBoard::GuideRows() {
    using namespace Guide;
    using enum MergeGuideType;
    // The array is static because the returned span only points to it. The first step ends on a
    // tap anywhere and leads to the second, which needs at least one new prop in stock, since its
    // click on the generator must have something to drop. The tip keys run one number ahead of the
    // step ids.
    static const GuideStep steps[] = {
        {.id = ColossalActivity_A1_G1_S1,
         .tip = TapToContinue("Guide.Farm.A1_G1_S2", -100),
         .focus = Over(Area, 5, 5).Radius(44),
         .shade = Shade::Focused,
         .ends = Ends::OnTapAnywhere,
         .next = ColossalActivity_A1_G1_S2},
        {.id = ColossalActivity_A1_G1_S2,
         .needs =
             [](GuideTargets&) { return ColossalActivityModel::Instance().GetNewPropNum() > 0; },
         .tip = {"Guide.Farm.A1_G1_S3", 100},
         .focus = Over(At, 15, 15).Radius(44),
         .input = Around(At, 100, 100),
         .finger = Finger::Tap,
         .shade = Shade::Focused,
         .ends = Ends::OnClick,
         // The prop drops before the rules page covers the board.
         .bridge = {GlobalMaskReason::Guide_ColossalActivity_A1_G1_S1, 0.3f}}};
    return steps;
}

// ---- The fireworks

void ColossalActivitySpecialPanel::OnOpen(const Value& userData) {
    constexpr float ShowSeconds = 2.5f;
    const int chest = userData.Or(0);
    // Missing data reads as 0, which is outside the chest range, and any such id falls back to the
    // first level. Chest 1101303 gives level 3.
    const bool isKnown =
        ColossalActivityModel::FirstChest <= chest && chest <= ColossalActivityModel::LastChest;
    const int animIndex = isKnown ? chest - ColossalActivityModel::FirstChest + 1 : 1;
    int level = 0;
    // The counter goes up before the comparison, so the first object is level 1. The others are
    // switched off, which also clears whatever the prefab left on.
    for (const auto& shown : levelObjs) shown->SetActive(++level == animIndex);
    skeleton->GetObject().SetActive(false);
    tapToContinueTextTrans->GetObject().SetActive(false);
    Bind(fullScreenCloseButton, On(Showing(), [this] { HideThisForm(); }));
    // OfferToContinue lifts this mask under the same reason after 2.5 seconds; the two must stay
    // paired.
    Showing().Mask(GlobalMaskReason::ColossalActivitySpecialPanel);
    SoundExtension::PlayAudio(Format("ColossalActivityFirework{0}", animIndex));
    // The skeleton stays hidden until its delay has passed, so its first pose is not seen early. A
    // skeletonDelay above 2.5 would start it after the prompt to continue.
    GameManager::Task->AddDelayTriggerTask(skeletonDelay, On(Showing(), [=, this] {
                                               skeleton->GetObject().SetActive(true);
                                               skeleton->PlayClip(Format("active{0}", animIndex));
                                           }));
    GameManager::Task->AddDelayTriggerTask(ShowSeconds,
                                           On(Showing(), [this] { OfferToContinue(); }));
}

void ColossalActivitySpecialPanel::OfferToContinue() {
    // The mask is lifted before the autoHide check, so both ways out release it.
    Showing().Unmask(GlobalMaskReason::ColossalActivitySpecialPanel);
    if (autoHide) return HideThisForm();
    tapToContinueTextTrans->GetObject().SetActive(true);
    // The text starts at 0.3 of its size and grows to 1 in half a second, slightly overshooting
    // because of OutBack.
    tapToContinueTextTrans->SetScale(0.3f);
    Showing().Own(Motion::Scale(*tapToContinueTextTrans, 1, 0.5f).Ease(Ease::OutBack));
}
