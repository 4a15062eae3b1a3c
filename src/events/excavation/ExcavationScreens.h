// The popups around the excavation's board.
#pragma once

#include "events/kit/board/EventTutorial.h"
#include "events/kit/panels/EXCVStyleEndAndUnclaimedRewardPanel.h"
#include "events/kit/panels/EXCVStyleReadyPanel.h"
#include "events/kit/panels/EXCVStyleStageRewardPanel.h"
#include "rewards/panels/ChestScreens.h"

class LocalizedText;

class ExcavationActivityTutorial : public EventTutorial {};
class ExcavationActivityUnclaimedRewardPanel : public EXCVStyleUnclaimedRewardPanel {};

class ExcavationActivityReadyPanel : public EXCVStyleReadyPanel {
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    std::int64_t StartDayTimeStamp() const override;
    std::int64_t EndDayTimeStamp() const override;
    std::string PanelName() const override;
    // The map's other popups follow once the board is closed.
    void OnGoClicked() override { OpenBoard(); }
};

// Energy and diamonds stand out by their pictures, and all counts are alike.
class ExcavationStageReward : public EXCVStyleStageRewardRow {
    void Emphasise(UISingleItem& slot, float scale) override;
};

class ExcavationActivityStageRewardPanel : public EXCVStyleStageRewardPanel {
    bool CanOpen() override { return TotalStage() > 0; }
    float LeadIn() const override { return 0; }
    std::int64_t EndTime() const override;
    float GetStagePercentage() const override;
    int TotalStage() const override;
    std::vector<MergeItemData> GetStageRewards(int stage) const override;
};

// Later stages have finer chests.
class ExcavationActivityChestRewardPanel : public ClaimChestPanel {
public:
    ExcavationActivityChestRewardPanel();

private:
    void Enter() override;
};

// Its user data is one of the two numbers.
class ExcavationActivityCongratulatePanel : public Popup {
public:
    static constexpr int AllStagesWon = 1, BottomReached = 2;

    Ref<DelayButton> continueButton;
    Ref<SceneObject> text1, text2;
    HAS_FIELDS

    void OnEscapeBtnClicked() override {}

private:
    void OnOpen(const Value& userData) override;
};

// A skin ends with one of the following two. This one pays when it is left, and then lists that.
class ExcavationActivityEndPanel : public Popup {
public:
    Ref<DelayButton> seeUButton;
    Ref<Text> depthText;
    HAS_FIELDS

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

class ExcavationActivityEndAndUnclaimedRewardPanel : public EXCVStyleEndAndUnclaimedRewardPanel {
public:
    Ref<Text> depthText;
    HAS_FIELDS

private:
    bool CanOpen() override;
    std::vector<MergeItemData> ClaimUnclaimedRewards() override;
};

// Notes for whoever makes a skin which parts of a layout it changes; the game does not read it.
class ExcavationActivitySkinMarker : public Component {
public:
    std::vector<Ref<Image>> images, imageToChangeColor;
    std::vector<Ref<LocalizedText>> localizes;
    HAS_FIELDS
};
