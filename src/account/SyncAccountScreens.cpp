/*
 * Lets the player compare two saves and take one after a second question. SetControlls stores the
 * caller's actions and fills both items; a press on either opens the confirm panel with the same
 * save, and its button leads back to Choose. The confirm panel covers that button until a short
 * countdown ends. When the choice panel has hidden, OnHidden drops the actions, runs the closing
 * one and ends the SyncData process.
 */
#include "account/SyncAccountScreens.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/ProcessComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/level/DTMergePlayerLevel.h"
#include "services/language/LocalizedText.h"
#include "services/language/NumberText.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(SyncAccountDataItem, placeText, timeText, playerLevelText, playerEXPFillImage,
          coinNumText, diaNumText, decorationAreaLocalize, decorationProgressText,
          useThisDataButton)
FIELDS_OF_AFTER(SyncAccountDataPanel, PopupMenuForm, closeButton, localDataItem, serverDataItem)
FIELDS_OF_AFTER(SyncAccountConfirmPanel, PopupMenuForm, closeButton, cancelButton, dataItem,
                grayButton, countdownTimer)

namespace {
constexpr int SecondsToThink = 3;

// Month, day, hour and minute are padded to two digits, as in 2024-03-07 09:05.
std::string TimeText(DateTime time) {
    return Format("{0}-{1:D2}-{2:D2} {3:D2}:{4:D2}", time.Year(), time.Month(), time.Day(),
                  time.Hour(), time.Minute());
}

// An item id holds its area in the thousands and its step in the rest: 3012 in area 3 with 20
// steps gives 12 / 20, or 60 percent.
std::string ProgressText(const SyncAccountDataBriefData& save) {
    const int steps =
        DecorationRecords::Get().GetTargetAreaMaxDecorationCount(save.DecorationAreaID);
    if (save.DecorateItemID <= 0) return PercentText(0);  // a game that has only begun
    // An item from an earlier area counts as complete, and so does an area without steps, which
    // also keeps the division below from a zero.
    if (save.DecorateItemID / 1000 < save.DecorationAreaID || steps <= 0) return PercentText(1);
    return PercentText(1.0 * (save.DecorateItemID % 1000) / steps);
}

// Whoever has finished the last area stands in one that does not exist yet.
int ShownArea(const SyncAccountDataBriefData& save) {
    const bool isArea =
        DecorationRecords::Get().GetTargetAreaMaxDecorationCount(save.DecorationAreaID) > 0;
    // If area 6 has no steps yet, 5 is shown; the result never falls below 1.
    return std::max(save.DecorationAreaID - (isArea ? 0 : 1), 1);
}
}  // namespace

// ---- One save

void SyncAccountDataItem::ApplyInfo(const SyncAccountDataBriefData& save, bool isLocal,
                                    Action<> chosen) {
    useThisDataButton->OnInit(std::move(chosen));
    placeText->SetTerm(isLocal ? "Account.Choose.Device" : "Account.Choose.Cloud");
    timeText->SetText(TimeText(TimeUtil::TimeStampInSecondsToLocalDateTime(save.timeStamp)));
    // Without the level table the level and its bar stay as they were, and the rest of the save is
    // still shown.
    if (const auto* levels = TableOf<DTMergePlayerLevel>()) {
        const int level = levels->GetPlayerLevelAndThisLevelExp(save.playerExp).level;
        playerLevelText->SetText(Format("{0}", level));
        playerEXPFillImage->SetFill(levels->GetFill(save.playerExp));
    }
    coinNumText->SetText(Format("{0}", save.coinNum));
    diaNumText->SetText(Format("{0}", save.diamondNum));
    decorationAreaLocalize->SetTerm(Format("Area.{0}", ShownArea(save)));
    decorationProgressText->SetText(ProgressText(save));
}

// ---- The choice

void SyncAccountDataPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    closeButton->OnInit(On(this, [this] { HideThisForm(); }));
    // Tied to the end of hiding rather than to a button, so each way of closing the form passes
    // through OnHidden.
    onHideCompleteAction.Append(On(this, &SyncAccountDataPanel::OnHidden));
    PopupMenuForm::OnInit(group, ready, userData);
}

// However the panel is closed, the popups behind it go on.
void SyncAccountDataPanel::OnHidden() {
    useServer = useLocal = nullptr;
    // The exchange empties closed before it is called, so a second pass through OnHidden cannot
    // run it again. The process ends only after it.
    Safely("choice of a save", std::exchange(closed, nullptr));
    GameManager::Process->EndProcess(ProcessType::SyncData);
}

void SyncAccountDataPanel::SetControlls(const SyncAccountDataBriefData& serverData,
                                        const SyncAccountDataBriefData& localData,
                                        Action<> useServerData, Action<> useLocalData,
                                        Action<> closedAction) {
    useServer = std::move(useServerData);
    useLocal = std::move(useLocalData);
    closed = std::move(closedAction);
    // The captures copy the save, because the caller's reference may be gone by the time the
    // button is pressed.
    localDataItem->ApplyInfo(localData, true,
                             On(this, [=, this] { AskToConfirm(localData, true); }));
    serverDataItem->ApplyInfo(serverData, false,
                              On(this, [=, this] { AskToConfirm(serverData, false); }));
}

void SyncAccountDataPanel::AskToConfirm(const SyncAccountDataBriefData& save, bool isLocal) {
    GameManager::UI->ShowUIFormWithGlobalMask<SyncAccountConfirmPanel>(
        On(this, [=, this](SyncAccountConfirmPanel& question) {
            question.SetControlls(save, isLocal, On(this, [=, this] { Choose(isLocal); }));
        }));
}

void SyncAccountDataPanel::Choose(bool isLocal) {
    // Runs before the form is hidden, since OnHidden empties both actions.
    Safely("chosen save", isLocal ? useLocal : useServer);
    if (isLocal) HideThisForm();
}

// ---- The question

void SyncAccountConfirmPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    const auto close = On(this, [this] { HideThisForm(); });
    closeButton->OnInit(close);
    cancelButton->OnInit(close);
    // The cover is up before the countdown starts and comes off when it is over; closing and
    // cancelling are possible all the while.
    grayButton->GetObject().SetActive(true);
    countdownTimer->CountdownOver.Add(
        On(this, [this] { grayButton->GetObject().SetActive(false); }));
    // The timer takes an end time in seconds, not a length: a start at 1000 ends at 1003.
    countdownTimer->StartCountdown(TimeUtil::GetRecentTimeStampInSeconds() + SecondsToThink);
    PopupMenuForm::OnInit(group, ready, userData);
}

// Here the item's button means yes: it hides this panel and hands the confirmed action on to the
// UI with that call.
void SyncAccountConfirmPanel::SetControlls(const SyncAccountDataBriefData& save, bool isLocal,
                                           Action<> confirmed) {
    // Goes without a fade, or the choice beneath would become bright before it closes, too.
    dataItem->ApplyInfo(save, isLocal,
                        On(this, [=, this] { GameManager::UI->HideUIForm(this, confirmed); }));
}

void SyncAccountConfirmPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    PopupMenuForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // The form passes its own updates on to the timer.
    countdownTimer->OnUpdate(elapseSeconds, realElapseSeconds);
}

void SyncAccountConfirmPanel::OnRelease() {
    // Resets the timer before the base class lets the form go, as the panel may be closed in the
    // middle of a countdown.
    countdownTimer->OnReset();
    PopupMenuForm::OnRelease();
}
