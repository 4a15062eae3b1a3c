// The popups around the park's main menu: its announcement, the choice of a difficulty, the two
// results of a stage, and its end.
#pragma once

#include "events/kit/contest/ContestPopup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class ContestFarewell;
class LocalizedText;
class Text;
class UISingleItem;

// Before the start it counts down; afterwards it names the level that the player lacks.
class AmusementParkPreviewMenu : public ContestPopup {
public:
    Ref<DelayButton> confirmButton;
    Ref<SceneObject> timeToStartGO;
    Ref<LocalizedText> levelNeededLocalize;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override { HideThisForm(); }
};

// It has no way out but a choice, which starts the first stage.
class AmusementParkChooseDifficultyMenu : public ContestPopup {
public:
    std::vector<Ref<DelayButton>> difficultyButtons;
    std::vector<Ref<SceneObject>> selectedMarks;
    std::vector<Ref<LocalizedText>> stageCountLocalizes;
    std::vector<Ref<UISingleItem>> firstPrizes, secondPrizes;
    Ref<DelayButton> confirmButton, confirmButton_Gray;
    HAS_FIELDS

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override {}
    void OnTimeOver() override { HideThisForm(); }

private:
    void Select(int difficultyID);  // 0: none
    void Confirm();

    int selectedIndex = 0;
};

// Starts the stage that waits now, or lets the player rest.
class AmusementParkResultMenu : public ContestPopup {
public:
    Ref<DelayButton> cancelButton, confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override { HideThisForm(); }
};

// Its user data is the player's rank.
class AmusementParkRoundSuccessMenu : public AmusementParkResultMenu {
public:
    Ref<Text> yourRankText;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class AmusementParkRoundFailureMenu : public AmusementParkResultMenu {
public:
    std::vector<Ref<UISingleItem>> grandRewardItems;
    Ref<LocalizedText> info3_SlotsTakenLocalize, info4_StagesToGoLocalize;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class AmusementParkEndMenu : public ContestPopup {
public:
    Ref<ContestFarewell> farewell;
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};

class AmusementParkTutorial : public ActivityTutorialBase {};
