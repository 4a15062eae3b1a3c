// The cake board. A step opens when the player taps its key.
#pragma once

#include <optional>
#include <span>
#include <string>

#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/cake/CakeActivityModel.h"
#include "events/kit/scene/BoardLock.h"
#include "events/kit/scene/EventHints.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/StagedMainBoard.h"
#include "events/kit/screens/OfEvent.h"
#include "guide/GuideStep.h"
#include "ui/GlobalMaskReason.h"

class GrowingStatue;
class PropLogic;
struct CommonEventArgs;
struct EventUnlockInfo;
struct MergePropData;

class CakeActivityMainBoard : public OfEvent<CakeActivityModel, StagedMainBoard> {
public:
    static std::span<const GuideStep> GuideRows();
    // A weak hint with the picture of the dog, or of its key where that is what the term is about.
    static void ShowWeakHint(const std::string& term, Vector2 worldPosition);
    // Whatever this key or convertable prop is meant for shows its bubble.
    static void PointOutLocks(const MergePropData& key);

    void TryPopupBoostPanel() override;

protected:
    bool Proceed() override;
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OfferGuide() override;
    bool HasOtherMove() const override;
    void OnMoved(bool isFinal) override;
};

// The key itself flies into the lock. The clouds of the next step thin only after the board's move.
class CakeActivityBoardLock : public BoardLock {
public:
    // True when those clouds were still waiting.
    bool FlushAfterMoveDown();

protected:
    GlobalMaskReason UnlockMask() const override {
        return GlobalMaskReason::CakeActivityUnlockAnim;
    }
    void Deliver(PropLogic& prop) override;
    void OpenSquares(const EventUnlockInfo& step) override;
    void OnStepOpened(int step) override;

private:
    Ref<PropLogic> key;
};

// The strip of the main series, and the figure that grows when a new prop lands in it.
class CakeActivityStatue : public MainSeriesStrip {
public:
    Ref<GrowingStatue> figure;
    HAS_FIELDS

    float OnNewMainSeriesPropGot(int propID, std::optional<Vector2> start = {}) override;

protected:
    void OnLanded(int level, bool isNewBest) override;
};

class CakeActivityWeakHintManager : public EventHints {
public:
    void CheckWeakHint() override;
};
