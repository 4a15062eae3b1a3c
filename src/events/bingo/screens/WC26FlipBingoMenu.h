// The screen of the bingo: the current card with its rewards, and the buttons that turn its cells.
//
// A flip starts a sequence (WC26FlipBingoMenuSequence.cpp): the cells turn, full lines light up and
// pay, a cleared card pays its chest, and then the pack's offer, the next card or the end popup
// follows. Each step changes the model first and passes through when it has nothing to do. The same
// steps run when the menu opens, so a sequence that was cut short is finished then.
#pragma once

#include <vector>

#include "engine/assets/AssetRequest.h"
#include "engine/draw/Picture.h"
#include "player/RewardPanelType.h"
#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class GroupAlpha;
class ItemPromptBox;
class LocalizedText;
class RectMaskSlider;
class Text;
class WC26FlipBingoCellView;
class WC26FlipBingoFullClearPictureView;
class WC26FlipBingoGridLayoutBranch;

class WC26FlipBingoTutorial : public ActivityTutorialBase {};

class WC26FlipBingoMenu : public Popup {
public:
    static constexpr const char* FormName = "WC26FlipBingoMenu";

    Ref<LocalizedText> stageIndexLocalize;
    Ref<RectMaskSlider> stageProgressSlider;
    Ref<Text> stageProgressText, tokenCountText;
    Ref<SceneObject> tokenRoot, allDoneText;  // one of them: after the last card tokens buy nothing
    Ref<DelayButton> stageFullClearRewardButton;
    Ref<ItemPromptBox> itemPromptBox;
    // Of each pair one is shown; the disabled one tells what is missing.
    Ref<DelayButton> flipButton, flipButton_Disabled, batchFlipButton, batchFlipButton_Disabled;
    Ref<DelayButton> stagePackPurchaseButton;
    Ref<Text> stagePackPriceText;
    Ref<Transform> stagePackPurchaseRoot;  // around the button, whose own scale answers the finger
    Ref<SceneObject> purchasedMark;
    Ref<Transform> flipBackAreaImg;  // the plate beneath the card
    Ref<GroupAlpha> cardGroup;       // fades between stages
    std::vector<Ref<WC26FlipBingoGridLayoutBranch>> layouts;
    Ref<WC26FlipBingoCellView> cellTemplate;
    Ref<WC26FlipBingoFullClearPictureView> fullClearPictureView;
    HAS_FIELDS

    bool IsBusy() const { return isBusy; }  // a sequence runs

    bool CheckInitComplete() override { return !isPictureLoading; }
    void OnPopUpAnimCompleted() override;
    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

    void ReloadStageFromModel();
    void ClearStage();
    void ApplyLayout();
    void LoadPictureTexture(const std::string& address);
    void RefreshTokenDisplay();
    void RefreshStageProgressDisplay(bool animate);
    void RefreshStagePackPurchaseButton();
    void OnStagePackPurchaseChange();
    void OnStagePackPurchaseButtonClicked();
    void OpenPackLocks();
    void OnStageFullClearRewardButtonClicked();
    bool CanFlip(int count) const;
    void ShowFlipButtons(DelayButton& enabled, DelayButton& disabled, int count);
    void TellWhyNoFlip(const DelayButton& button, int count);

    // The sequence, in its order.
    void Flip(int count);
    void PayLines();
    void ShowLineRewards();
    void PayFullClear();
    void RevealPicture();
    void ShowChest();
    void AdvanceRound();
    void PlayStageTransition();
    void ShowEndMenu();
    void OnEndMenuDismissed();
    void EndSequence();
    void FinishAllStagesCompleteDismiss();

    // Each lets `next` run afterwards, unless the menu was closed meanwhile.
    using Step = void (WC26FlipBingoMenu::*)();
    Action<> Then(Step next);
    void Play(Tween animation, Step next);
    void ShowRewards(RewardPanelType panel, Step next);
    void OfferStagePack(Step next);

    Ref<WC26FlipBingoGridLayoutBranch> card;  // none without a stage that can be shown
    AssetRequest pictureRequest;
    PicturePtr picture;
    bool isPictureLoading = false;
    bool isBusy = false;
};
