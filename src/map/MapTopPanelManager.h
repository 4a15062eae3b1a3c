// The map's own screen: counters at the top, a column of entrances at each side, and at the foot the
// buttons for the board, the decoration and the story. Each time it has come in, it queues the
// popups that may greet the player (top/EnterMapSteps.h).
//
// Sources by chapter: MapTopPanelManager.cpp (its life, the queue, flying rewards),
// MapTopPanelManagerButtons.cpp (buttons and entrances).
#pragma once

#include <optional>

#include "engine/base/DateTime.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "map/top/MapTopResourceLayoutController.h"
#include "plugins/IMapTopPanel.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/forms/CenterForm.h"

class CountdownTimer;
class DelayButton;
class EntranceColumn;
class MapTopEntranceBehaviour;
class MapTopPopupBannerManager;
class MergeDecorationNextStepBubble;
class Particles;
class PlayerLevelBarManager;
struct CommonEventArgs;
struct EdgeGroups;

class MapTopPanelManager : public CenterForm,
                           public ICustomOnEscapeBtnClicked,
                           public IMapTopPanel,
                           public IItemFlyReceiver {
public:
    // Popups with a limit come up only while fewer than so many were shown in this visit.
    static constexpr int DEFAULT_POP_UP_TIMES_THRESHOLD = 2;
    static constexpr int DEFAULT_POP_PACK_TIMES_THRESHOLD = 2;
    static constexpr const char* SignInMenu = "DailySignInMenu";
    static constexpr const char* WelcomePackMenu = "WelcomePackPopupMenu";
    static constexpr const char* SecondWelcomePackMenu = "WelcomePackPart2PopupMenu";
    // Seconds until the next offer may take the place of one whose countdown is over: by its rules an
    // offer still stands in its last second.
    static constexpr float OfferGap = 1;

    Ref<Transform> TopTrans, LeftTrans, RightTrans, BottomTrans;
    // Counters
    Ref<Transform> topResourceScaleRoot, levelBarLayout, energyBarLayout, coinBarLayout,
        diamondBarLayout, shopBarLayout;
    Ref<PlayerLevelBarManager> playerLevelBarManager;
    // Entrances
    Ref<EntranceColumn> leftColumn, rightColumn;
    Ref<SceneObject> Left_Root, Right_Root, Bottom_Root;
    Ref<Transform> bottomRootAnchorWithoutRazizudi, bottomRootAnchorWithRazizudi;
    Ref<MapTopPopupBannerManager> banners;
    Ref<MergeDecorationNextStepBubble> nextStepBubble;
    // Buttons
    Ref<DelayButton> Merge_Btn;     // to the board
    Ref<DelayButton> Help_Btn;      // to the next decoration step
    Ref<DelayButton> NewStory_Btn;  // to the areas and their stories
    Ref<DelayButton> Setting_Btn, illustrationBtn, mailBoxBtn, signInBtn, ShopBtn, welcomePackBtn,
        welcomePackBtn_Part2, razizudiBtn;
    Ref<SceneObject> illustrationBtnRedPoint, mailBoxBtnRedPoint, ShopBtnRedPoint,
        SettingRedPoint_Obj, redPointOnHelpBtn, razizudiBtnNewLevelBubble;
    Ref<Transform> helpBtnAnimRoot, mergeBtnAnimRoot;
    Ref<Particles> HelpBtn_Effect, MergeBtn_Effect;
    Ref<CountdownTimer> welcomPackCountDownTimer, welcomPackCountDownTimer_Part2;
    Ref<SceneObject> normalMergeEntrance, specialMergeEntrance;
    HAS_FIELDS

    // Null before the map is there.
    static MapTopPanelManager* Find();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return loadingCount == 0; }
    void OnShowInit() override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnPause() override;
    void OnResume() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    // There is nothing behind the map: asks whether to quit.
    void OnEscapeBtnClicked() override;

    // Opens the board. While popups are queued it does not, and the third call clears the queue.
    void OnMergeBtnClicked(bool skipInEnterAnimCheck);
    // Leaves the map, if it is there, for the board; none of its popups comes in between.
    static void GoToBoard();
    bool IsEntering() const { return inEnteringAnim; }
    // The map is in front, and nothing is about to cover it: no popup, queued step, scene or lesson.
    static bool IsAtRest();

    // ---- The enter-map queue
    void RegisterEnterMapProcess();
    void RegisterProcess(ProcessType type, int priority, Action<> start);
    // The player is back from the board: a new visit begins.
    void ResetProcessPopTimes() override;
    // The map's next showing queues nothing: for those who only pass through to the board.
    void DisableProcess() { tmpBlockProcess = true; }
    void EnableProcess() { tmpBlockProcess = false; }
    // Once the map has come in, it offers the next decoration step in place of its popups.
    void ExternalClickHelpBtn() { simulateClickHelpBtnAfterEnteringAnim = true; }
    // The puzzle's tutorial comes before the queue.
    void TryStartInTutorialAfterEligibilityResolved();
    void TryRegisterDeferredEnterMapProcess();

    // ---- The tutorial
    void CheckAndShowGuide();
    void CheckGuideAfterChangeArea() override { ShowStoryReviewGuide(); }
    bool ShowStoryReviewGuide();
    // Keeps that step of the queue open while the tutorial goes on.
    void HoldGuideStep(StepLease step) { guideStep = std::move(step); }

    // ---- Buttons and entrances
    // Brings all buttons up to date, and lets each entrance look whether it should be there.
    void UpdateButtonState();
    void UpdateWelcomPackBtnVisibility();
    void UpdateRazizudiBtnVisibility();
    void RefreshSignInButton();
    static bool IsSignInDue();
    void AddLoading() override { ++loadingCount; }
    void RemoveLoading() override;
    // Sorts and measures the columns in a moment, once for all changes until then.
    void DelayUpdateEntranceRoot();

    // ---- Flying rewards: stars land on the help button, all else on the merge button.
    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Common; }
    SceneObject& GetReceiverObject() override;
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;

private:
    EdgeGroups Groups() const;
    void Subscribe();
    void OnCommonEvent(const CommonEventArgs& event);
    void OnEntered();
    static bool IsInFront();
    void StartDueQueue(float seconds);
    void RefreshWhenBack();
    void GreetNewDay();
    void SetMenuButtonsInteractable(bool on);

    void BindButtons();
    void OpenBoard();
    void OpenBoardBehindCover();
    void OnHelpBtnClicked();
    void OnStoryBtnClicked();
    void OpenSettings();
    void OpenShop();
    void OpenSignIn();
    void OpenPuzzle();
    void RefreshRedPoints();
    void RefreshMergeEntrance();
    void StartWelcomeCountdown(CountdownTimer& timer, DelayButton& button, std::int64_t end);

    SceneObject& ResolveMapTopEntranceParent(const MapTopEntranceBehaviour& entrance) const;
    void UpdateEntranceRoot();

    std::optional<Merge::MapTopResourceLayoutController> topResourceLayout;
    StepLease guideStep;
    int loadingCount = 0;  // entrances on their way
    int mergeBtnClickTimesWhenProcessNotFinished = 0;
    bool inEnteringAnim = false;
    bool isQueueDue = false;     // as soon as the map is in front
    bool mayBeOutdated = false;  // the buttons, since something has covered them
    float secondsInFront = 0;
    DateTime greetedDay;         // its end; the next day is greeted as soon as the map is at rest
    bool readyToUpdate = false;  // the columns are about to be sorted
    bool tmpBlockProcess = false;
    bool deferEnterMapProcess = false;
    bool simulateClickHelpBtnAfterEnteringAnim = false;
};
