/*
 * Shows the battle board: its guide steps, the unit in the order bar, the phase bar, the gift menu
 * and the board screen. The screens read their state from the manager and redraw on common events,
 * so a phase change moves the phase bar and updates the info about the enemy. The gift menu also
 * acts on the game: when its flight ends on a free square, it takes the gift out of the manager's
 * queue and puts it on the board.
 */
#include "events/battleboard/BattleBoardScreens.h"

#include <algorithm>

#include "engine/base/Chance.h"
#include "engine/motion/Ease.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "events/battleboard/BattleBoardActivityEnemy.h"
#include "events/battleboard/BattleBoardActivityModel.h"
#include "events/battleboard/BattleBoardTables.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "guide/layer/GuideTipBox.h"
#include "merge/props/Prop.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "ui/GameUIComponent.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(BattleBoardActivityMergeBarUnit, EditionBarUnit, nextRewardImage, flyRewardRoot,
                flyRewardFrom)
FIELDS_OF(BattleBoardActivityPhaseBarNode, notReachedRoot, recentRoot, finishedRoot)
FIELDS_OF(BattleBoardActivityPhaseBar, progressSlider, nodeSample, reachEffect)
FIELDS_OF_AFTER(BattleBoardActivityPhaseGiftMenu, Popup, rewardRoot, rewardBackParticle,
                rewardImage, tapToContinueGO, fullScreenButton)
FIELDS_OF_AFTER(BattleBoardActivityBoard, EditionBoardScreen, phaseBar, enemy, normalInfo,
                defeatInfo, packEntrance | MayBeMissing, packCountDownTimer | MayBeMissing)

namespace {
using namespace Guide;
using enum MergeGuideType;
using Board = BattleBoardActivityBoard;
using GiftMenu = BattleBoardActivityPhaseGiftMenu;

// By the phase's number.
constexpr float SliderValues[] = {0, 0, 0.187f, 0.345f, 0.504f, 0.669f, 0.823f, 1, 1};
constexpr int ExplainedLevel = 4;

BattleBoardActivityManager& Battle() {
    return BattleBoardActivityManager::Instance();
}

// Each edition has tips in its own skin.
void TellInSkin(MergeGuide& guide, GuideTargets& targets) {
    targets.term = Battle().Themed(guide.GetRow()->tip.term);
}

GuideStep Told(MergeGuideType id, const char* term, float height, MergeGuideType next,
               Hole focus = {}) {
    return {.id = id,
            .onEnter = TellInSkin,
            .tip = TapToContinue(term, height),
            .focus = focus,
            .ends = Ends::OnTapAnywhere,
            .next = next};
}

// The farmer, whose honey is at stake, speaks in place of the usual guide.
GuideStep ByTheFarmer(GuideStep step) {
    // This replaces the onEnter that Told has set, so TellInSkin has to be called again here.
    step.onEnter = [](MergeGuide& guide, GuideTargets& targets) {
        TellInSkin(guide, targets);
        Skeleton& speaker = *guide.Layer().tipBox->guideCharacterSkeleton;
        // The usual skin is read while this is set up, before the farmer's is put on. The other
        // way round, the end of the step would bring back the farmer.
        guide.Step().AtEnd(
            On(speaker, [&speaker, usual = speaker.GetSkin()] { speaker.SetSkin(usual); }));
        speaker.SetSkin("farmer");
    };
    return step;
}

// `area` is the enemy; `at` the generator's button, and in the second group the prop.
const GuideStep Steps[] = {
    Told(BattleBoard_G1_S1, "UI.BB.Tutorial1", -150, BattleBoard_G1_S2),
    ByTheFarmer(Told(BattleBoard_G1_S2, "UI.BB.Tutorial2", -150, BattleBoard_G1_S3)),
    ByTheFarmer(Told(BattleBoard_G1_S3, "UI.BB.Tutorial3", -150, BattleBoard_G1_S4,
                     Around(Area, 300, 200).Radius(44))),
    {.id = BattleBoard_G1_S4,
     .needs = [](GuideTargets&) { return Battle().GetNewPropNum() > 0; },
     .onEnter = TellInSkin,
     .tip = {"UI.BB.Tutorial4", -360},
     .focus = Around(At, 100, 100).Radius(44),
     .input = Around(At, 100, 100),
     .finger = Finger::Tap,
     .ends = Ends::OnClick,
     .next = BattleBoard_G1_S5},
    ByTheFarmer(Told(BattleBoard_G1_S5, "UI.BB.Tutorial5", -360, None)),
    Told(BattleBoard_G2_S1, "UI.BB.Tutorial6", 380, BattleBoard_G2_S2, SquareFocus(At)),
    Told(BattleBoard_G2_S2, "UI.BB.Tutorial7", 380, None, SquareFocus(At).Plain())};
}  // namespace

void BattleBoardActivityWeakHintManager::CheckWeakHint() {
    // Hints wait for the first guide step only, not for the whole group.
    if (TutorialFront::Get().IsFinished(BattleBoard_G1_S1)) EditionWeakHintManager::CheckWeakHint();
}

ProductNameType BattleBoardActivityPackPopUp::GetPackAccordingToID(int value) {
    const BattleBoardScheduleInfo* edition = Event().RecentScheduleInfo();
    return edition ? static_cast<ProductNameType>(edition->PackOf(value)) : ProductNameType::None;
}

// ---- The unit in the order bar

void BattleBoardActivityMergeBarUnit::UpdateProgressSlider() {
    const auto& data = Event().Data();
    const auto [cost, level] = data.nextEnergyTotalAndAmount;
    // With a cost of 28 and 21 still to spend, the slider stands at 7/28 = 0.25. A cost of 0 would
    // divide by zero and shows as empty.
    progressSlider->SetValue(cost > 0 ? static_cast<float>(cost - data.restEnergyToGetANewProp) /
                                            static_cast<float>(cost)
                                      : 0);
    if (const int propID = PropOfLevel(level).itemID; propID > 0) nextRewardImage->Show(propID);
}

// The next prop grows in the middle of the screen, and jumps into the unit from there.
void BattleBoardActivityMergeBarUnit::ShowBasePropFlyIn(Vector2 from, int /*level*/) {
    // A copy flies below the top bar, and the unit's own root stays where it is as the pattern for
    // the next flight.
    SceneObject& flying = flyRewardRoot->Copy(&GetGameTopBar()->rewardFlyerRoot->GetObject());
    flying.SetActive(true);
    Transform& root = flying.GetTransform();
    PropIcon& image = *flying.FindBeneath<PropIcon>();
    Particles& effect = *flying.FindBeneath<Particles>();
    HideEffect(&effect);
    image.Show(nextRewardImage->GetPropId());
    root.SetPosition(flyRewardFrom->GetPosition());
    root.SetScale(0.5f);

    // Takes 1.6 seconds: 0.5 to grow and move, 0.3 for the punch, 0.3 of waiting and 0.5 for the
    // jump. The copy is destroyed in OnKilled rather than OnComplete, so it also goes when the
    // flight is broken off.
    Sequence way(root);
    way.Append(Motion::Scale(image, 2, 0.5f).Ease(Ease::InOutSine))
        .Join(Motion::Move(root, {}, 0.5f).Ease(Ease::InOutSine))
        .Call(On(effect, [&effect] { PlayEffect(&effect); }))
        .Append(Motion::PunchScale(image, {-0.4f, -0.4f}, 0.3f, 6).Ease(Ease::OutQuart))
        .Wait(0.3f)
        .Append(Motion::Scale(image, 0, 0.5f).Ease(Ease::InSine))
        .Join(
            Motion::Jump(root, GetTransform().GetPosition(), Chance::Range(-0.02f, 0.02f), 1, 0.5f)
                .Ease(Ease::InSine))
        .OnComplete(On(Spawned(), [this] { OnRefresh(); }))
        .OnKilled(On(flying, [&flying] { flying.Destroy(); }));
    UIExtension::ShowWeakHint("WeakHint.Plus1", from);
}

void BattleBoardActivityMergeBarUnit::OnCommonEvent(const CommonEventArgs& event) {
    EditionBarUnit::OnCommonEvent(event);
    if (event.Type == CommonEventType::BattleBoardActivityNewPropProgressChange) OnRefresh();
}

// ---- The phases

void BattleBoardActivityPhaseBarNode::Show(bool isReached, bool isFinished) {
    // ShowNodes never passes a finished phase as not reached, so exactly one of the three roots is
    // shown.
    notReachedRoot->SetActive(!isReached);
    recentRoot->SetActive(isReached && !isFinished);
    finishedRoot->SetActive(isFinished);
}

void BattleBoardActivityPhaseBar::Refresh(bool withAnim) {
    // The first call adds seven nodes; later ones find them and add none. The node of a phase is
    // at index phase - 1.
    for (int phase = static_cast<int>(progressNodes.size()) + 1; phase <= Battle().MAX_PHASE;
         ++phase) {
        SceneObject& node = nodeSample->GetObject().Copy(nodeSample->GetObject().GetParent());
        // The node stands at the same fraction to which the slider fills, so the fill ends right
        // at it.
        node.GetTransform().SetAnchors({SliderValues[phase], 0.5f});
        node.SetActive(true);
        progressNodes.push_back(node.Find<BattleBoardActivityPhaseBarNode>());
    }
    // After the end of an edition phaseID is 0 and shows as phase 1. A beaten enemy gives 8, for
    // which SliderValues has an entry of its own, equal to that of phase 7.
    const int phase = std::clamp(Battle().PhaseID(), 1, Battle().MAX_PHASE + 1);
    // A fill still running would go on writing to the slider, and at its end show the nodes of an
    // older phase.
    Motion::Kill(*this);
    // With animation the new phase's node stays unreached until the fill arrives, while those
    // before it show as finished at once.
    ShowNodes(phase, !withAnim);
    if (!withAnim) return progressSlider->SetValue(SliderValues[phase]);

    const auto fill = [this](float part) { progressSlider->SetValue(part); };
    Motion::Number(*this, progressSlider->GetValue(), SliderValues[phase], 1, On(this, fill))
        .OnComplete(On(this, [=, this] {
            ShowNodes(phase, true);
            // Phase 8 has no node, so the effect has no place to play.
            if (phase > std::ssize(progressNodes)) return;
            reachEffect->GetTransform().SetPosition(
                progressNodes[phase - 1]->GetTransform().GetPosition());
            PlayEffect(reachEffect.Get());
        }));
}

void BattleBoardActivityPhaseBar::ShowNodes(int phaseID, bool hasArrived) {
    for (int phase = 1; const auto& node : progressNodes) {
        // For phaseID 3, nodes 1 and 2 are finished, 3 is reached only on arrival, and 4 to 7 are
        // not reached.
        node->Show(phase < phaseID || (phase == phaseID && hasArrived), phase < phaseID);
        ++phase;
    }
}

// ---- The gift

void GiftMenu::OnOpen(const Value&) {
    // 0 stands for no gift. Until StartAnim sets one, a tap just closes the menu.
    rewardCache = 0;
    rewardRoot->GetObject().SetActive(false);
    Bind(fullScreenButton, &GiftMenu::OnCloseClicked);
    OfferTap(true);
}

void GiftMenu::OfferTap(bool isOffered) {
    tapToContinueGO->SetActive(isOffered);
    fullScreenButton->GetObject().SetActive(isOffered);
}

void GiftMenu::StartAnim(int propID, Vector2 worldPosition) {
    rewardCache = propID;
    // No tap counts while the gift grows for a second; the end of the sequence offers it again.
    OfferTap(false);
    rewardImage->Show(propID);
    rewardBackParticle->SetActive(true);
    rewardRoot->GetObject().SetActive(true);
    rewardRoot->SetPosition(worldPosition);
    rewardRoot->SetScale(0.7f);
    SoundExtension::PlayAudio("SFX_magic_pop_open_02");
    Showing().Own(Sequence(*this)
                      .Append(Motion::Scale(*rewardRoot, 1.5f, 1))
                      .Join(Motion::MoveLocal(*rewardRoot, {}, 1))
                      .OnComplete(On(this, [this] { OfferTap(true); })));
}

void GiftMenu::OnCloseClicked() {
    // The text also serves as the mark that closing is allowed, so a call during either animation
    // does nothing.
    if (!tapToContinueGO->IsActiveSelf()) return;
    const auto* board = GameManager::UI->GetUIForm<Board>();
    // Without a live board the gift is not lost: TryEnterNextPhase has put it into the queue, and
    // it stays there.
    if (rewardCache < 1 || !board || !board->IsLive()) return HideThisForm();
    OfferTap(false);
    rewardBackParticle->SetActive(false);

    // Without an empty square the gift flies to the generator instead and stays in the queue.
    const Ref<Square> square = GameManager::Merge->GetRandomEmptySquare();
    const Vector2 target =
        (square ? square->GetTransform() : board->newPropGenerator->GetTransform()).GetPosition();
    const auto land = [=, this] {
        // Half a second has passed since the square was picked: it may be gone or filled by now,
        // or another board may be the recent one.
        const bool hasRoom = square && !square->GetFilledProp() &&
                             GameManager::Merge->RecentType == Battle().Traits().board;
        // hasRoom is tested first, since TakeWaiting already removes the gift from the queue. The
        // prop is made only if that succeeds; otherwise the same gift could be on the board and in
        // the queue.
        if (hasRoom && Battle().TakeWaiting(rewardCache)) {
            const Ref<PropLogic> gift =
                GameManager::Merge->GenerateProp({.propId = rewardCache,
                                                  .square = square.Get(),
                                                  .position = target,
                                                  .onSpawnPropComplete = [](Prop& view) {
                                                      view.ShowPropGroundFromStorageEffect();
                                                  }});
            if (gift) gift->PrepareNotYetGetRewardListForBattleBoardRewardProp_121();
        }
        HideThisForm();
    };
    Showing().Own(Sequence(*this)
                      .Append(Motion::Scale(*rewardRoot, 0.5f, 0.5f))
                      .Join(Motion::Move(*rewardRoot, target, 0.5f))
                      .OnComplete(On(this, land)));
}

// ---- The board

void Board::AddGuideSteps() {
    // Two chains linked by `next`: five steps that StartGuide begins, and two that OnPropAppeared
    // begins.
    GuideSteps::Add(Steps);
}

void Board::StartGuide() {
    TutorialFront::Get().CheckAndShow(BattleBoard_G1_S1,
                                      {.at = &newPropGenerator->bubbleButton->GetTransform(),
                                       .area = &enemy->GetTransform(),
                                       .owner = &Showing()});
}

void Board::OnPropAppeared(int propID) {
    const BattleBoardScheduleInfo* edition = Event().RecentScheduleInfo();
    // Relies on consecutive ids within the series: with a first id of 301001, level 4 would be
    // 301004.
    if (!edition || propID != edition->MainPropFirstID() + ExplainedLevel - 1) return;
    // The prop is looked up when the delayed call runs, not when it is reported.
    After(0, On(this, [=, this] {
              TutorialFront::Get().CheckAndShow(
                  BattleBoard_G2_S1, {.prop = LiveBoard::FindFree(propID), .owner = &Showing()});
          }));
}

void Board::OnBoardOpened() {
    EditionBoardScreen::OnBoardOpened();
    // Either part may be missing. The timer starts ahead of the return below, so it also runs on a
    // board without the entrance.
    if (packCountDownTimer) packCountDownTimer->StartCountdown(Event().EndTime());
    if (!packEntrance) return;
    packEntrance->GetObject().SetActive(Event().ShowPackEntrance());
    packEntrance->OnInit(
        [] { GameManager::UI->ShowUIFormWithGlobalMask<BattleBoardActivityPackPopUp>(); });
}

void Board::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    EditionBoardScreen::OnUpdate(elapseSeconds, realElapseSeconds);
    if (packCountDownTimer && IsLive())
        packCountDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void Board::OnShowInit() {
    EditionBoardScreen::OnShowInit();
    if (!IsLive()) return;
    enemy->OnInit(*this);
    newPropGenerator->Refresh();
    // Opening the board is no phase change, so the bar goes to its place without the fill.
    phaseBar->Refresh(false);
    UpdateDisplayInfo();
}

void Board::UpdateDisplayInfo() {
    normalInfo->SetActive(!Event().IsBeaten());
    defeatInfo->SetActive(Event().IsBeaten());
}

void Board::OnCommonEvent(const CommonEventArgs& event) {
    EditionBoardScreen::OnCommonEvent(event);
    if (event.Type != CommonEventType::BattleBoardActivityPhaseChange) return;
    phaseBar->Refresh(true);
    UpdateDisplayInfo();
}

void Board::OnBoardClosing() {
    // The event's own parts are released before the base closes the screen, the reverse of
    // OnBoardOpened, where the base goes first.
    enemy->OnRelease();
    if (packEntrance) packEntrance->OnReset();
    if (packCountDownTimer) packCountDownTimer->OnReset();
    EditionBoardScreen::OnBoardClosing();
}
