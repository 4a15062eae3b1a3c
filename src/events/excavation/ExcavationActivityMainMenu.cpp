/*
 * Runs the excavation's board screen and decides what happens next on it. GoOn is the hub: it
 * starts the first thing that is due, in the order stage reward, sinking, congratulation at the
 * bottom, tutorial, offer. Sinking and claims call it again when they end, so what is left follows
 * one by one. `claim` and the animation helper keep these from overlapping. The widgets are set up
 * when the board opens and released when it closes.
 */
#include "events/excavation/ExcavationActivityMainMenu.h"

#include <algorithm>

#include "engine/base/Lists.h"
#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/excavation/ExcavationActivityDigEffect.h"
#include "events/excavation/ExcavationActivityModel.h"
#include "events/excavation/ExcavationAnimHelper.h"
#include "events/excavation/ExcavationCollectionScreens.h"
#include "events/excavation/ExcavationScreens.h"
#include "events/excavation/ExcavationWidgets.h"
#include "events/kit/board/BoardReport.h"
#include "events/kit/board/CopyFlight.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "merge/board/ChessBoard.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/marks/MineralPropProgressBar.h"
#include "merge/props/views/special/RewardHolderProps.h"
#include "player/RewardPanelType.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"

FIELDS_OF_AFTER(ExcavationActivityMainMenu, EventBoardScreen, newPropGenerator,
                excavationActivityPickaxeDisplayer, collection, collectionReceiver,
                excavationAnimHelper, excavationMainPanelProgressBar, digEffect,
                excavationActivityRewardPreviewer, smallBoardActivityExtraEntranceHolder,
                gotoBoardButton)

namespace {
using enum MergeGuideType;
using Board = ExcavationActivityMainMenu;

constexpr int Rows = ExcavationActivityModel::Rows;
constexpr int BOX_ATTACHMENT_ID_MAX = 2000;
constexpr std::int64_t SecondsBetweenPacks = 3600;
constexpr float LongestScoreFlight = 2;
constexpr const char* BeachSkin = "_Beach";
constexpr int BeachStory = 105001;

ExcavationActivityModel& Model() {
    return ExcavationActivityModel::Instance();
}

// A square is blocked by a mineral or by an attachment from 1 to 1999; an attachment of 2000 or
// more does not hold the board up.
bool Blocks(const PropLogic& prop) {
    return (prop.propData && prop.propData->propType == PropType::Mineral_27) ||
           (prop.attachmentId > 0 && prop.attachmentId < BOX_ATTACHMENT_ID_MAX);
}

// Counted from the top.
int ClearRows() {
    // Stops at the first blocking prop, which is the topmost one only as long as Props() lists the
    // board from the top row down. With nothing in the way all rows count as clear.
    for (const PropLogic* prop : LiveBoard::Props())
        if (Blocks(*prop)) return prop->GetSquare()->row;
    return Rows;
}

void PointOutLockedChests() {
    for (const PropLogic* prop : LiveBoard::Props())
        if (auto* chest = dynamic_cast<LockedChestProp*>(prop->GetProp())) chest->ShowBubble();
}
}  // namespace

// ---- Opening and closing

bool Board::CanOpen() {
    // Comes first because the two checks below read the state of the run that it may start.
    Model().StartActivity();
    return !Model().Ended() && Model().Schedule();
}

std::int64_t Board::EndTime() const {
    return Model().EndTime();
}

std::string Board::TutorialName() const {
    return "ExcavationActivityTutorial" + Model().CurrentSuffix();
}

void Board::OnBoardOpened() {
    claim = Claim::None;
    isScoreFlying = guideDelayed = isPackDue = canPopupCongratulationPanel = alreadyHitEnd = false;
    // A time below 1 means that no offer was ever recorded. This opening then stays free of
    // offers, and the stored 1 marks it as past: at the next opening the time since then is far
    // beyond the hour required.
    ignoreEndlessTreasurePopup = Model().Data.lastPackPopupTime < 1;
    if (ignoreEndlessTreasurePopup) Model().SetLastPackPopupTime(1);
    // The beach has a story of its own, and keeps the offer's usual button.
    if (Model().CurrentSuffix() == BeachSkin) {
        storyID = BeachStory;
    } else {
        smallBoardActivityExtraEntranceHolder->overridePackEntranceName =
            "EXCVBEndlessTreasurePackEntrance" + Model().CurrentSuffix();
    }

    gotoBoardButton->OnInit(On(Showing(), [this] { OnGotoMainBoardButtonClicked(); }));
    gotoBoardButton->GetObject().SetActive(true);
    excavationActivityPickaxeDisplayer->Init();
    newPropGenerator->OnInit(On(Showing(), [this] { GoOn(); }));
    excavationAnimHelper->OnInit(*this);
    excavationMainPanelProgressBar->OnInit();
    collection->OnInit();
    excavationActivityRewardPreviewer->OnInit();
    RefreshRewardPreviewer();
    digEffect->OnInit();

    EventComponent& events = *GameManager::Event;
    events.Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    events.Subscribe<ExcavationNewCollectionEventArgs>(On(
        Showing(),
        [this](const ExcavationNewCollectionEventArgs& event) { OnNewCollection(event.PropID); }));
    events.Subscribe<MineralPropBreakEventArgs>(On(
        Showing(), [this](const MineralPropBreakEventArgs& event) { OnBreakMineralProp(event); }));
}

void Board::OnShowInit() {
    EventBoardScreen::OnShowInit();
    if (!IsLive()) return;
    // A story that is due goes first, half a second later and under a mask, and Greet follows when
    // it is over.
    if (!IsStoryDue()) return Greet();
    AfterMasked(0.5f, GlobalMaskReason::ExcavationBoardMoveAnim,
                On(this, [this] { TellStory(On(this, &Board::Greet)); }));
}

void Board::Greet() {
    // When GoOn has started something, the tutorial's first step and the pass popup are left out
    // for this opening.
    if (GoOn()) return;
    const GuideTargets targets{.area = &mergeChessBoard->GetTransform(),
                               .owner = &Showing(),
                               .onFinished = On(Showing(), [this] { SmallBoardPassPopup(); })};
    // The popup comes either after the tutorial, through `onFinished`, or at once when the
    // tutorial has nothing to show.
    if (!TutorialFront::Get().CheckAndShow(ExcavationActivity_A1_G1_S1, targets))
        SmallBoardPassPopup();
}

void Board::SmallBoardPassPopup() {
    AfterMasked(0.4f, GlobalMaskReason::DelayOpenUIForm, On(this, [this] {
                    // Asked after the delay and not before, since another form may have covered
                    // the board in those 0.4 seconds.
                    if (!IsCovered()) SmallBoardPassBehaviours::TryPopupOverBoard();
                }));
}

// What lies on the board of a run that was settled has been paid already.
void Board::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    EventBoardScreen::OnUpdate(elapseSeconds, realElapseSeconds);
    // The end of the run is checked on every update, so the screen also closes when it comes while
    // the board is open.
    if (IsLive() && Model().Ended()) GameManager::UI->HideUIForm(this);
}

void Board::OnBoardClosing() {
    gotoBoardButton->OnReset();
    excavationActivityPickaxeDisplayer->Release();
    newPropGenerator->OnRelease();
    excavationAnimHelper->OnRelease();
    excavationMainPanelProgressBar->OnRelease();
    collection->OnRelease();
    excavationActivityRewardPreviewer->OnRelease();
}

// The main board brings no more pickaxes.
void Board::OnTimeOver() {
    gotoBoardButton->GetObject().SetActive(false);
}

void Board::OnCommonEvent(const CommonEventArgs& event) {
    switch (event.Type) {
        case CommonEventType::ExcavationActivityPickaxeNumChange:
            return excavationActivityPickaxeDisplayer->Refresh();
        case CommonEventType::ExcavationBoardTryMoveDownGenerate:
            // Opening the board clears this flag, so a board that already lies at the bottom does
            // not congratulate again until this event arrives.
            canPopupCongratulationPanel = true;
            GoOn();
            return;
        case CommonEventType::ExcavationActivityScoreChange:
            // While a score is in flight the bar waits for OnScoreFlyObjHit. During a claim
            // FinishClaim refreshes it, so a refresh here would disturb the filling.
            // CheckStageReward also starts the claim when one is due.
            if (!IsBusy() && !CheckStageReward() && !isScoreFlying)
                excavationMainPanelProgressBar->Refresh();
            return;
        case CommonEventType::ExcavationActivityScoreFlyObjHit:
            return OnScoreFlyObjHit();
        case CommonEventType::ExcavationBoardGuide2Check:
            TutorialFront::Get().Finish(ExcavationActivity_A1_G2_S1);
            // Makes GoOn try the second tip in place of the first. If GoOn is busy now, the flag
            // stays set for its next run.
            guideDelayed = true;
            GoOn();
            return;
        case CommonEventType::ExcavationActivityKeyFound:
            return PointOutLockedChests();
        default:
            return;
    }
}

// ---- Going down

bool Board::IsBusy() const {
    return claim != Claim::None || excavationAnimHelper->IsPlaying();
}

bool Board::GoOn() {
    // True means that something is under way or the board is not live, so a caller should put
    // nothing more on the screen. CheckStageReward is no mere question: it claims the reward.
    if (!IsLive() || IsBusy() || CheckStageReward()) return true;
    if (const int rows = RowsToSink(); rows > 0) {
        // Rows that come up may be clear too, so GoOn runs again after the move and sinks further
        // if it can.
        excavationAnimHelper->PlayMoveAnim(rows, On(Showing(), [this] { GoOn(); }));
        return true;
    }
    // The bottom is reached when nothing blocks any row and the shaft's target is the row the
    // board already stands at.
    alreadyHitEnd = ClearRows() == Rows && TargetRow() == Model().Data.currentBottomRow;
    // The order matters: the flag is used up only at the bottom, so it survives the passes made
    // before that.
    if (alreadyHitEnd && std::exchange(canPopupCongratulationPanel, false)) {
        BoardReport::Send("Excavation_Clear");
        Congratulate(ExcavationActivityCongratulatePanel::BottomReached, {});
        return true;
    }
    const MergeGuideType step = std::exchange(guideDelayed, false) ? ExcavationActivity_A1_G2_S2
                                                                   : ExcavationActivity_A1_G2_S1;
    if (TutorialFront::Get().CheckAndShow(step, {.owner = &Showing()})) return true;
    // Reached only when nothing else is due, so an offer never covers a reward, a move or a tip.
    OfferPackIfDue();
    return false;
}

int Board::TargetRow() const {
    // Searches upward from the lowest clear row, so the deepest clear row with a target decides.
    // Without one the 0 makes RowsToSink answer 0.
    for (int row = ClearRows() - 1; row >= 0; --row)
        if (const auto* shaft = Model().ShaftRowAt(row); shaft && shaft->targetRow > 0)
            return shaft->targetRow;
    return 0;
}

// Never beyond the rows that the shaft has, nor so far that a stone would leave the board.
int Board::RowsToSink() const {
    // With a target of 12, the bottom row at 8 and 3 clear rows, 3 are wanted; if the shaft has
    // only two more rows below the board, it sinks by 2. A negative difference gives 0.
    const int wanted = std::min(TargetRow() - Model().Data.currentBottomRow, ClearRows());
    int rows = 0;
    while (rows < wanted && Model().ShaftRowAt(Rows + rows)) ++rows;
    return rows;
}

void Board::Congratulate(int reason, Action<> closed) {
    FormChain::ShowThen("ExcavationActivityCongratulatePanel" + Model().CurrentSuffix(),
                        std::move(closed), reason);
}

// ---- Stages

bool Board::CheckStageReward() {
    if (!Model().TryClaimStageReward()) return false;
    // Makes IsBusy true, which keeps GoOn from starting anything else until FinishClaim.
    claim = Claim::WaitsForScore;
    // ShowStageChest takes this mask off again, so every way through the claim has to lead there.
    Showing().Mask(GlobalMaskReason::ExcavationBoardClaimReward);
    RefreshRewardPreviewer();
    // The claim waits for a flying score to land, but at most 2 seconds. Should both the landing
    // and this timer arrive, the second finds the claim already Shown and does nothing.
    After(isScoreFlying ? LongestScoreFlight : 0, On(this, &Board::OnScoreFlyObjHit));
    return true;
}

void Board::OnScoreFlyObjHit() {
    isScoreFlying = false;
    if (claim == Claim::None) excavationMainPanelProgressBar->Refresh();
    if (claim != Claim::WaitsForScore) return;
    claim = Claim::Shown;
    excavationMainPanelProgressBar->FillProgressBar(On(Showing(), [this] { ShowStageChest(); }));
}

void Board::ShowStageChest() {
    excavationMainPanelProgressBar->HideAllChest();
    Showing().Unmask(GlobalMaskReason::ExcavationBoardClaimReward);
    const Action<> finish = On(Showing(), [this] { FinishClaim(); });
    RewardManager::Instance().ShowNeedGetRewards(
        RewardPanelType::ExcavationActivityChestRewardPanel, false, On(Showing(), [=, this] {
            // No further stage means that the last one was just won. The congratulation then comes
            // first, and the claim ends when its panel closes.
            if (Model().GetCurrentRewardInfo()) return finish();
            Congratulate(ExcavationActivityCongratulatePanel::AllStagesWon, finish);
        }));
}

void Board::FinishClaim() {
    // Must be cleared before GoOn, which would otherwise return at once as busy. If the score is
    // enough for another stage too, GoOn claims that one next.
    claim = Claim::None;
    excavationMainPanelProgressBar->Refresh();
    GoOn();
}

void Board::RefreshRewardPreviewer() {
    const ExcavationRewardInfo* next = Model().GetCurrentRewardInfo();
    excavationActivityRewardPreviewer->GetObject().SetActive(next != nullptr);
    if (next) excavationActivityRewardPreviewer->SetRewards(next->Rewards());
}

// ---- Digging

void Board::OnNewCollection(int propID) {
    const PropLogic* find = LiveBoard::FindFree(propID);
    // Props outside the collection's book are of no concern here.
    if (!Contains(Model().Book().AllProps(), propID)) return;
    // With no free find on the board there is nowhere to fly from, so the collection is brought up
    // to date at once. Otherwise it changes when the copy lands.
    if (!find) return collection->Refresh();
    CopyFlight{}.Start(MergeItemData::FromSinglePropID(propID), LiveBoard::PositionOf(*find),
                       &collection->GetTransform(), On(Showing(), [this] {
                           collection->Refresh();
                           collectionReceiver->ExternalPlayPunchAnim();
                       }));
    GoOn();
}

void Board::OnBreakMineralProp(const MineralPropBreakEventArgs& event) {
    const auto& [square] = event;
    if (square) digEffect->PlayDigAnim(square->GetTransform().GetPosition());

    // The offer needs a pickaxe count of exactly 1 and more than an hour since the last one: 3600
    // seconds are not enough, 3601 are.
    if (ignoreEndlessTreasurePopup || Model().Data.pickaxeNum != 1 ||
        SecondsSince(Model().Data.lastPackPopupTime) <= SecondsBetweenPacks ||
        !smallBoardActivityExtraEntranceHolder->EndlessTreasurePackAvailable())
        return;
    AfterMasked(0.66f, GlobalMaskReason::ExcavationBoardEndlessTreasurePopup, On(this, [this] {
                    // The offer is only noted here and left to GoOn. If a claim or a move is under
                    // way, it waits for a later pass.
                    isPackDue = true;
                    GoOn();
                }));
}

void Board::OfferPackIfDue() {
    // The flag is cleared even at the bottom of the shaft, so an offer due there is dropped, not
    // put off.
    if (!std::exchange(isPackDue, false) || alreadyHitEnd) return;
    // The hour until the next offer counts from this moment, whatever the player does with the
    // popup.
    Model().SetLastPackPopupTime(TimeUtil::GetRecentTimeStampInSeconds());
    smallBoardActivityExtraEntranceHolder->TryPopupEndlessTreasure();
}
