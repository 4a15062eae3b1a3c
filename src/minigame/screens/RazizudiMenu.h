// The screen on which a level is played. It owns the game, hands it the player's moves and shows
// what comes of them. Opened with a RazizudiMenuLaunchArgs. In the first run it cannot be closed,
// so whatever keeps a level from beginning makes it give the map back by itself.
#pragma once

#include "minigame/RazizudiAnalytics.h"
#include "minigame/board/DelayedCall.h"
#include "minigame/hints/RazizudiHintResult.h"
#include "minigame/rules/RazizudiEncouragementSession.h"
#include "minigame/rules/RazizudiTouchRules.h"
#include "minigame/rules/RazizudiTutorialGuide.h"
#include "minigame/screens/RazizudiFeedback.h"
#include "minigame/screens/RazizudiLaunchArgs.h"
#include "ui/popups/Popup.h"

class LocalizedText;
class RazizudiBoardView;
class RazizudiCatSkeletonPlayer;
class RazizudiEncouragementPlayer;
class RazizudiHeartsView;
class RazizudiHintOverlay;
class RazizudiRuleBarView;
class RazizudiToolButtonView;
class RazizudiTutorialView;
class Text;
struct RewardAdEarnedRewardEventArgs;

class RazizudiMenu : public Popup, private RazizudiTouchRules::Moves {
public:
    static constexpr const char* CatsNumTextFormat =
        "<color=#399b23>{0}</color><color=#A95B3E>/{1}</color>";

    Ref<RazizudiBoardView> board;
    Ref<SceneObject> notTutorialRoot, tutorialOnlyRoot;
    Ref<LocalizedText> titleLocalize;
    Ref<Text> catsNumText;
    Ref<RazizudiCatSkeletonPlayer> placedCatsCountCatSkeleton;
    Ref<RazizudiHeartsView> heartSlots;
    Ref<RazizudiRuleBarView> ruleBar;
    Ref<RazizudiToolButtonView> revealCatTool, hintTool;
    Ref<RazizudiHintOverlay> hintOverlay;
    Ref<RazizudiTutorialView> tutorialView;
    Ref<RazizudiEncouragementPlayer> encouragementPlayer;
    Ref<SceneObject> catEffects;  // above whatever darkens the board
    HAS_FIELDS

    const RazizudiGame& GetGame() const { return game; }
    const RazizudiTutorialGuide& GetGuide() const { return guide; }
    // The board has come in, and neither a hint nor a result covers it.
    bool TakesMoves() const;

    void WhenCreated() override;
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

private:
    // Beginning and leaving a level: RazizudiMenu.cpp
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void BeginPlayMode(RazizudiPlayMode mode, int level);
    void LoadLevel(RazizudiPlayMode mode, int level);
    void ClearLevel();
    void RebuildGrid();
    void RefreshGameplayState();
    bool IsGuideLevel() const { return game.GetPlayMode() == RazizudiPlayMode::Tutorial; }
    bool IsCampaign() const { return game.GetPlayMode() == RazizudiPlayMode::Campaign; }
    bool IsReported() const { return IsCampaign() && !isInTutorial; }
    void OnLevelCompleted();
    void OnLevelFailed();
    void ShowResultMenu();
    void OnWinMenuNextLevel();
    void OnFailMenuReplay();
    void LeaveLevel();
    void ExitToMain();

    // Touches and the guide level: RazizudiMenuMoves.cpp
    void OnCellPointerDown(int cell);
    void OnCellPointerUp(int cell);
    void OnCellPointerEnter(int cell);
    void TryMarkCell(int cell) override;
    void TryUnmarkCell(int cell) override;
    void TryPlaceCat(int cell) override;
    void CelebrateCat(int cell);
    void OnWrongPlacement(int cell, RazizudiRuleType rule);
    void OnTutorialConfirmClicked();
    void BeginTutorialStepTransition();
    void CommitTutorialStepTransition();

    // Tools: RazizudiMenuTools.cpp
    void RefreshToolButtons();
    bool CanUseHint() const;
    void OnRevealCatClicked();
    void OnHintClicked();
    void OnHintApplyRequested();
    void ApplyActiveHint();
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& event);

    RazizudiGame game;
    RazizudiTutorialGuide guide{game};
    RazizudiTouchRules touch{game, guide, *this};
    RazizudiEncouragementSession encouragement;
    RazizudiSounds sounds;
    RazizudiAnalytics::Attempt attempt;
    RazizudiHintResult activeHint;
    DelayedCall nextStage;  // the guide's next step, the result panel, or the way out
    DelayedCall hintCooldown;
    bool isInTutorial = false;
    bool hasLevel = false;  // its cells are built
    bool isResultMenuOpen = false;
    bool isHintCoolingDown = false;
    double lastReveal = -RazizudiTouchRules::DoubleTapIntervalSeconds;
};
