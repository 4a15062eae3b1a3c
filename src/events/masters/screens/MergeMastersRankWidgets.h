// The parts of the masters' ranking: the podium's places, the rows, and the list that moves them.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class DelayButton;
class HeadPortrait;
class ScrollView;
class Text;
class UISingleItem;

// The chest of that rank was tapped.
using ChestAction = Action<int, const Transform&>;

// The player or a rival: face, name and score, and a button that lists the rank's reward.
class MergeMastersTopThreePlayer : public Component {
public:
    static constexpr int PlayerFrameID = 200001, RivalFrameID = 200002;

    Ref<HeadPortrait> headPortrait;
    Ref<Text> nameText, scoreText;
    Ref<DelayButton> chestButton;
    HAS_FIELDS

    void OnInit(int entrantID, int rank, const ChestAction& onChest);
    virtual void SetRank(int rank) { rankCache = rank; }
    virtual void OnRelease();

private:
    int rankCache = 0;
};

class MergeMastersMainRankProp : public MergeMastersTopThreePlayer {
public:
    Ref<Text> rankText;
    Ref<SceneObject> otherPlayerRoot, mineRoot;
    std::vector<Ref<SceneObject>> rankObjs, chestImgs;  // for 1st, 2nd, 3rd and all others
    Ref<UISingleItem> rewardSingleItem;                 // in place of the chest
    HAS_FIELDS

    void OnInit(int entrantID, int rank, const ChestAction& onChest);
    void SetRank(int rank) override;
    void OnRelease() override;
};

// The whole ranking. While the player's row is out of view, a copy of it sticks to that edge.
class MergeMastersRankList : public Component {
public:
    static constexpr float propHeight = 200;

    Ref<ScrollView> scrollArea;
    Ref<MergeMastersMainRankProp> rankPropTemplate, topPlayerProp, bottomPlayerProp;
    HAS_FIELDS

    void Build(const std::vector<int>& ranking, bool pinsPlayer, const ChestAction& onChest);
    void ScrollToPlayer(bool isAnimated);
    // The player's row travels from the rank of the last visit to its own, past those between.
    Tween PlayRankChange(int fromRank, Action<> arrived);
    void OnRelease();
    void LateInFrame() override;

private:
    MergeMastersMainRankProp& MyRow() const { return *rankPropList[myRank - 1]; }
    void PlaceRowsAround(int fromRank, float travelled);

    std::vector<Ref<MergeMastersMainRankProp>> rankPropList;  // by their present ranks
    int myRank = 0;
    bool isPinning = false;
};
