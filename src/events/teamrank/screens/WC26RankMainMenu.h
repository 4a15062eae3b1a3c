// The standings of all teams, for a player who has one. After the rank's end it waits for the final
// result, and then claims: the last standings, a winner's energy, the end panel.
#pragma once

#include <vector>

#include "events/kit/contest/ContestPopup.h"

class BingoShortcut;
class DatabaseWait;
class RewardPoolView;
class ScrollView;
class Skeleton;
class Text;
class WC26RankProp;

class WC26RankMainMenu : public ContestPopup {
public:
    Ref<Skeleton> titleSkeleton;
    Ref<RewardPoolView> rewardPool;
    Ref<Text> myScoreText;
    Ref<BingoShortcut> flipEntrance;

    Ref<WC26RankProp> topPlayerRankProp;  // the first team stands above the list
    Ref<ScrollView> rankList;
    Ref<WC26RankProp> rankPropTemplate;
    // The player's row stays in sight: beyond an edge of the list, a copy is pinned there.
    Ref<WC26RankProp> floatPlayerRankProp;
    Ref<Transform> propTopRef, propBottomRef;

    Ref<GroupAlpha> waitingModeCanvasGroup;
    Ref<DelayButton> gotoMainBoardButton, forceSyncButton;
    Ref<DatabaseWait> forceSyncWait;
    HAS_FIELDS

    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    void InitAllRankProps();
    void ScrollToTop();
    void PinPlayerRow();
    void AnnounceGrownPool();
    void SetWaitingMode(bool isWaiting);
    void OnGotoMainBoardButtonClicked();
    void OnForceSyncButtonClicked();
    void OnEndSyncData();
    void ClaimIfTimeIsOver();
    void TryClaimFinalReward();
    void ShowEndPanel();

    std::vector<Ref<WC26RankProp>> rankPropList;  // ranks 2 to 32
    Ref<WC26RankProp> playerRankProp;             // null while the player's team is first
};
