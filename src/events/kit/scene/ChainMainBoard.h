// The board screen of an event without stages: it opens only while the run's days last.
#pragma once

#include "events/kit/scene/EventMainBoard.h"
#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/NewPropGenerator.h"

class ChainMainBoard : public EventMainBoard {
protected:
    bool CanOpen() override { return EventMainBoard::CanOpen() && Event().ActivityIsNowOpen(); }
};

// Its strip congratulates when the last prop of the series lands in it.
class ChainUnlockDisplayer : public MainSeriesStrip {
protected:
    void OnLanded(int level, bool isNewBest) override;
};

// Its generator rests when the run's days are over.
class ChainNewPropGenerator : public NewPropGenerator {
protected:
    bool CanGenerate() const override;
};
