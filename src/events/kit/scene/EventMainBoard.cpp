/*
 * Runs an event board from opening to closing and decides what happens on it next. Opening
 * attaches and initialises the pieces and subscribes to events, which Route passes to the strip,
 * the subclass and the pieces in that order. A layout change raises mustLookAgain; OnUpdate acts
 * on it through TryProceed once IsAtRest holds, so one thing follows another without overlapping.
 * A due boost goes before the subclass's Proceed, and the tutorial is offered when neither has
 * anything to begin.
 */
#include "events/kit/scene/EventMainBoard.h"

#include <algorithm>
#include <utility>

#include "engine/scene/SceneObject.h"
#include "events/boardpass/SmallBoardActivityExtraEntranceHolder.h"
#include "events/boardpass/SmallBoardPassBehaviours.h"
#include "events/kit/board/LiveBoard.h"
#include "events/kit/collection/CollectionEntranceBase.h"
#include "events/kit/run/BoardEventModel.h"
#include "events/kit/scene/BoardPiece.h"
#include "events/kit/scene/BoardScroll.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/NewPropGenerator.h"
#include "events/kit/scene/SharedBoostMark.h"
#include "framework/core/GameManager.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "player/fronts/TutorialFront.h"
#include "ui/GameUIComponent.h"
#include "ui/GlobalMaskReason.h"

// Fields marked MayBeMissing can be null, hence the tests of unlockDisplayer and sharedBoostMark
// below. A layout with a sharedBoostMark needs unlockDisplayer too, because the mark takes its
// position from the strip.
FIELDS_OF_AFTER(EventMainBoard, EventBoardScreen, newPropGenerator, collectionEntrance,
                animHelper | MayBeMissing, unlockDisplayer | MayBeMissing,
                sharedBoostMark | MayBeMissing, smallBoardActivityExtraEntranceHolder)

// ---- Opening and closing

bool EventMainBoard::CanOpen() {
    // Comes before the questions below, so that they are answered for the state this call leaves.
    Event().StartActivity();
    return Event().IsPlayable() && Event().Schedule();
}

std::int64_t EventMainBoard::EndTime() const {
    return Event().EndTime();
}

std::string EventMainBoard::TutorialName() const {
    return Event().AssetName("Tutorial");
}

void EventMainBoard::OnBoardOpened() {
    mustLookAgain = subActivitiesShown = false;
    // A value below 1 means that no time has been stored yet, so this opening offers no pack.
    // Storing 1 ends that: at the next opening 1 < 1 is false, and as 1 lies far more than an hour
    // back, PackPopup is free to offer.
    ignoreEndlessTreasurePopup = Event().GetLastPackPopupTime() < 1;
    if (ignoreEndlessTreasurePopup) Event().SetLastPackPopupTime(1);

    pieces.clear();
    for (BoardPiece* piece : GetObject().FindAllBeneath<BoardPiece>(true)) {
        piece->Attach(*this);
        pieces.emplace_back(piece);
    }
    // A second pass, because a piece can reach another through the board while it initialises:
    // SharedBoostMark asks the strip for a position, and the strip needs its event to answer.
    for (const auto& piece : pieces) piece->OnInit();
    collectionEntrance->OnInit();
    smallBoardActivityExtraEntranceHolder->overridePackEntranceName =
        Event().AssetName("EndlessTreasurePackEntrance");
    smallBoardActivityExtraEntranceHolder->OnInit(nullptr, {}, {});

    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { Route(event); }));
    GameManager::Event->Subscribe<ChessboardLayoutChangeEventArgs>(On(Showing(), [this] {
        if (!IsLive()) return;
        ProceedWhenAtRest();
        for (const auto& piece : pieces) piece->OnChessboardLayoutChange();
    }));
}

void EventMainBoard::OnShowInit() {
    EventBoardScreen::OnShowInit();
    if (!IsLive()) return;
    ProceedWhenAtRest();
    // The story goes first and leads on to OnStoryTold. Without one, the side popups come now only
    // if TryProceed began nothing.
    if (IsStoryDue()) {
        AfterMasked(0.5f, GlobalMaskReason::ActivityBoardMove,
                    On(this, [this] { TellStory(On(this, &EventMainBoard::OnStoryTold)); }));
    } else if (!TryProceed()) {
        SubActivitiesPopup();
    }
}

void EventMainBoard::OnStoryTold() {
    const Action<> showRules = On(Showing(), [this] { OnQuestionMarkButtonClicked(); });
    // A guide gets showRules to run after its last step; without a guide the rules open now.
    if (!BeginGuide(showRules)) showRules();
}

void EventMainBoard::OnBoardClosing() {
    for (const auto& piece : pieces) piece->OnRelease();
    collectionEntrance->OnRelease();
    smallBoardActivityExtraEntranceHolder->OnRelease();
    GameManager::Event->Fire(Event().Traits().events.stockChanged);
}

// A boost that was started or won a moment ago. While a piece plays, its turn comes by itself.
bool EventMainBoard::StaysToPresent() {
    // TryPresent uses up the due state, so the busy test must stand before it: a boost that cannot
    // be shown yet then remains due for TryProceed.
    return sharedBoostMark && sharedBoostMark->IsDue() &&
           (IsBusy() || sharedBoostMark->TryPresent());
}

void EventMainBoard::OnTimeOver() {
    // True, so that the end of the event updates the buttons without offering a pack.
    newPropGenerator->Refresh(true);
}

// ---- While it is shown

void EventMainBoard::Route(const CommonEventArgs& event) {
    if (!IsLive()) return;
    if (event.Type == Event().Traits().events.mainPropGot && !event.UserDatas.empty())
        OnMainPropGot(event.UserDatas.front().Or(0));
    OnCommonEvent(event);
    for (const auto& piece : pieces) piece->OnCommonEvent(event);
}

void EventMainBoard::OnMainPropGot(int propID) {
    if (unlockDisplayer) unlockDisplayer->OnNewMainSeriesPropGot(propID);
}

void EventMainBoard::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    EventBoardScreen::OnUpdate(elapseSeconds, realElapseSeconds);
    if (!IsLive()) return;
    for (const auto& piece : pieces) piece->OnUpdate(elapseSeconds, realElapseSeconds);
    smallBoardActivityExtraEntranceHolder->OnUpdate(elapseSeconds, realElapseSeconds);
    if (!mustLookAgain || !IsAtRest()) return;
    // Lowered before TryProceed, which raises it again when something began. Lowered afterwards,
    // that request would be lost and the chain would stop after one step.
    mustLookAgain = false;
    if (!TryProceed()) OfferGuide();
}

bool EventMainBoard::IsBusy() const {
    return std::ranges::any_of(pieces,
                               [](const Ref<BoardPiece>& piece) { return piece->IsPlaying(); });
}

bool EventMainBoard::IsAtRest() const {
    // A current tutorial step counts as unrest too, so OnUpdate starts no move or unlock
    // underneath it.
    if (IsBusy() || IsCovered() || GameManager::UI->GlobalMaskPanelIsShown() ||
        TutorialFront::Get().HasCurrentStep())
        return false;
    return GameManager::Merge->CheckAllPropStatic() &&
           std::ranges::none_of(LiveBoard::Props(),
                                [](const PropLogic* prop) { return prop->isInMergeAnim; });
}

bool EventMainBoard::TryProceed() {
    if (!IsLive()) return false;
    const bool isBusy = IsBusy();
    // The || skips Proceed when a boost was presented, so one call begins one thing at most.
    const bool began = !isBusy && ((sharedBoostMark && sharedBoostMark->TryPresent()) || Proceed());
    // Keeps the chain going while something is under way. When Proceed had nothing to do the flag
    // stays down, and the board is left alone until the next request.
    if (isBusy || began) ProceedWhenAtRest();
    return began;
}

// ---- Popups over the board

void EventMainBoard::SubActivitiesPopup() {
    // Set by the first call, so a later one, say from OnTutorialClosed, does nothing until
    // OnBoardOpened lowers it.
    if (std::exchange(subActivitiesShown, true)) return;
    AfterMasked(0.4f, GlobalMaskReason::DelayOpenUIForm, On(this, [this] {
                    // Leads to AfterSubActivities either way: handed to the popup if there is one,
                    // run directly if not.
                    const Action<> next = On(Showing(), [this] { AfterSubActivities(); });
                    if (!SmallBoardPassBehaviours::TryPopupOverBoard(next)) next();
                }));
}

void EventMainBoard::PackPopup() {
    // After exactly 3600 seconds the offer is still refused; after 3601 it can come.
    if (ignoreEndlessTreasurePopup ||
        SecondsSince(Event().GetLastPackPopupTime()) <= TimeUtil::SECONDS_PER_HOUR)
        return;
    if (!smallBoardActivityExtraEntranceHolder->EndlessTreasurePackAvailable()) return;
    // Stored before the wait, so a second call within the 0.8 seconds is refused already. The hour
    // also counts when the board turns out to be covered and no popup opens.
    Event().SetLastPackPopupTime(TimeUtil::GetRecentTimeStampInSeconds());
    // Masked, since the next chance comes in an hour only.
    AfterMasked(0.8f, GlobalMaskReason::DelayOpenUIForm, On(this, [this] {
                    if (!IsCovered() && !IsBusy())
                        smallBoardActivityExtraEntranceHolder->TryPopupEndlessTreasure();
                }));
}
