// The two screens of a contest of two against two: an invitation, and the search for a team.
#pragma once

#include "ui/popups/Popup.h"

class TwoVTwoContestMatchRoot;

class TwoVTwoContestOpenMenu : public Popup {
public:
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

    void StartCountdown(std::int64_t endTime);
    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}
    void OnConfirmButtonClicked();

    std::int64_t endTimeStamp = 0;  // 0: no countdown
};

class TwoVTwoContestMainMenu : public Popup {
public:
    Ref<TwoVTwoContestMatchRoot> matchRoot;
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;

private:
    void OnCloseClicked() override;
};
