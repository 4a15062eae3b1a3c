// The board screen of an event with stages, a lock and a timed boost.
#pragma once

#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/run/StagedEventModel.h"
#include "events/kit/scene/EventMainBoard.h"
#include "merge/board/BoardProps.h"

class BoardLock;
class StageBar;

class StagedMainBoard : public EventMainBoard {
public:
    Ref<StageBar> stageProgressBar;
    Ref<BoardLock> boardLock;
    HAS_FIELDS

    StagedEventModel& Event() const override = 0;

    void HoldStages(bool on) override;
    // Each begins its animation when that is due, and says so.
    bool CheckAndMoveDown();
    bool CheckAndHideAllProps();
    // For events whose step opens as soon as its prop lies free on the board.
    bool CheckAndUnlock();
    // The player can still do something on the board.
    bool HaveVaildOperation() const;
    // Announces a running boost, once.
    virtual void TryPopupBoostPanel();

protected:
    // `isFinal`: it was the move of the last step.
    virtual void OnMoved(bool /*isFinal*/) {}
    // A move, other than a merge, that a full board still has.
    virtual bool HasOtherMove() const;
    // What a clearing takes back into the queue.
    virtual PropList PropsToClear() const;
    void ShowCongratulation();

    void OnBoardOpened() override;
    void AfterSubActivities() override { TryPopupBoostPanel(); }
};
