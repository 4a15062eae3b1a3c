// Presents a decoration step: who wishes for it, what it costs and brings, and how full the star
// box is. Opened with the step's row, a const DecorateItem*. However it is left without a purchase,
// the map's buttons come back.
#pragma once

#include "story/CharacterPortrait.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class ItemPromptBox;
class LocalizedText;
class RectMaskSlider;
class Text;
class UISingleItem;
struct DecorateItem;

class DecorationConfirmMenu : public Popup {
public:
    Ref<Image> portraitBoarderImage;
    Ref<CharacterPortrait> portraitSkeletonRoot;
    Ref<LocalizedText> storyTitleLocalize, decorationTypeLocalize;
    Ref<Image> decorationStepImage;
    std::vector<Ref<UISingleItem>> singleItems;
    // One of the first two is shown, by whether the coins pay for the step.
    Ref<DelayButton> gotoMergeButton, decorateButton, oneClickDecorateButton;
    Ref<Text> costTextOnGoToMergeButton, costText, costText2;
    Ref<SceneObject> starBoxRoot;
    Ref<RectMaskSlider> starBoxSlider;
    Ref<Text> progressText;
    Ref<DelayButton> chestButton;
    Ref<ItemPromptBox> itemPromptBox;
    Ref<Transform> coinBar;
    HAS_FIELDS

    void OnShowInit() override;
    void HideThisForm(const Action<>& closed = {}) override;
    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void ShowStep();
    void ShowStarBox();
    bool IsAffordable() const;
    void OnGotoMergeClicked();
    void OnDecorateClicked();
    void OnOneClickClicked();

    const DecorateItem* decorateItemCache = nullptr;
    ImageSlot stepPicture;
};

// Sends a player who is short of coins to the board.
class DecorationNotEnoughCoinMenu : public Popup {
public:
    Ref<LocalizedText> infoText;
    Ref<DelayButton> gotoMergeButton;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
