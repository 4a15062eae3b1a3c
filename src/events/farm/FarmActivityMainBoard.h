// The farm's board. A step opens as soon as its prop lies free; the prop goes by way of the strip.
#pragma once

#include <optional>
#include <span>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/farm/FarmActivityModel.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/StagedMainBoard.h"
#include "events/kit/screens/OfEvent.h"
#include "guide/GuideStep.h"
#include "merge/board/BoardProps.h"

class FarmActivityStatueBase;
class Transform;

class FarmActivityMainBoard : public OfEvent<FarmActivityModel, StagedMainBoard> {
public:
    Ref<FarmActivityStatueBase> statue;
    // What the tutorial steps show.
    Ref<Transform> statuePositionRef, usableSquarePositionRef;
    HAS_FIELDS

    static std::span<const GuideStep> GuideRows();

protected:
    void OnBoardOpened() override;
    bool Proceed() override;
    void OnMainPropGot(int propID) override;
    void OnMoved(bool isFinal) override;
    PropList PropsToClear() const override;
    bool BeginGuide(const Action<>& finished) override;
    void OfferGuide() override;
    void AfterSubActivities() override;
};

// The strip lets the score of a merge fly first.
class FarmActivityUnlockDisplayer : public MainSeriesStrip {
public:
    float OnNewMainSeriesPropGot(int propID, std::optional<Vector2> start = {}) override;
};
