// The screen of the excavation. Stones spend the pickaxes themselves; the screen answers what comes of
// it: it claims stages, lets the board sink when its upper rows are clear, and files new finds.
#pragma once

#include "events/kit/board/EventBoardScreen.h"

class ExcavationActivityDigEffect;
class ExcavationActivityPickaxeDisplayer;
class ExcavationActivityRewardPreviewer;
class ExcavationAnimHelper;
class ExcavationBoardNewPropGenerator;
class ExcavationCollectionEntrance;
class ExcavationMainPanelProgressBar;
class FlyReceiverWithPunchAndEffect;
class SmallBoardActivityExtraEntranceHolder;
struct CommonEventArgs;
struct MineralPropBreakEventArgs;

class ExcavationActivityMainMenu : public EventBoardScreen {
public:
    Ref<ExcavationBoardNewPropGenerator> newPropGenerator;
    Ref<ExcavationActivityPickaxeDisplayer> excavationActivityPickaxeDisplayer;
    Ref<ExcavationCollectionEntrance> collection;
    Ref<FlyReceiverWithPunchAndEffect> collectionReceiver;  // makes that button give way
    Ref<ExcavationAnimHelper> excavationAnimHelper;
    Ref<ExcavationMainPanelProgressBar> excavationMainPanelProgressBar;
    Ref<ExcavationActivityDigEffect> digEffect;
    Ref<ExcavationActivityRewardPreviewer> excavationActivityRewardPreviewer;
    Ref<SmallBoardActivityExtraEntranceHolder> smallBoardActivityExtraEntranceHolder;
    Ref<DelayButton> gotoBoardButton;
    HAS_FIELDS

    // Icons of score are about to fly to the bar; a stage that they win waits for them.
    void ExpectScoreFlight() { isScoreFlying = true; }

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    enum class Claim { None, WaitsForScore, Shown };

    bool CanOpen() override;
    std::int64_t EndTime() const override;
    std::string TutorialName() const override;
    void OnBoardOpened() override;
    void OnBoardClosing() override;
    void OnTimeOver() override;
    void OnCommonEvent(const CommonEventArgs& event);
    void Greet();
    void SmallBoardPassPopup();

    // Does the next thing that is due: a stage, a descent, the bottom, a step of the tutorial. False
    // when the board is left to the player.
    bool GoOn();
    // The bottom row that the clear rows at the top allow; 0 for none.
    int TargetRow() const;
    int RowsToSink() const;
    bool IsBusy() const;
    void Congratulate(int reason, Action<> closed);

    bool CheckStageReward();
    void OnScoreFlyObjHit();
    void ShowStageChest();
    void FinishClaim();
    void RefreshRewardPreviewer();

    void OnNewCollection(int propID);
    void OnBreakMineralProp(const MineralPropBreakEventArgs& event);
    void OfferPackIfDue();

    Claim claim = Claim::None;
    bool isScoreFlying = false;
    bool guideDelayed = false;                // the step about the stage bar is owed
    bool ignoreEndlessTreasurePopup = false;  // during the first visit of a run
    bool isPackDue = false;
    bool canPopupCongratulationPanel = false;  // a stone was removed during this visit
    bool alreadyHitEnd = false;
};
