// What each level gives: a list with a free reward on the left, and on the right a royal one for
// those who have taken the offer of its area, five levels in a row.
//
// It is also where a level-up happens. With a number as user data it first presents the new level,
// and the player's tap makes that the level which the rest of the game goes by.
//
// Sources by chapter: RoyalPassMainMenu.cpp (the list), ...LevelUp.cpp (the presentation).
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class ItemSlot;
class Particles;
class RoyalPassColumn;
class ScrollArea;
class Skeleton;
class Text;
struct MergeItemData;

class RoyalPassMainMenu : public PopupMenuForm, public ICustomOnEscapeBtnClicked {
public:
    static constexpr int LevelsOfAnArea = 5;

    Ref<ScrollArea> scrollArea;
    Ref<Text> processText, playerLevelText;
    Ref<DelayButton> closeButton;
    // The area in the middle of the list.
    Ref<Text> BPAreaText;
    Ref<DelayButton> activateButtton;
    Ref<SceneObject> activatedRoot;
    Ref<Transform> currentBPAreaRoot;  // the frame around it
    Ref<Transform> guide_7_3_Area;
    // The presentation: a badge with the new level, which then flies to the head of the list.
    Ref<GroupAlpha> rootCG, playerLevelText2CG;
    Ref<SceneObject> animRootObj;
    Ref<Skeleton> animSkeleton;
    Ref<Image> flyImage;
    Ref<Text> playerLevelText2, playerLevelText3;
    Ref<Transform> topImage, flyImageRef, flyMidRef, tapToClaimRoot, levelUpInfo;
    Ref<DelayButton> closeAnimButton;
    Ref<SceneObject> stripeEffect, hitEffect, fireworkEffect, BehindEffect;
    Ref<Particles> shinyEffect;
    Ref<ItemSlot> rewardGetTip;  // a sample
    HAS_FIELDS

    // An area is known by the first level that it shows: 2, 7, 12 ...
    static int AreaOf(int rowLevel) { return (rowLevel - 1) / LevelsOfAnArea * LevelsOfAnArea + 2; }
    bool InAnim() const { return inAnim; }
    RoyalPassColumn* FindColumn(int rowLevel) const;  // none while it is far from sight
    void Refresh();
    void CheckGuide103();  // a free reward has arrived
    // The item floats up from a point of the world, and fades.
    void ShowRoyalRewardGetTip(const MergeItemData& item, Vector2 start, float delay);

    bool IsFullScreen() const override { return false; }
    bool CheckInitComplete() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnReveal() override;
    void OnRelease() override;
    void OnClose() override;
    void OnEscapeBtnClicked() override;

private:
    void FillList(int firstLevel);
    void ShowLevel();
    void OnScroll();
    void RefreshPopupLayout();
    void RefreshCurrentBPArea(bool animate);
    void UpdateBPActivateButtonState();
    void OnActivateButttonClick();
    void CheckGuide();

    void SkipLevelUpAnim();
    void PlayLevelUpAnim1();  // the badge comes
    void PlayLevelUpAnim2();  // and goes

    float popupHeight = 0;  // that the list was laid out for
    int currentBPAreaStartLevel = 0;
    bool inAnim = false;
    bool fromReveal = false;
};
