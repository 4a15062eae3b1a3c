// The park's own screen. Here a stage is started, and here its result is played, settled and paid.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class AmusementParkPath;
class LocalizedText;
class Skeleton;
class Text;
class UISingleItem;

class AmusementParkMainMenu : public ContestPopup {
public:
    Ref<LocalizedText> needCompleteStageLocalize, topPlayerLocalize;
    std::vector<Ref<UISingleItem>> grandRewardItems;
    Ref<Skeleton> titleSkeleton;
    Ref<AmusementParkPath> path;
    Ref<Transform> bottomAnimRoot;  // makes way while the path is scrolled or a stage begins
    Ref<DelayButton> startButton;
    Ref<Transform> inStageRoot;
    Ref<Text> remainingSlotText;
    Ref<TextPromptBox> textPromptBox;
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

    // Shows the path as the park stands now.
    void Refresh();

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    bool IsBusy() const override { return isPlayingResult; }
    ContestPhase GetPhase() const override;
    void OnTimeOver() override;

private:
    void RefreshStartButtonOrRestSlotRoot();
    void SetFloatingUI(bool isShown, float seconds = 0.5f);
    void OnStagePropInfoButtonClicked(const Transform& at);

    void OnStartStageButtonClicked();
    void ShowStartedStage();
    void PlayResult();
    void PlayWin();
    void OnPlayerWinAnimFinished(int place);
    void OnPlayerLoseAnimFinished();
    void OfferNextTry(const char* form, int place);

    bool isPlayingResult = false, isFloatingShown = true;
    bool isStageBeginning = false;  // the bottom panel leaves with what it shows
};
