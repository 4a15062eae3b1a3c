// Pieces that a skin may put on the cake board; most answer to the highest level of the main series.
// A decoration that appears with level 7.
#pragma once

#include <string>

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "events/kit/scene/BoardPiece.h"

struct CommonEventArgs;

class CakeActivityBBQStatueSpecialEffect : public BoardPiece {
public:
    void OnInit() override { Refresh(); }
    void OnCommonEvent(const CommonEventArgs& event) override;

private:
    void Refresh();
};

// Its children, which stand in a row at even distances, pass by without end.
class CakeActivitySuShiSpecialfic : public Component {
public:
    float speed = -80;
    float stride = 200;  // from one child to the next; the first one stands at x 0
    HAS_FIELDS

    void EachFrame() override;

private:
    float travelled = 0;
};

// A sound that is played when the statue grows to a level. A layout has one for each such level.
class CakeActivitySpecialSe : public BoardPiece {
public:
    int level = 0;
    std::string assetName;
    HAS_FIELDS

    void OnCommonEvent(const CommonEventArgs& event) override;
};

// A sound that goes on while the board is open, from some level on.
class CakeActivitySpecialLoopedSe : public BoardPiece {
public:
    std::string soundAssetName;
    int startPlayingLevel = 0;
    HAS_FIELDS

    void OnInit() override { TryPlaySE(); }
    void OnCommonEvent(const CommonEventArgs& event) override;
    void OnRelease() override;

private:
    void TryPlaySE();

    int soundId = 0;
};
