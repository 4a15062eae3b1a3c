/*
 * Registers popup steps for the main board and for the time after an order, and keeps the entrance
 * unit in the bar up to date. All of it asks SevenDayChallengeManager for the state and holds none
 * itself, except for the pointer to the current unit behaviour. When a week ends, PayWhatIsLeft
 * pays and shows the unclaimed rewards, and hiding that panel leads to OpenNextWeek. The unit
 * redraws on the change events of the week and on the end of its countdown.
 */
#include "events/sevenday/SevenDayChallengeBehaviours.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/sevenday/DTSevenDayChallenge.h"
#include "events/sevenday/SevenDayChallengeManager.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/ProcessType.h"
#include "framework/steps/StepLease.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/PopupStep.h"
#include "rewards/popups/UnclaimedRewardPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIForm.h"

FIELDS_OF_AFTER(SevenDayChallengeEntranceUnit, ProgressBarUnit, redPointNumText)

namespace {
using SevenDayChallengeBehaviours::RefreshMergeBarEntranceIfOnMergeBoard;
using SevenDayChallengeBehaviours::ResolvePopUpAssetName;

constexpr int DedicatedSkin = 5;
constexpr const char* PopUpName = "SevenDayChallengePopUp";

SevenDayChallengeManager& Manager() {
    return SevenDayChallengeManager::Instance();
}

// The manager goes first, because the unit's filter asks it whether there is an entrance to show.
void OpenNextWeek() {
    Manager().TryCheckActivityOpenAfterScheduleEnd();
    RefreshMergeBarEntranceIfOnMergeBoard();
}

// Used for both the board and the after-order popup. TodayHasPopUp is asked by both, so a popup
// already noted for today holds back either one.
PopupRow DailyRow(ProcessType type, int priority) {
    return {.type = type,
            .priority = priority,
            .panelName = PopUpName,
            .remote = true,
            .filters = {[] { return Manager().ShowEntrance() && !Manager().TodayHasPopUp(); }},
            .assetNameModifiers = {ResolvePopUpAssetName}};
}

// The panel only shows what is paid here, so that nothing is lost with it.
void PayWhatIsLeft(ProcessType type) {
    StepLease step = PopupStep::Begin(type);
    // On this return the step goes out of scope; otherwise it is moved on into Show.
    if (!Manager().TryHandleActivityEndForProcess()) return;
    // Paying happens when the panel is filled, and the next week is opened only once the panel is
    // hidden. The cast throws if the form is not an UnclaimedRewardPanel.
    const auto shown = [](UIForm& form) {
        dynamic_cast<UnclaimedRewardPanel&>(form).SetUnclaimedRewards(
            Manager().PayUnclaimedRewards(), "");
        form.onHideCompleteAction.Append(Always(OpenNextWeek));
    };
    PopupStep::Show(std::move(step), "UnclaimedRewardPanel", Always(shown), {},
                    /*only shows*/ true);
}

class EndAtTheBoard : public GeneralMainBoardPopupBehaviour {
public:
    EndAtTheBoard()
        : GeneralMainBoardPopupBehaviour(
              {.type = ProcessType::MainBoard_SevenDayChallengeEndCheck, .priority = 20}) {}
    // PayWhatIsLeft makes the same call again, so it must still return true the second time, or
    // nothing would be paid or shown.
    bool Active() const override { return Manager().TryHandleActivityEndForProcess(); }
    void MainBoardPopup() override { PayWhatIsLeft(Type()); }
};

class SevenDayChallengeAfterTaskEndUnclaimPopup : public AfterTaskFinishPopupBehaviour {
public:
    SevenDayChallengeAfterTaskEndUnclaimPopup()
        : AfterTaskFinishPopupBehaviour(
              {.type = ProcessType::AfterTask_SevenDayChallengeEndCheck, .priority = 93}) {}
    // With no Active() of its own, this relies on the check inside PayWhatIsLeft.
    void AfterTaskFinishPopup() override { PayWhatIsLeft(Type()); }
};

class OpenAfterAnOrder : public AfterTaskFinishPopupBehaviour {
public:
    OpenAfterAnOrder()
        : AfterTaskFinishPopupBehaviour(
              {.type = ProcessType::AfterTask_SevenDayChallengeOpenCheck, .priority = 92}) {}
    void AfterTaskFinishPopup() override {
        // Held until the end of the scope, so that the step spans the opening of the week.
        const StepLease step = PopupStep::Begin(Type());
        OpenNextWeek();
    }
};

class SevenDayChallengeEntranceUnitBehaviour : public TokenBarUnitBehaviour {
public:
    static inline Ref<SevenDayChallengeEntranceUnitBehaviour> current;

    SevenDayChallengeEntranceUnitBehaviour()
        : TokenBarUnitBehaviour({.assetName = "SevenDayChallengeEntranceUnit",
                                 .remote = false,
                                 .filters = {[] { return Manager().ShowEntrance(); }}}) {
        // Lets RefreshMergeBarEntranceIfOnMergeBoard reach this behaviour; a newer instance
        // replaces an older one.
        current = this;
        GameManager::Event->Subscribe<SevenDayChallengeInfoChangeEventArgs>(
            On(this, [this](const SevenDayChallengeInfoChangeEventArgs& event) {
                // A week may start while the bar is already there, and then the unit has to be
                // added. Other changes are left to the unit itself.
                if (event.Type == SevenDayChallengeInfoEventType::ActivityStart) EnsureUnit();
            }));
    }
};
}  // namespace

void SevenDayChallengeBehaviours::GetCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    // Priorities tie these rows together: 20 for the end check and 19 for the daily popup on the
    // board, then 93, 92 and 91 for end, opening and daily popup after an order. A new row has to
    // fit into this sequence.
    content.Add<GeneralMainBoardPopupBehaviour>(
        DailyRow(ProcessType::MainBoard_SevenDayChallengeDailyPopUp, 19));
    content.Add<EndAtTheBoard>();
    content.Add<SevenDayChallengeAfterTaskEndUnclaimPopup>();
    content.Add<OpenAfterAnOrder>();
    content.Add<AfterTaskFinishPopupBehaviour>(
        DailyRow(ProcessType::AfterTask_SevenDayChallengeDailyPopUp, 91));
}

void SevenDayChallengeBehaviours::GetMergeBarUnitCustomContentBehaviour(
    CustomContentBehaviourCollection& content) {
    content.Add<SevenDayChallengeEntranceUnitBehaviour>();
}

std::string SevenDayChallengeBehaviours::ResolvePopUpAssetName(const std::string& baseName) {
    const SevenDayChallengeSchedule* week = Manager().ScheduleData();
    // Skin 5 gives "SevenDayChallengePopUp_5" whatever baseName is; any other skin, or no week,
    // leaves baseName as it is.
    return week && week->skinID == DedicatedSkin ? Format("{0}_{1}", PopUpName, DedicatedSkin)
                                                 : baseName;
}

std::string SevenDayChallengeBehaviours::SkinPicture(const char* name) {
    const SevenDayChallengeSchedule* week = Manager().ScheduleData();
    // The inner Format puts in the skin, the outer one the atlas: "SDC_EntranceIcon{0}" with skin
    // 2 becomes "SevenDayAtlas[SDC_EntranceIcon2]". Without a week skin 1 is used.
    return Format("SevenDayAtlas[{0}]", Format(name, week ? week->skinID : 1));
}

void SevenDayChallengeBehaviours::RefreshMergeBarEntranceIfOnMergeBoard() {
    // Does nothing as long as no unit behaviour exists.
    if (const auto unit = SevenDayChallengeEntranceUnitBehaviour::current) unit->EnsureUnit();
}

void SevenDayChallengeEntranceUnit::OnSpawn(const Value& unitData) {
    ProgressBarUnit::OnSpawn(unitData);
    // StatusEvent() is None for this unit, so it listens to the week's own event instead, whatever
    // its type.
    GameManager::Event->Subscribe<SevenDayChallengeInfoChangeEventArgs>(
        On(Spawned(), [this] { OnStatusChange(); }));
}

bool SevenDayChallengeEntranceUnit::IsRunning() const {
    return Manager().ShowEntrance();
}

std::optional<std::int64_t> SevenDayChallengeEntranceUnit::EndTime() const {
    const SevenDayChallengeSchedule* week = Manager().ScheduleData();
    // One second past the end moment, so that the week is already over when this time is reached.
    // Without a week there is no end time.
    return week ? std::optional(week->EndMomentTimeStamp() + 1) : std::nullopt;
}

// The parameter skipAnim is ignored, since the count is set without animation. At 0 the red point
// is hidden.
void SevenDayChallengeEntranceUnit::Refresh(bool) {
    const int count = Manager().GetAllDayCanClaimTaskNum();
    redPoint->SetActive(count > 0);
    redPointNumText->SetText(std::to_string(count));
}

std::string SevenDayChallengeEntranceUnit::TokenIcon() const {
    return SevenDayChallengeBehaviours::SkinPicture("SDC_EntranceIcon{0}");
}

void SevenDayChallengeEntranceUnit::OnButtonClick() {
    // The week may have ended while the button was still visible, so the state is asked again on
    // the click.
    if (IsRunning()) GameManager::UI->ShowUIFormWithGlobalMask(ResolvePopUpAssetName(panelName));
}

void SevenDayChallengeEntranceUnit::OnCountdownOver() {
    // The end is handled before the refresh, so that OnStatusChange sees the new state. The result
    // is not needed, as paying is left to the popup steps.
    Manager().TryHandleActivityEndForProcess();
    OnStatusChange();
}
