// The reward panels of a full set and of a full album.
#pragma once

#include "cards/widgets/AlbumWidgets.h"
#include "cards/widgets/UISingleCard.h"
#include "rewards/RewardArea.h"
#include "rewards/RewardPanel.h"

// What they celebrate stands under `titleText`, and so leaves with the claim.
class AlbumRewardPanel : public RewardPanel {
public:
    Ref<RewardArea> rewardArea;
    Ref<SceneObject> fireCrackParticle;
    Ref<Transform> hero;  // shrinks away with the claim; may be missing
    float heroLeavesIn = 0.2f;
    HAS_FIELDS

    RewardArea* CustomRewardArea() override { return rewardArea.Get(); }
    bool BlockBoardInteraction() const override { return true; }
    void OnShow(RewardArea& area, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;

protected:
    // Plays what comes before the rewards, and then runs `showRewards`.
    virtual void PlayIntro(Action<> showRewards) = 0;
};

// The set's cards fan out under its name.
class CardSetFinishRewardPanel : public AlbumRewardPanel {
public:
    Ref<CardSetHeader> header;
    Ref<Transform> cardRoot;  // its first child is the sample
    Ref<SceneObject> crackParticle;
    std::vector<Ref<Transform>> showAnimSequence;
    HAS_FIELDS

    void OnInit(bool autoGetReward) override;

protected:
    void PlayIntro(Action<> showRewards) override;

private:
    void AnimateCards();
    std::vector<Ref<UISingleCard>> cardList;
    TimedEffect burst;
};

// For seasons without upgrades: a scroll unrolls and a thumb goes up.
class CardAllFinishRewardPanel : public AlbumRewardPanel {
public:
    Ref<Skeleton> scrollSkeleton, thumbUpSkeleton;
    Ref<Transform> allCollectionCompletedGO, textOnScroll;
    HAS_FIELDS

protected:
    void PlayIntro(Action<> showRewards) override;
};

// The album closes, and shows the cover of the level that comes next.
class CardAllFinishRewardPanelv2 : public AlbumRewardPanel {
public:
    Ref<Skeleton> bookSkeleton;
    Ref<Transform> allCompleted, cardgroupRewardInfoGO;  // the banner, and what the rewards are for
    HAS_FIELDS

protected:
    void PlayIntro(Action<> showRewards) override;
};
