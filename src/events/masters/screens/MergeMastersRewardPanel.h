// The end of a round, tap by tap: the player's trophy, the chest of the rank, and what is in it. A
// single item comes without a chest.
#pragma once

#include <vector>

#include "rewards/RewardPanel.h"
#include "ui/MaskToken.h"

class HeadPortrait;
class LocalizedText;
class Skeleton;
class Text;

class MergeMastersRewardPanel : public RewardPanel {
public:
    Ref<Transform> trophyRoot;  // with the portrait, the name and the score
    Ref<Skeleton> trophyAnimation, chestAnimation;
    std::vector<Ref<Transform>> tips;        // for trophy, chest and rewards
    std::vector<Ref<SceneObject>> titleBgs;  // for 1st, 2nd, 3rd and all others
    Ref<HeadPortrait> headPortrait;
    Ref<Text> nameText, scoreText;
    Ref<LocalizedText> rankText;
    Ref<Transform> chestFromRef, chestToRef, chestTo2Ref;
    Ref<DelayButton> Clicker;
    Ref<SceneObject> trophyEffect, chestEffect;
    HAS_FIELDS

    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
    void OnRelease() override;

private:
    enum Stage { Trophy, Chest, Rewards };

    void ShowTrophy(int rank);
    void ShowChest();
    void ShowRewardList();
    void EnterStage(Stage next);
    void AwaitTap();

    Stage stage = Trophy;
    int chestNumber = 0;  // 4 is the winner's, 1 the plainest; 0: none
    Ref<RewardArea> rewardAreaCache;
    Action<> showComplete;
    MaskToken mask;
};
