// The board screen of an event with a BoardEventModel. It runs the pieces of its layout, tells the
// story at the first opening, and whenever the board has come to rest asks Proceed for the next
// thing that is due: a move, an unlock, a clearing.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/board/EventBoardScreen.h"

class BoardEventModel;
class BoardPiece;
class BoardScroll;
class CollectionEntranceBase;
class MainSeriesStrip;
class NewPropGenerator;
class SharedBoostMark;
class SmallBoardActivityExtraEntranceHolder;
struct CommonEventArgs;

class EventMainBoard : public EventBoardScreen {
public:
    Ref<NewPropGenerator> newPropGenerator;
    Ref<CollectionEntranceBase> collectionEntrance;
    Ref<BoardScroll> animHelper;           // missing where the board never moves
    Ref<MainSeriesStrip> unlockDisplayer;  // may be missing
    Ref<SharedBoostMark> sharedBoostMark;  // may be missing
    Ref<SmallBoardActivityExtraEntranceHolder> smallBoardActivityExtraEntranceHolder;
    HAS_FIELDS

    virtual BoardEventModel& Event() const = 0;

    // A piece plays.
    bool IsBusy() const;
    // Begins the next thing that is due, unless a piece plays; true when something began.
    bool TryProceed();
    // The same, as soon as nothing covers, blocks or moves on the board.
    void ProceedWhenAtRest() { mustLookAgain = true; }

    // The popups of side events that greet the player on this board; once an opening.
    void SubActivitiesPopup();
    // While held, stages that are reached are neither paid nor shown.
    virtual void HoldStages(bool /*on*/) {}
    // The player has played all that there was: offers a pack, at most once an hour.
    void PackPopup();

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    virtual bool Proceed() { return false; }
    // A prop of the main series has appeared for the first time.
    virtual void OnMainPropGot(int propID);
    virtual void OnCommonEvent(const CommonEventArgs&) {}
    // After the story: begins the event's tutorial steps, and runs `finished` after the last one.
    virtual bool BeginGuide(const Action<>& /*finished*/) { return false; }
    // Offers tutorial steps that point at props; asked whenever the board has come to rest.
    virtual void OfferGuide() {}
    virtual void AfterSubActivities() {}

    bool CanOpen() override;
    std::int64_t EndTime() const override;
    std::string TutorialName() const override;
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    bool StaysToPresent() override;
    void OnTutorialClosed() override { SubActivitiesPopup(); }
    void OnTimeOver() override;

private:
    void Route(const CommonEventArgs& event);
    void OnStoryTold();
    bool IsAtRest() const;

    std::vector<Ref<BoardPiece>> pieces;
    bool mustLookAgain = false;
    bool subActivitiesShown = false;
    bool ignoreEndlessTreasurePopup = false;  // during a run's first opening
};
