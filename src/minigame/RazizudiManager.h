// The cat puzzle around its board: who has it, which levels are open, the map's entrance, and the
// first run ("InTutorial"), which takes a new player through a story, an intro, the guide level and
// five levels before anything else.
#pragma once

#include <string>

#include "engine/base/Value.h"
#include "framework/core/Singleton.h"
#include "map/MapFronts.h"

enum class RazizudiLevelSelectButtonMode {
    Hidden = 0,
    Play = 1,
    Replay = 2,
    ReachAnimLevel = 3,
    FinishPreviousLevelFirst = 4
};

struct RazizudiLevelSelectCellState {
    bool IsLevelCompleted = false;
    RazizudiLevelSelectButtonMode ButtonMode = RazizudiLevelSelectButtonMode::Hidden;
    int ReachAnimLevel = 0;  // the player level that opens it
};

class RazizudiManager : public Singleton<RazizudiManager>, public PuzzleOnMap {
public:
    // Who has it: new players whose install came from an ad set with "cat" in its name.
    void InitEligibility();
    void OnAttributionCampaignReceived(const std::string& campaign);
    bool IsFeatureEnabled() const;
    bool IsEligibilityPending() const;
    void PreloadCampaignBank(Action<bool> done);  // true at once for players without the puzzle

    // Levels open in order, and each may wait for a player level.
    bool IsLevelCompleted(int campaignLevel) const;
    bool CanPlayLevel(int campaignLevel) const;
    RazizudiLevelSelectCellState GetLevelSelectState(int campaignLevel) const;
    int GetEntryCampaignLevel() const;  // the highest one that can be played, else 1
    bool HasNextPlayableLevel(int campaignLevel);
    int GetPrimaryUnfinishedPlayableCampaignLevel();  // 0 when there is none
    bool HasUnfinishedUnlockedLevel() { return GetPrimaryUnfinishedPlayableCampaignLevel() > 0; }
    void OnLevelWon(int campaignLevel);
    // The level that was just won, for the level select to celebrate; 0 when there is none.
    int ConsumePendingLevelSelectCompleteAnimLevel() { return std::exchange(justWonLevel, 0); }
    void ClearPendingLevelSelectCompleteAnimLevel() { justWonLevel = 0; }

    // The entrance.
    bool ShowEntrance() override;
    bool ShouldShowEntranceNewLevelBubble() override;
    void AcknowledgeNewLevelBubble() override;
    void OpenLevelSelection() override;

    // The first run goes on from its saved flags at every showing of the map.
    bool IsTutorialDue() override;
    void TryContinueInTutorial(MapTopPanelManager&) override;
    void OnTutorialCompleted();  // the guide level
    // Gives the map back. A first run that is not complete (a bank or form that cannot be had, a
    // level that is closed) is tried again at the map's next showing.
    void LeaveInTutorial();
    bool IsEnterMergeGuideDue() override;

private:
    int GetAcknowledgedLevel();
    void ShowNextInTutorialStep();
    void ShowInTutorialForm(const std::string& form, const Value& userData, Action<> hidden = {});

    int justWonLevel = 0;
};
