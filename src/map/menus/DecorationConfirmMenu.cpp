/*
 * Fills the popup for one decoration step and acts on the player's answer. Opening settles which
 * step is meant, picks the button by the player's coins, and fills in the step and the star box;
 * showing slides in the coin counter and may start a tutorial. The action buttons hide the popup
 * first, and go on to the purchase, the one-click question or the hint about missing coins from
 * the callback of that hide. They carry the step along as a pointer to its row. Closing gives up
 * the decoration.
 */
#include "map/menus/DecorationConfirmMenu.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "map/MapTopPanelManager.h"
#include "map/decoration/Decorating.h"
#include "map/decoration/DecorationModel.h"
#include "map/decoration/DecorationOneClickHelper.h"
#include "map/menus/CoinBarSlide.h"
#include "map/menus/OneClickConfirmMenu.h"
#include "merge/fronts/MergeMastersFront.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(DecorationConfirmMenu, Popup, portraitBoarderImage, portraitSkeletonRoot,
                storyTitleLocalize, decorationTypeLocalize, decorationStepImage, singleItems,
                gotoMergeButton, decorateButton, oneClickDecorateButton, costTextOnGoToMergeButton,
                costText, costText2, starBoxRoot, starBoxSlider, progressText, chestButton,
                itemPromptBox, coinBar)
FIELDS_OF_AFTER(DecorationNotEnoughCoinMenu, Popup, infoText, gotoMergeButton)

namespace {
using enum MergeGuideType;

// The tutorial points at the button of these steps.
constexpr std::pair<int, MergeGuideType> Lessons[] = {{1001, MergeGuide_5_3},
                                                      {1002, MergeGuide_6_2},
                                                      {1003, MergeGuide_9_2},
                                                      {1004, MergeGuide_9_4},
                                                      {1006, MergeGuide_12_0_2}};
}  // namespace

void DecorationConfirmMenu::OnOpen(const Value& userData) {
    decorateItemCache = userData.Or<const DecorateItem*>(nullptr);
    // Without a row from the opener, the model's next step is used. That may be null too, and then
    // the step's texts and pictures are left as they are.
    if (!decorateItemCache) decorateItemCache = DecorationModel::Instance().FindNextStep();
    Bind(gotoMergeButton, &DecorationConfirmMenu::OnGotoMergeClicked);
    Bind(decorateButton, &DecorationConfirmMenu::OnDecorateClicked);
    Bind(oneClickDecorateButton, &DecorationConfirmMenu::OnOneClickClicked);
    gotoMergeButton->GetObject().SetActive(!IsAffordable());
    decorateButton->GetObject().SetActive(IsAffordable());
    oneClickDecorateButton->GetObject().SetActive(false);
    if (decorateItemCache) ShowStep();
    ShowStarBox();
}

// Exactly the price is enough: 500 coins pay for a step of 500. No step counts as not affordable,
// so a true result also means that decorateItemCache may be dereferenced.
bool DecorationConfirmMenu::IsAffordable() const {
    return decorateItemCache && GameManager::PlayerData->GetCoinNum() >= decorateItemCache->Price();
}

void DecorationConfirmMenu::ShowStep() {
    const DecorateItem& step = *decorateItemCache;
    CharacterPortrait& portrait = *portraitSkeletonRoot;
    // The load is added to Loads() while the callback is being made, before Load is called, and is
    // reported done only after the expression has started. The portrait would otherwise count as
    // ready without its animation.
    portrait.Load(step.CharacterID, On(Showing(), [&portrait, &step, done = Loads().Add()] {
                      portrait.PlayLooped(step.CharacterExpression);
                      done();
                  }));
    // Everyone but the heroine is mirrored by a negative horizontal scale.
    portrait.GetTransform().SetScale(
        {step.CharacterID == CharacterPortrait::Heroine ? 1.0f : -1.0f, 1});
    portraitBoarderImage->SetColour(CharacterPortrait::ColourOf(step.CharacterID));

    storyTitleLocalize->SetTerm(step.StoryTitleTerm);
    decorationTypeLocalize->SetTerm(Format("UI.DecorationConfirm.ActionType_{0}", step.IconType));
    stepPicture.Load(*decorationStepImage, Format("DecorationType{0}", step.IconType), {}, false);

    FillSlots(singleItems, step.RewardItemDataList());
    costText->SetText(std::to_string(step.Price()));
    costTextOnGoToMergeButton->SetText(std::to_string(step.Price()));
    costText2->SetText(std::to_string(DecorationOneClickHelper::GetOneClickCost(step)));
}

// With no current star box the whole group is hidden and the rest is skipped, so the slider, text
// and chest button are set up only when there is a box to describe.
void DecorationConfirmMenu::ShowStarBox() {
    const DecorationModel& model = DecorationModel::Instance();
    const auto box = model.GetStarTreasureBox(model.GetStarTreasureBoxIndex());
    starBoxRoot->SetActive(box.has_value());
    if (!box) return;

    const int stars = model.GetStarTreasureBoxProgress();
    // The divisor is at least 1, so a box that asks for 0 stars cannot cause a division by zero.
    // With 3 stars of 8 the slider stands at 0.375 and the text reads 3/8.
    starBoxSlider->SetValue(static_cast<float>(stars) / static_cast<float>(std::max(box->star, 1)));
    progressText->SetText(Format("{0}/{1}", stars, box->star));
    // The handler keeps its own copy of the rewards, because `box` is gone when this method
    // returns and the tap comes later.
    Bind(chestButton, On(Showing(), [this, rewards = box->rewards] {
             itemPromptBox->Init(rewards);
             itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                          chestButton->GetTransform().GetPosition());
             itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(20);
         }));
}

void DecorationConfirmMenu::OnShowInit() {
    Popup::OnShowInit();
    Showing().Own(CoinBarSlide::In(*coinBar));
    // This also guards the loop below, which reads the step's ID without a check of its own. The
    // lessons point at decorateButton, which is hidden when the coins fall short.
    if (!IsAffordable()) return;
    for (const auto& [stepId, lesson] : Lessons) {
        if (stepId != decorateItemCache->ID) continue;
        TutorialFront::Get().CheckAndShow(lesson, {.at = &decorateButton->GetTransform()});
    }
}

// Overridden so that the coin counter leaves on every path that hides the popup through this
// method, whether by closing or by one of the buttons.
void DecorationConfirmMenu::HideThisForm(const Action<>& closed) {
    Showing().Own(CoinBarSlide::Out(*coinBar));
    Popup::HideThisForm(closed);
}

void DecorationConfirmMenu::OnRelease() {
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    portraitSkeletonRoot->Release();
    stepPicture.Release();
    for (auto& item : singleItems) item->OnRelease();
    Popup::OnRelease();
}

void DecorationConfirmMenu::OnCloseClicked() {
    Decorating::GiveUp();
    HideThisForm();
}

// The hint about missing coins is opened from the callback of the hide, so it does not come up
// over this popup.
void DecorationConfirmMenu::OnGotoMergeClicked() {
    Dusk::AwaitAfter(*this);
    HideThisForm([] {
        GameManager::UI->ShowUIFormWithGlobalMask<DecorationNotEnoughCoinMenu>(
            {}, [] { Decorating::GiveUp(); });
    });
}

// The fingers go at once, while the lessons count as finished only in the callback after the hide,
// just before the decoration begins. All lessons are handled, whichever step this is. The button
// is active only if the step was affordable at opening, so there is a step to dereference.
void DecorationConfirmMenu::OnDecorateClicked() {
    for (const auto& [stepId, lesson] : Lessons) TutorialFront::Get().HideFinger(lesson);
    HideThisForm(Always([step = decorateItemCache] {
        for (const auto& [stepId, lesson] : Lessons) TutorialFront::Get().Finish(lesson);
        Decorating::Begin(*step);
    }));
}

void DecorationConfirmMenu::OnOneClickClicked() {
    if (!decorateItemCache) return;
    Dusk::AwaitAfter(*this);
    // The pointer is copied into the callback, which therefore does not reach back into this menu
    // for its step.
    HideThisForm(Always([step = decorateItemCache] {
        Json::Object parameters = OneClickConfirmMenu::AnalyticsOf(*step);
        parameters.emplace_back("CoinConsume", DecorationOneClickHelper::GetOneClickCost(*step));
        GameManager::Firebase->RecordMessageByEvent("DecorateItem_AllCompleted", parameters);
        GameManager::UI->ShowUIFormWithGlobalMask<OneClickConfirmMenu>(
            {}, [] { Decorating::GiveUp(); }, step);
    }));
}

// ---- Short of coins

// The buttons come back in any case, since a busy map may refuse to open the board.
void DecorationNotEnoughCoinMenu::OnOpen(const Value&) {
    // The text differs for a player who has a current Merge Masters round.
    const bool isInGuild = MergeMastersFront::Get().MergeMastersRound().has_value();
    infoText->SetTerm(isInGuild ? "UI.Decoration.NeedCoins_Alt" : "UI.Decoration.NeedCoins");
    Bind(gotoMergeButton, On(Showing(), [this] {
             GameManager::UI->HideUIForm(this);
             Decorating::GiveUp();
             // The map's panel may not exist, and then the popup just closes.
             if (auto* map = MapTopPanelManager::Find()) map->OnMergeBtnClicked(true);
         }));
}

void DecorationNotEnoughCoinMenu::OnCloseClicked() {
    Decorating::GiveUp();
    HideThisForm();
}
