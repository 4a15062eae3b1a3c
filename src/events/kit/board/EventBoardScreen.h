// The screen of an event's merge board. It opens over the map or over the main board, makes its own
// board the live one, and gives the main board back however it is closed. While a popup, a reward
// panel, a story or the rules page covers it, its squares take no touches, so panels need not
// switch colliders.
//
// The layout has a PropsManager, and a MergeChessBoard with a ChestBoardGenerator that gives the
// size of the grid; with reverseY row 0 is the lowest one (style "event-board" shows the nodes).
// Whatever an event begins for Showing() ends when the board closes.
#pragma once

#include <cstdint>
#include <string>

#include "engine/assets/Assets.h"
#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "ui/GlobalMaskReason.h"
#include "ui/forms/UIForm.h"
#include "ui/forms/UIFormType.h"

class CountdownTimer;
class DelayButton;
class EventTutorial;
class MergeChessBoard;
class MergeMainBoardMaskRoot;
class PropsManager;
class UIGroup;
class Value;

class EventBoardScreen : public UIForm, public ICustomOnEscapeBtnClicked {
public:
    static constexpr float SquareSize = 144;

    Ref<MergeChessBoard> mergeChessBoard;
    Ref<PropsManager> propsManager;
    // Each may be missing from the layout.
    Ref<MergeMainBoardMaskRoot> maskRoot;
    Ref<DelayButton> closeButton, questionMarkButton;
    Ref<CountdownTimer> countDownTimer;
    int storyID = 0;  // welcomes the player at the first opening; 0 for none
    HAS_FIELDS

    EventBoardScreen() { UIType = UIFormType::CenterAboveUI; }

    // Its board is loaded and is the live one.
    bool IsLive() const;
    bool IsCovered() const;
    bool TutorialIsOn() const;
    bool IsStoryFinished() const;
    // It was not told yet. Once the event's days are over, there is nobody to welcome.
    bool IsStoryDue() const;

    // Both wait for the props to come to rest, for 1.8 s at most.
    void OnCloseBtnClicked();
    void OnGotoMainBoardButtonClicked();
    void OnQuestionMarkButtonClicked();
    // Runs after so many seconds, unless the board is closed by then.
    void After(float seconds, Action<> action);
    // Blocks touches for so many seconds, then runs the action.
    void AfterMasked(float seconds, GlobalMaskReason reason, Action<> action);

    void WhenCreated() override;
    void EachFrame() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) final;
    bool CheckInitComplete() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() final;
    void OnEscapeBtnClicked() override;

protected:
    // Starts the run if need be. False drops the show before any board is touched.
    virtual bool CanOpen() = 0;
    virtual std::int64_t EndTime() const = 0;
    // The asset behind the question mark; its root is an EventTutorial.
    virtual std::string TutorialName() const = 0;
    // The board is live and loaded: set up what stands around it.
    virtual void OnBoardOpened() = 0;
    // Just before the board is saved and released; only after OnBoardOpened.
    virtual void OnBoardClosing() {}
    // False ignores the close button and the back key.
    virtual bool CanLeave() const { return true; }
    // Asked when the player leaves: shows what they would miss, and returns true to stay for it.
    virtual bool StaysToPresent() { return false; }
    // Also when the page could not be loaded.
    virtual void OnTutorialClosed() {}
    // The countdown has reached zero and reads "Finished".
    virtual void OnTimeOver() {}

    // Shows the story `storyID` and marks it as finished when it was told; then, also when it could
    // not be shown, runs `told`.
    void TellStory(Action<> told);
    // For a board whose grid changes: the squares that the layout's generator asks for, and then the
    // model's props on them.
    void BuildSquares();
    void MakeBoardLive();

private:
    void SuspendMainBoard();
    void ResumeMainBoard();
    void StartCountdown();
    void Leave(bool toMainBoard);
    void TakeTutorial(const AssetRequest& answer);

    int rows = 0, columns = 0;
    Ref<EventTutorial> tutorial;
    bool isLoaded = false;
    bool isTutorialLoading = false;
    bool isStoryPending = false;
    bool wasCovered = false;
};
