// The excavation's first steps, and its hints for a player who idles.
#pragma once

#include "guide/hints/ActivityWeakHintManager.h"

class ExcavationActivityMainMenu;

namespace ExcavationActivityGuide {
void AddSteps();
void OnStoneBroken(int propID);
// With the first of these finds the player learns to collect score.
bool TeachesCollecting(int propID);
}  // namespace ExcavationActivityGuide

// With nothing else to suggest, it lets all free stones glow.
class ExcavationActivityWeakHintManager : public ActivityWeakHintManager {
public:
    void CheckWeakHint() override;
    void EndWeakHint() override;

private:
    bool IsAnimating() const override;
    bool TutorialIsOn() const override;
    ExcavationActivityMainMenu& Board() const;
    void LetStonesGlow(bool on);

    bool stonesGlow = false;
};
