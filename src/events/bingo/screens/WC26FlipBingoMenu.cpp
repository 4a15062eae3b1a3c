/*
 * Builds the bingo screen from the activity model and keeps its buttons, counters and pack offer
 * in step with it. Opening binds the buttons, listens to the model and loads the stage;
 * ReloadStageFromModel replaces the card, and the sequence calls it again between stages. Flip
 * buttons lead to Flip, which stands with the later steps in WC26FlipBingoMenuSequence.cpp. Both
 * halves share the card, its picture and two flags: isBusy while a sequence runs, and
 * isPictureLoading while the picture is on its way. Either flag holds back a flip.
 */
#include "events/bingo/screens/WC26FlipBingoMenu.h"

#include "engine/assets/Assets.h"
#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "events/bingo/WC26ActivityModel.h"
#include "events/bingo/card/WC26FlipBingoFullClearPictureView.h"
#include "events/bingo/card/WC26FlipBingoGridLayoutBranch.h"
#include "framework/events/EventComponent.h"
#include "player/items/GameExtension.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/countdown/CountdownTimer.h"
#include "ui/widgets/countdown/TimeUp.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(WC26FlipBingoMenu, Popup, stageIndexLocalize, stageProgressSlider,
                stageProgressText, tokenCountText, tokenRoot, allDoneText,
                stageFullClearRewardButton, itemPromptBox, flipButton, flipButton_Disabled,
                batchFlipButton, batchFlipButton_Disabled, stagePackPurchaseButton,
                stagePackPriceText, stagePackPurchaseRoot, purchasedMark, flipBackAreaImg,
                cardGroup, layouts, cellTemplate, fullClearPictureView)

namespace {
constexpr int Batch = WC26ActivityModel::MaxBatchFlipCount;
constexpr float FlipButtonBreathScale = 1.1f, FlipButtonBreathHalfCycle = 0.75f;
constexpr float ProgressSeconds = 0.5f;
constexpr int PromptMargin = 40;

WC26ActivityModel& Model() {
    return WC26ActivityModel::Instance();
}

bool HasTokensFor(int cells) {
    return Model().TokenCount() >= cells * WC26ActivityModel::TokenCostPerFlip;
}

// The breath moves the node around the button, whose own scale answers the finger.
void ShowBreathing(DelayButton& button, bool isShown) {
    // Each token refresh comes through here. Without this return it would start the breath over at
    // scale 1 although nothing had changed.
    if (button.GetObject().IsActiveSelf() == isShown) return;
    button.GetObject().SetActive(isShown);
    Transform& holder = button.GetObject().GetParent()->GetTransform();
    // The loop has no end of its own, so it must be killed before the reset, or it would go on
    // scaling the holder.
    Motion::Kill(holder);
    holder.SetScale(1);
    if (!isShown) return;
    // A full breath is two half cycles: 0.75 s up to 1.1 and 0.75 s back to 1.
    Motion::Scale(holder, FlipButtonBreathScale, FlipButtonBreathHalfCycle)
        .Ease(Ease::InOutQuad)
        .Loops(-1, Loop::Yoyo);
}
}  // namespace

void WC26FlipBingoMenu::OnOpen(const Value&) {
    Bind(flipButton, On(this, [this] { Flip(1); }));
    Bind(batchFlipButton, On(this, [this] { Flip(Batch); }));
    Bind(flipButton_Disabled, On(this, [this] { TellWhyNoFlip(*flipButton_Disabled, 1); }));
    Bind(batchFlipButton_Disabled,
         On(this, [this] { TellWhyNoFlip(*batchFlipButton_Disabled, Batch); }));
    Bind(stagePackPurchaseButton, &WC26FlipBingoMenu::OnStagePackPurchaseButtonClicked);
    Bind(stageFullClearRewardButton, &WC26FlipBingoMenu::OnStageFullClearRewardButtonClicked);
    GameManager::Event->Subscribe<WC26ActivityEventArgs>(
        On(Showing(), [this](const WC26ActivityEventArgs& event) {
            using enum WC26ActivityEventType;
            if (event.Type == TokenCountChange) RefreshTokenDisplay();
            if (event.Type == StagePackPurchaseChange) OnStagePackPurchaseChange();
        }));

    // Comes first because the reload and the countdown below both read the schedule's state.
    Model().EnsureScheduleStartedIfNeeded();
    // A menu closed during a stage transition can leave the group faded out.
    cardGroup->alpha = 1;
    ReloadStageFromModel();
    if (const auto* schedule = Model().Schedule()) CountDownTo(schedule->EndDayTimeStamp());
}

// Enters the sequence at PayLines, as if a flip had just ended. With nothing left to pay, the
// steps fall through to EndSequence, which clears isBusy again.
void WC26FlipBingoMenu::OnPopUpAnimCompleted() {
    // This is also reached after the closing animation, when the root is already inactive.
    const bool isClosing = !cachedTransform->GetObject().IsActiveSelf();
    if (isBusy || isClosing || !card) return;
    isBusy = true;
    PayLines();
}

void WC26FlipBingoMenu::OnTimeOver() {
    ShowTimeIsUp(*countdownTimer);
    RefreshStagePackPurchaseButton();
}

void WC26FlipBingoMenu::OnRelease() {
    // Steps still pending do not run once the menu is closed, so EndSequence cannot clear this.
    // Left set, it would refuse flips at the next opening.
    isBusy = false;
    ClearStage();
    // Ends the endless breath as well as hiding the button, so the next opening finds it inactive
    // and starts afresh.
    ShowBreathing(*flipButton, false);
    ShowBreathing(*batchFlipButton, false);
    itemPromptBox->OnRelease();
    Popup::OnRelease();
}

void WC26FlipBingoMenu::ClearStage() {
    itemPromptBox->HidePromptBox();
    fullClearPictureView->HideImmediate();
    if (card) card->Clear();
    card = nullptr;
    std::exchange(pictureRequest, {}).Release();
    picture = nullptr;
    // The released request will not answer, so the flag is cleared by hand. Otherwise a following
    // stage without a picture could never be flipped.
    isPictureLoading = false;
}

// Where no layout has the model's grid size, card stays empty: the texts and buttons are still
// refreshed, but CanFlip refuses.
void WC26FlipBingoMenu::ReloadStageFromModel() {
    ClearStage();
    for (const auto& layout : layouts)
        if (layout->gridSize == Model().GridSize()) card = layout;
    if (card) {
        ApplyLayout();
        card->Build(*cellTemplate);
        LoadPictureTexture(Model().CurrentStageRow()->pictureTextureAddress);
    }
    // Stages count from 0 and are shown from 1, so stage 2 reads 3. A negative stage means there
    // is none, and the text is hidden.
    stageIndexLocalize->SetParameterValue("0", std::to_string(Model().Stage() + 1));
    stageIndexLocalize->GetObject().SetActive(Model().Stage() >= 0);
    stageFullClearRewardButton->GetObject().SetActive(!Model().FullClearRewardClaimed());
    RefreshStageProgressDisplay(false);
    RefreshStagePackPurchaseButton();
    // Comes last because CanFlip reads card and isPictureLoading. While a picture loads, the
    // disabled buttons show.
    RefreshTokenDisplay();
}

// The pack's button and its mark are as large as the prizes beside them.
void WC26FlipBingoMenu::ApplyLayout() {
    const float scale = FlipBingoGridSize::GetLineRewardItemScale(card->gridSize);
    flipBackAreaImg->SetSize(card->flipBackAreaSize);
    cardGroup->GetTransform().SetAnchoredPosition(card->boardRootAnchor);
    stagePackPurchaseRoot->SetAnchoredPosition(card->stagePackPurchaseAnchor);
    stagePackPurchaseRoot->SetScale(scale);
    purchasedMark->GetTransform().SetAnchoredPosition(card->purchasedMarkAnchor);
    purchasedMark->GetTransform().SetScale(scale);
}

// A load that fails answers too, and one that ClearStage has released does not.
void WC26FlipBingoMenu::LoadPictureTexture(const std::string& address) {
    // Without an address the picture stays empty, and RevealPicture goes straight on to the chest.
    if (address.empty()) return;
    // Set before the request, so that an answer arriving at once would not be overwritten.
    isPictureLoading = true;
    pictureRequest =
        Assets::Load(AssetKind::Picture, address, On(this, [this](const AssetRequest& answer) {
                         isPictureLoading = false;
                         picture = answer.GetPicture();
                         if (picture) card->ApplyPicture(picture);
                         // The flip buttons were waiting for this answer. After a failed load they
                         // open too, and the card is played without its picture.
                         RefreshTokenDisplay();
                     }));
}

void WC26FlipBingoMenu::RefreshTokenDisplay() {
    tokenCountText->SetText(std::to_string(Model().TokenCount()));
    tokenRoot->SetActive(!Model().IsAllStagesComplete());
    allDoneText->SetActive(Model().IsAllStagesComplete());
    ShowFlipButtons(*flipButton, *flipButton_Disabled, 1);
    ShowFlipButtons(*batchFlipButton, *batchFlipButton_Disabled, Batch);
}

// A batch is all or nothing: with 4 cells left a count of 5 fails, however many tokens there are.
bool WC26FlipBingoMenu::CanFlip(int count) const {
    return card && !isPictureLoading && HasTokensFor(count) &&
           Model().GetUnrevealedCellCount() >= count;
}

// While cells remain, one button of the pair shows. On a fully turned card neither does.
void WC26FlipBingoMenu::ShowFlipButtons(DelayButton& enabled, DelayButton& disabled, int count) {
    ShowBreathing(enabled, CanFlip(count));
    disabled.GetObject().SetActive(!CanFlip(count) && Model().GetUnrevealedCellCount() > 0);
}

void WC26FlipBingoMenu::TellWhyNoFlip(const DelayButton& button, int count) {
    // Here neither hint would be true: the flip is only waiting for the sequence or the picture.
    if (isBusy || isPictureLoading) return;
    const Vector2 at = button.GetTransform().GetPosition();
    // Cells first: where too few are left, more tokens would not help.
    if (Model().GetUnrevealedCellCount() < count) {
        UIExtension::ShowWeakHint("UI.WC26.FlipBingo.NotEnoughCellsForBatch", at);
    } else if (!HasTokensFor(count)) {
        UIExtension::ShowWeakHintWithSpriteExtra("WeakHint.Activity.TokenNotEnough_WithSprite", at,
                                                 WC26ActivityModel::Tokens(1));
    }
}

void WC26FlipBingoMenu::RefreshStageProgressDisplay(bool animate) {
    const WC26FlipBingoStage* row = Model().CurrentStageRow();
    const int total = row ? row->CellCount() : 0;
    // With 16 cells and 12 still covered this gives 4, the text 4/16 and a fill of 0.25.
    const int turned = total - Model().GetUnrevealedCellCount();
    const float fill = total > 0 ? static_cast<float>(turned) / static_cast<float>(total) : 0;
    stageProgressText->SetText(Format("{0}/{1}", turned, total));
    // Only growth is animated. An equal or smaller fill, as on a fresh stage, is set at once.
    if (animate && fill > stageProgressSlider->GetValue()) {
        stageProgressSlider->DOValue(fill, ProgressSeconds);
    } else {
        stageProgressSlider->SetValue(fill);
    }
}

void WC26FlipBingoMenu::RefreshStagePackPurchaseButton() {
    const bool isOnOffer = Model().CanPurchaseCurrentStagePack();
    purchasedMark->SetActive(Model().HasPurchasedCurrentStagePack());
    stagePackPurchaseButton->GetObject().SetActive(isOnOffer);
    if (isOnOffer)
        GameExtension::SetPriceFromProduct(*stagePackPriceText,
                                           Model().GetCurrentStagePackProduct());
}

void WC26FlipBingoMenu::OnStagePackPurchaseButtonClicked() {
    // The order matters: while a sequence runs, the pack is not even asked for.
    if (isBusy || !Model().TakeCurrentStagePack()) return;
    // A complete card whose offer could not be shown moves on now.
    isBusy = true;
    ShowRewards(RewardPanelType::DefaultRewardPanel, &WC26FlipBingoMenu::OpenPackLocks);
}

void WC26FlipBingoMenu::OpenPackLocks() {
    if (card) card->lineRewards->PlayPackUnlockAnims();
    // Does not wait for the locks. When no round follows, this ends in EndSequence, which clears
    // the isBusy set by the button.
    AdvanceRound();
}

void WC26FlipBingoMenu::OnStagePackPurchaseChange() {
    RefreshStagePackPurchaseButton();
    if (!card || !Model().HasPurchasedCurrentStagePack()) return;
    if (!isBusy) card->lineRewards->PlayPackUnlockAnims();
    // While the end popup is still to come, the menu stays open for it. Afterwards the last pack
    // was all that was left, so buying it closes the menu.
    const bool hasSeenTheEnd = !Model().ShouldShowFlipBingoAllCompleteEndMenu();
    if (Model().IsAllStagesComplete() && hasSeenTheEnd) FinishAllStagesCompleteDismiss();
}

void WC26FlipBingoMenu::OnStageFullClearRewardButtonClicked() {
    const WC26FlipBingoStage* row = Model().CurrentStageRow();
    if (!row || row->FullClearRewards().empty()) return;
    itemPromptBox->Init(row->FullClearRewards(), true);
    itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                 stageFullClearRewardButton->GetTransform().GetPosition());
    itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(PromptMargin);
}
