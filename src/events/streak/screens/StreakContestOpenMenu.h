// Comes before each streak round: a dial shows the multiplier that the wins in a row have earned,
// and the player starts the round or takes a rest.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class LocalizedText;
class MatchingSpinner;
class StreakMultiplierBoard;
class Text;

class StreakContestOpenMenu : public ContestPopup {
public:
    Ref<DelayButton> startButton, continueButton, Takerest, rewardEntranceButton;
    Ref<MatchingSpinner> startSpinner, continueSpinner;
    Ref<LocalizedText> CurMultiplierText;
    Ref<Text> prizeNumText;
    Ref<Transform> needle;
    std::vector<Ref<StreakMultiplierBoard>> multiplierShows;
    Ref<Transform> failHintRef, failHintRef1, failHintRef2;
    HAS_FIELDS

    void OnShowInit() override;

protected:
    void OnOpen(const Value& userData) override;
    bool IsBusy() const override { return isMatching || needleTween.IsRunning(); }
    void OnCloseClicked() override;

private:
    void RefreshUI();
    void PlayMultiplierPointer();
    void OnPointerArrived(int from, int to);
    void OnStartButtonClicked();
    void OnRewardEntranceClicked();

    bool isMatching = false;
    Tween needleTween;
};
