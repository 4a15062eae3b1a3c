// The penguin contest's announcement and its end.
#pragma once

#include "events/kit/contest/ContestPopup.h"
#include "events/penguin/DTPenguinContest.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class ContestFarewell;
class UISingleItem;

// Shows what the whole track pays, and leads to the main menu.
class PenguinContestOpenMenu : public ContestPopup {
public:
    Ref<DelayButton> goButton;
    std::vector<Ref<UISingleItem>> grandPrizeItems;
    HAS_FIELDS

    // The first rewards of the last stages, each kind once and with its sum over the whole track.
    static std::vector<MergeItemData> GrandPrize(const PenguinStages& stages, std::size_t slots);

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
};

// Closing it, in whatever way, closes the contest for good.
class PenguinContestEndMenu : public ContestPopup {
public:
    Ref<ContestFarewell> farewell;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

class PenguinContestTutorial : public ActivityTutorialBase {};
