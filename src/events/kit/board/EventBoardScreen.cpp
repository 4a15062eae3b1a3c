/*
 * Runs an event's own merge board as a form above the main board. Both boards share one merge
 * component, whose RecentType tells which of them is live: OnInit suspends the main board and then
 * installs this one, and OnRelease undoes that in turn. While the form is shown, EachFrame blocks
 * the squares under popups, stories and the tutorial. Leaving waits until the board is at rest,
 * and derived screens add their part through hooks such as CanOpen, OnBoardOpened and
 * StaysToPresent.
 */
#include "events/kit/board/EventBoardScreen.h"

#include "engine/assets/AssetRequest.h"
#include "engine/base/Guard.h"
#include "engine/base/Value.h"
#include "engine/draw/Text.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/kit/board/EventCountdown.h"
#include "events/kit/board/EventTutorial.h"
#include "events/kit/board/LiveBoard.h"
#include "framework/core/GameManager.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapTopPanelManager.h"
#include "merge/board/ChessBoard.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/MergeComponentType.h"
#include "merge/board/MergeMainBoardMaskRoot.h"
#include "merge/board/Square.h"
#include "merge/board/WhenAtRest.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "player/PlayerDataComponent.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "story/MergeStoryPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/UIGroup.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF_AFTER(EventBoardScreen, UIForm, mergeChessBoard, propsManager, maskRoot | MayBeMissing,
                closeButton | MayBeMissing, questionMarkButton | MayBeMissing,
                countDownTimer | MayBeMissing, storyID)

namespace {
constexpr int CloseRetries = 8;

MergeMainBoard* ShownMainBoard() {
    return GameManager::UI->IsShown<MergeMainBoard>() ? GameManager::UI->GetUIForm<MergeMainBoard>()
                                                      : nullptr;
}

void OpenMainBoardFromMap() {
    // If the main board is still shown beneath this form, hiding the form is enough.
    if (!ShownMainBoard()) MapTopPanelManager::GoToBoard();
}
}  // namespace

// ---- Opening

void EventBoardScreen::WhenCreated() {
    UIForm::WhenCreated();
    BuildSquares();
}

void EventBoardScreen::BuildSquares() {
    auto* generator = mergeChessBoard->GetObject().Find<ChestBoardGenerator>();
    // Without a generator the board keeps the squares, rows and columns that it has.
    if (!generator) return;
    rows = generator->RowNum;
    columns = generator->columnNum;
    generator->chessBoard = mergeChessBoard;
    generator->Generate();

    // Centres the grid on the board's origin: with 7 columns the middle is 3, so column 0 lies 3
    // squares to the left and column 6 as far to the right.
    const Vector2 middle(static_cast<float>(columns - 1) / 2, static_cast<float>(rows - 1) / 2);
    // Row 0 is at the top, as y grows upward; reverseY puts it at the bottom.
    const Vector2 pitch(SquareSize, propsManager->reverseY ? SquareSize : -SquareSize);
    for (const Ref<Square>& square : mergeChessBoard->squares) {
        const Vector2 cell(static_cast<float>(square->col), static_cast<float>(square->row));
        square->GetTransform().SetLocalPosition((cell - middle) * pitch);
        square->TheBoxCollider2D();
        // The border gets the outer ring of squares; a corner meets two of the conditions but is
        // added once.
        const bool isAtEdge = square->row == 0 || square->row == rows - 1 || square->col == 0 ||
                              square->col == columns - 1;
        if (isAtEdge) mergeChessBoard->border->allBoarderSquares.push_back(square);
    }
}

void EventBoardScreen::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Comes before anything is changed, so a refused opening leaves the main board as it was.
    if (!CanOpen()) return GameManager::UI->HideUIForm(this);
    isTutorialLoading = isStoryPending = wasCovered = false;
    if (closeButton) closeButton->OnInit(On(this, &EventBoardScreen::OnCloseBtnClicked));
    if (questionMarkButton)
        questionMarkButton->OnInit(On(this, &EventBoardScreen::OnQuestionMarkButtonClicked));
    StartCountdown();
    // Must precede MakeBoardLive, which overwrites the RecentType that this step tests and
    // replaces the squares whose colliders it turns off.
    SuspendMainBoard();
    MakeBoardLive();
    OnBoardOpened();
    UIForm::OnInit(group, ready, userData);
}

void EventBoardScreen::StartCountdown() {
    if (!countDownTimer) return;
    EventCountdown::Start(*countDownTimer, EndTime());
    countDownTimer->CountdownOver.Add(On(Showing(), [this] { OnTimeOver(); }));
}

// The storage button goes too: it would take props that are dropped on its place.
void EventBoardScreen::SuspendMainBoard() {
    MergeMainBoard* main = ShownMainBoard();
    // Nothing to suspend when the player came from the map or another board is live.
    if (!main || GameManager::Merge->RecentType != MergeComponentType::MainBoard_1) return;
    main->propsManager->SetSelectedProp(nullptr);
    main->propsManager->HideSelectedBox();
    main->dropReceiver->GetObject().SetActive(false);
    GameManager::Merge->DisableSquareColliders();
}

void EventBoardScreen::MakeBoardLive() {
    for (const Ref<Square>& square : mergeChessBoard->squares) square->Initialize();
    propsManager->OnInit();
    MergeComponent& board = *GameManager::Merge;
    board.RecentType = propsManager->mergeType;
    board.SetSquares(SquareGrid(rows, columns, mergeChessBoard->squares));
    board.SetBoarderArea(mergeChessBoard->border);
    board.SetMaskRoot(maskRoot);
    board.EnableSquareColliders();
    // Set before loading, because IsLive depends on it and code that runs during the load may ask.
    isLoaded = true;
    LiveBoard::Load();
}

bool EventBoardScreen::CheckInitComplete() {
    // A board that is not live has no props to wait for, so it does not hold up the opening.
    return !IsLive() || GameManager::Merge->CheckAllPropLogicIsLoadedFinished();
}

// ---- While it is shown

bool EventBoardScreen::IsLive() const {
    // Loaded is not enough: another board may have taken the merge component over meanwhile.
    return isLoaded && GameManager::Merge->RecentType == propsManager->mergeType;
}

bool EventBoardScreen::IsCovered() const {
    return isStoryPending || TutorialIsOn() || UIGroup::TopForm(UIFormType::PopupUI) ||
           RewardManager::Instance().IsPanelShown();
}

bool EventBoardScreen::TutorialIsOn() const {
    return isTutorialLoading || (tutorial && tutorial->GetObject().IsActiveSelf());
}

void EventBoardScreen::EachFrame() {
    if (!IsLive()) return;
    const bool isCovered = IsCovered();
    // Turned off in each covered frame, since other code may turn the colliders on, but turned on
    // just once, in the first free frame, so as not to override others later.
    if (isCovered) {
        GameManager::Merge->DisableSquareColliders();
    } else if (wasCovered) {
        GameManager::Merge->EnableSquareColliders();
    }
    wasCovered = isCovered;
}

void EventBoardScreen::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    if (isLoaded && countDownTimer) countDownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void EventBoardScreen::After(float seconds, Action<> action) {
    // Bound to this showing: if the form is hidden before the time is up, the action does not run.
    GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), [action] { action(); }));
}

void EventBoardScreen::AfterMasked(float seconds, GlobalMaskReason reason, Action<> action) {
    Showing().Mask(reason);
    // The mask goes before the action runs, so that the action may set a mask of its own.
    After(seconds, On(this, [=, this] {
              Showing().Unmask(reason);
              action();
          }));
}

// ---- Story and rules page

bool EventBoardScreen::IsStoryFinished() const {
    // A storyID below 1 stands for no story, which counts as finished.
    return storyID < 1 || GameManager::PlayerData->GetTargetStoryIsFinished(storyID);
}

bool EventBoardScreen::IsStoryDue() const {
    // Once the event has ended, an untold story is no longer due.
    return !IsStoryFinished() && TimeUtil::GetRecentTimeStampInSeconds() < EndTime();
}

void EventBoardScreen::TellStory(Action<> told) {
    isStoryPending = true;
    // Clears the flag before `told` runs, or the board would still count as covered in it.
    const Action<> over = On(Showing(), [this, told] {
        isStoryPending = false;
        told();
    });
    const auto shown = [id = storyID, over](UIForm& story) {
        // Appended before `over`, so that `told` already finds the story finished. It is not bound
        // to this form: a story that was seen counts even if the form has gone.
        story.onHideCompleteAction.Append(
            Always([id] { GameManager::PlayerData->SetTargetStoryIDFinished(id); }));
        story.onHideCompleteAction.Append(over);
    };
    // Here `over` serves a story that fails to show. It goes on without marking the story
    // finished, so that it can be told another time.
    GameManager::UI->ShowUIFormWithGlobalMask<MergeStoryPanel>(Always(shown), over, storyID);
}

void EventBoardScreen::OnQuestionMarkButtonClicked() {
    if (!IsLive() || isStoryPending || TutorialIsOn()) return;
    Dusk::Hold(0.5f);
    // The page is loaded at the first tap and kept for the later ones.
    if (tutorial) return tutorial->Show();
    // Makes TutorialIsOn true during the load, which blocks a second tap and covers the board.
    isTutorialLoading = true;
    Showing().Own(Assets::Instantiate(
        TutorialName(), &GetObject(),
        On(Showing(), [this](const AssetRequest& answer) { TakeTutorial(answer); })));
}

void EventBoardScreen::TakeTutorial(const AssetRequest& answer) {
    isTutorialLoading = false;
    tutorial = answer.Succeeded() ? answer.GetObject()->Find<EventTutorial>() : nullptr;
    if (!tutorial) {
        Log::Error("{0} load failed: {1}", TutorialName(), answer.GetError());
        // A failed load ends like a closed page, so that whatever waits for the closing goes on.
        return OnTutorialClosed();
    }
    tutorial->closed = On(Showing(), [this] { OnTutorialClosed(); });
    tutorial->Show();
}

// ---- Leaving

void EventBoardScreen::OnEscapeBtnClicked() {
    // A story or a page still loading swallows the key; an open page is closed before the form
    // itself.
    if (isStoryPending || isTutorialLoading) return;
    if (TutorialIsOn()) {
        tutorial->Close();
    } else {
        OnCloseBtnClicked();
    }
}

void EventBoardScreen::OnCloseBtnClicked() {
    Leave(false);
}

void EventBoardScreen::OnGotoMainBoardButtonClicked() {
    // After the event's end the form still closes, but the main board is not opened.
    if (!Pointer::IsTappingOn()) Leave(TimeUtil::GetRecentTimeStampInSeconds() <= EndTime());
}

// CanLeave is asked at the tap, StaysToPresent after the wait, as what happened on the board until
// it came to rest may give the form something to show first. The main board opens from the hide's
// callback, when this form is out of the way.
void EventBoardScreen::Leave(bool toMainBoard) {
    if (!CanLeave()) return;
    WhenAtRest(CloseRetries, On(Showing(), [=, this] {
                   if (StaysToPresent()) return;
                   GameManager::UI->HideUIForm(
                       this, toMainBoard ? Action<>([] { OpenMainBoardFromMap(); }) : nullptr);
               }));
}

void EventBoardScreen::OnRelease() {
    // A form that was refused in OnInit has no board to take down and goes straight to its
    // buttons.
    if (isLoaded) {
        // Runs while the board is still whole, and guarded, so that a failing hook does not stop
        // the main board from being given back.
        Safely("closing an event's board", [this] { OnBoardClosing(); });
        // Read before isLoaded is cleared, since IsLive would be false from then on.
        const bool wasLive = IsLive();
        // The props' places are saved before OnReset and the release take the props away.
        if (wasLive) GameManager::Merge->SavePropDistributedMap(true);
        isLoaded = false;
        propsManager->OnReset();
        GameManager::Merge->ReleaseActivityBoard(propsManager->mergeType);
        // Left alone if another board is live by now, which would otherwise lose its claim.
        if (wasLive) GameManager::Merge->RecentType = MergeComponentType::None;
        ResumeMainBoard();
    }
    if (tutorial) tutorial->OnRelease();
    if (countDownTimer) countDownTimer->OnReset();
    for (const auto& button : {closeButton, questionMarkButton})
        if (button) button->OnReset();
    UIForm::OnRelease();
}

void EventBoardScreen::ResumeMainBoard() {
    auto* main = GameManager::UI->GetUIForm<MergeMainBoard>();
    // The storage button returns even on a main board that is hidden now, or it would be missing
    // when that board is shown again.
    if (main) main->dropReceiver->GetObject().SetActive(true);
    if (ShownMainBoard()) main->OnActivityBoardHide();
}
