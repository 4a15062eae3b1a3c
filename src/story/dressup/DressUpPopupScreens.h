// The popups on the way through a step of the dress-up.
#pragma once

#include <vector>

#include "rewards/panels/ChestScreens.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/items/ItemSlot.h"

class ItemPromptBox;
class LocalizedText;
class RectMaskSlider;
class UISingleItem;

// Closing it brings the main panel's buttons back.
class DressUpPopup : public Popup {
protected:
    void OnCloseClicked() override;
};

// Presents a step. Opened with its row, a const DressUpStepData*.
class MurmelDressUpConfirmMenu : public DressUpPopup {
public:
    Ref<LocalizedText> titleNameLocalize, stepNameLocalize;
    Ref<Image> typeImg, chapterImg;
    std::vector<Ref<UISingleItem>> singleItems;
    Ref<DelayButton> decorateButton, gotoMergeButton;  // by whether the coins pay for it
    Ref<Text> costText, costTextOnGoToMergeButton;
    Ref<RectMaskSlider> starBoxSlider;
    Ref<DelayButton> chestButton;
    Ref<ItemPromptBox> itemPromptBox;
    Ref<Transform> coinBar;
    HAS_FIELDS

    Action<> onConfirm;  // runs once the menu has hidden

    void OnShowInit() override;
    void HideThisForm(const Action<>& closed = {}) override;
    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void ShowChapter(int areaID);
    void OnDecorateClicked();
    void OnGotoMergeClicked();

    ImageSlot typePicture, chapterPicture;
};

class MurmelDressUpNotEnoughCoinMenu : public DressUpPopup {
public:
    Ref<DelayButton> gotoMergeButton;
    Ref<SceneObject> goForUseMurmelTask, goForNotUseMurmelTask;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};

// No more coins are to be earned.
class MurmelDressUpActivityIsEndMenu : public DressUpPopup {
public:
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
};

// Wipes the first outfit away to show a new one, whose pose is its user data. It ends in black.
class MurmelDressUpAppealMenu : public UIForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<SceneObject> mainContentRoot, effects;
    Ref<Skeleton> after, before;
    Ref<Transform> clipping;  // holds `before`, and narrows
    Ref<Image> blackScreen;
    HAS_FIELDS

    Action<> beforeHideAction;  // must hide it; without one it hides itself

    MurmelDressUpAppealMenu() { UIType = UIFormType::PopupUI; }
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnShowInit() override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

private:
    MaskToken mask;
};

// Has no button for an ad, but doubles the rewards when the ad for a star box ends meanwhile.
class MurmelDressUpChestRewardPanel : public ClaimChestPanel {
public:
    MurmelDressUpChestRewardPanel();
    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void OnHide(bool quickHide, Action<> onHideComplete, Action<> onBlackBgHideStart) override;
    void SetOnClickEvent(Action<> onClick) override;

private:
    void OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& args);

    Action<> onClickActionCache;
};

// Celebrates a chapter, and leads to the chooser when there is another.
class MurmelDressUpCompleteMenu : public Popup {
public:
    Ref<Skeleton> banner, bunting, figure;
    Ref<LocalizedText> chapterLocalize;
    Ref<SceneObject> effects;
    Ref<DelayButton> clickToContinueButton;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
