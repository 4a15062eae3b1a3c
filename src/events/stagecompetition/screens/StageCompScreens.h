// The stage competition's small popups: the invitation, the jump after a wave, and time running out.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class LocalizedText;
class MatchingSpinner;
class StageCompActivityJumpStageRoot;
class UISingleItem;

// The round runs already; every way out leads to the main menu.
class StageCompActivityStartMenu : public ContestPopup {
public:
    Ref<DelayButton> confirmButton;
    Ref<MatchingSpinner> spinner;
    Ref<LocalizedText> goalLocalize;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    bool isLeaving = false;
};

// Plays the stages, and then shrinks into the silver dish, or opens the main menu for the result.
class StageCompActivityJumpStageMenu : public ContestPopup {
public:
    Ref<StageCompActivityJumpStageRoot> stageRoot;
    HAS_FIELDS

    void OnShowInit() override;

protected:
    bool CanOpen() override;
    bool IsBusy() const override { return true; }

private:
    void OnAnimFinished();
    void FlyIntoTheDish();
};

// Opening it settles the round.
class StageCompActivityEndMenu : public ContestPopup {
public:
    Ref<DelayButton> confirmButton;
    std::vector<Ref<UISingleItem>> rewardItems;
    Ref<SceneObject> timeIsUpInfo;
    Ref<LocalizedText> rankLocalize;  // for a player who finished in time
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
