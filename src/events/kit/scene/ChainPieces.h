// The pieces of the board of an event without stages.
#pragma once

#include "events/kit/scene/MainSeriesStrip.h"
#include "events/kit/scene/NewPropGenerator.h"

// The strip congratulates when the last prop of the series lands in it.
class ChainUnlockDisplayer : public MainSeriesStrip {
protected:
    void OnLanded(int level, bool isNewBest) override;
};

// The generator rests when the run's days are over.
class ChainNewPropGenerator : public NewPropGenerator {
protected:
    bool CanGenerate() const override;
};
