/*
 * Runs the popups around one step of the dress-up: confirming and paying for it, being short of
 * coins, the before and after show, the chest and the end of a chapter. They read the area, its
 * steps and the bought ones from MurmelDressUpModel. The screen's buttons come back through
 * DressUpPopup::OnCloseClicked when a popup is dismissed, while a confirmed step closes without
 * bringing them back. Follow-up forms are opened from the callback of HideThisForm, so one popup
 * is left before the next appears.
 */
#include "story/dressup/DressUpPopupScreens.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "map/menus/CoinBarSlide.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "rewards/RewardManager.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelChooseChapterPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/popups/Dusk.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/prompts/ItemPromptBox.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF_AFTER(MurmelDressUpConfirmMenu, DressUpPopup, titleNameLocalize, stepNameLocalize,
                typeImg, chapterImg, singleItems, decorateButton, gotoMergeButton, costText,
                costTextOnGoToMergeButton, starBoxSlider, chestButton, itemPromptBox, coinBar)
FIELDS_OF_AFTER(MurmelDressUpNotEnoughCoinMenu, DressUpPopup, gotoMergeButton, goForUseMurmelTask,
                goForNotUseMurmelTask)
FIELDS_OF_AFTER(MurmelDressUpActivityIsEndMenu, DressUpPopup, confirmButton)
FIELDS_OF_AFTER(MurmelDressUpAppealMenu, UIForm, mainContentRoot, effects, after, before, clipping,
                blackScreen)
FIELDS_OF_AFTER(MurmelDressUpCompleteMenu, Popup, banner, bunting, figure, chapterLocalize, effects,
                clickToContinueButton)

namespace {
constexpr float FadeSeconds = 0.5f, WipeSeconds = 1.5f, CelebrationSeconds = 3.5f;
constexpr ChestScene Chest{"open", "idle2", 0.65f, -1, ChestTitle::BeforeRewards};

MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

// The figure of the chapter being dressed.
void ShowFigure(Skeleton& figure, int pose) {
    // The area picks the skeleton and the pose its looping clip: area 3 with pose 2 loads "dress3"
    // and plays "idle2".
    figure.Load(Format("dress{0}", Model().GetDressUpOperatingAreaID()));
    figure.PlayClip(Format("idle{0}", pose), true);
}
}  // namespace

void DressUpPopup::OnCloseClicked() {
    // Only this way out brings the buttons back. Code that calls HideThisForm directly must see to
    // them itself where they are needed.
    DressUpScreens::ShowButtons(true);
    HideThisForm();
}

// ---- The confirmation

bool MurmelDressUpConfirmMenu::CanOpen() {
    // OnOpen falls back to this same step and dereferences it, so the menu must not open when
    // there is none.
    return Model().GetNextDressUpStepDataInRecentArea() != nullptr;
}

void MurmelDressUpConfirmMenu::OnOpen(const Value& userData) {
    const DressUpStepData& step = *userData.Or(Model().GetNextDressUpStepDataInRecentArea());
    // A step without a title of its own gets one built from its term: "Hat" becomes
    // "UI.Murmel.Step_Hat".
    stepNameLocalize->SetTerm(step.storyStepTitleTerm.empty() ? "UI.Murmel.Step_" + step.stepTerm
                                                              : step.storyStepTitleTerm);
    typePicture.Load(*typeImg, Format("UIMurmelStepIcon[dressUpTypeIcon_{0}]", step.stepTerm),
                     Loads().Add(), false);
    FillSlots(singleItems, step.RewardItemDataList());
    // Having exactly the cost is enough. Just one of the two buttons is active, and both carry the
    // cost, so the text is right whichever is seen.
    const bool isAffordable = GameManager::PlayerData->GetMurmelCoin() >= step.tokenCost;
    decorateButton->GetObject().SetActive(isAffordable);
    gotoMergeButton->GetObject().SetActive(!isAffordable);
    for (auto& text : {costText, costTextOnGoToMergeButton})
        text->SetText(std::to_string(step.tokenCost));
    Bind(decorateButton, &MurmelDressUpConfirmMenu::OnDecorateClicked);
    Bind(gotoMergeButton, &MurmelDressUpConfirmMenu::OnGotoMergeClicked);
    ShowChapter(step.areaID);
}

void MurmelDressUpConfirmMenu::ShowChapter(int areaID) {
    chapterPicture.Load(*chapterImg, Format("MurmelChapter{0}", areaID), Loads().Add(), false);
    // Both counts are turned into floats first, as whole-number division would show 0 until the
    // chapter is complete: 3 of 8 steps give 0.375.
    starBoxSlider->SetValue(static_cast<float>(Model().BoughtSteps(areaID).size()) /
                            static_cast<float>(Model().GetDressUpSteps(areaID).size()));
    const DressUpAreaData* area = MurmelDressUpModel::GetDressUpArea(areaID);
    // Without a row for the area, the title keeps its term and the chest button stays unbound; the
    // picture and the slider are already set by then.
    if (!area) return;
    titleNameLocalize->SetTerm(area->nameTerm);
    // The handler keeps the pointer to the area's row, so that row has to outlive this showing.
    Bind(chestButton, On(Showing(), [this, area] {
             itemPromptBox->Init(area->RewardList());
             itemPromptBox->ShowPromptBox(PromptBoxShowDirection::Up,
                                          chestButton->GetTransform().GetPosition());
             itemPromptBox->SetTriangleOffsetToMakeBoxInsideScreen(50);
         }));
}

void MurmelDressUpConfirmMenu::OnShowInit() {
    Popup::OnShowInit();
    Showing().Own(CoinBarSlide::In(*coinBar));
}

void MurmelDressUpConfirmMenu::HideThisForm(const Action<>& closed) {
    // Sits in the override so that the coin bar slides out on every path that closes through
    // HideThisForm, be it dismissal, confirmation or the way to the board.
    Showing().Own(CoinBarSlide::Out(*coinBar));
    Popup::HideThisForm(closed);
}

void MurmelDressUpConfirmMenu::OnRelease() {
    itemPromptBox->HidePromptBox();
    itemPromptBox->OnRelease();
    typePicture.Release();
    chapterPicture.Release();
    for (auto& item : singleItems) item->OnRelease();
    Popup::OnRelease();
}

void MurmelDressUpConfirmMenu::OnDecorateClicked() {
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_48_4);
    // Taking the action out of onConfirm leaves null behind, so a second tap cannot confirm the
    // step twice. The action is passed on to run with the closing, and the buttons are not shown
    // here.
    HideThisForm(std::exchange(onConfirm, nullptr));
}

void MurmelDressUpConfirmMenu::OnGotoMergeClicked() {
    Dusk::AwaitAfter(*this);
    // The callback captures nothing of this menu, so it does not depend on the form still being
    // there. What opens next depends on whether coins can still be earned: after the former period
    // the end notice, otherwise the hint about missing coins.
    HideThisForm([] {
        const auto showButtons = [] { DressUpScreens::ShowButtons(true); };
        if (MurmelDressUpModel::IsFormerPeriodOver()) {
            GameManager::UI->ShowUIFormWithGlobalMask<MurmelDressUpActivityIsEndMenu>({},
                                                                                      showButtons);
        } else {
            GameManager::UI->ShowUIFormWithGlobalMask<MurmelDressUpNotEnoughCoinMenu>({},
                                                                                      showButtons);
        }
    });
}

// ---- Short of coins

void MurmelDressUpNotEnoughCoinMenu::OnOpen(const Value&) {
    // The two hints exclude each other: players of the order chain are pointed to it, the others
    // see the text for coins on ordinary orders.
    const bool hasOrders = MergeModel::Instance().GetUseMurmelTask();
    goForUseMurmelTask->SetActive(hasOrders);
    goForNotUseMurmelTask->SetActive(!hasOrders);
    Bind(gotoMergeButton,
         On(Showing(), [this] { HideThisForm([] { DressUpScreens::LeaveToBoard(); }); }));
}

void MurmelDressUpActivityIsEndMenu::OnOpen(const Value&) {
    // Goes through OnCloseClicked rather than HideThisForm, so the buttons of the dress-up return.
    Bind(confirmButton, On(Showing(), [this] { OnCloseClicked(); }));
}

// ---- Before and after

void MurmelDressUpAppealMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // The mask is raised before anything else and held until OnRelease drops it, so it spans the
    // whole show.
    mask.Raise(GlobalMaskReason::MurmelAppealAnim);
    mainContentRoot->SetActive(false);
    effects->SetActive(false);
    blackScreen->SetAlpha(0);
    // The wipe begins at the full width of the content and shrinks to 0 in OnShowInit; the width
    // has to be set before that.
    clipping->SetWidth(mainContentRoot->GetTransform().GetWidth());
    // The user data is the pose after the step, 1 if none is given. The figure before is in pose 1
    // whatever the step was.
    ShowFigure(*after, userData.Or(1));
    ShowFigure(*before, 1);
    UIForm::OnInit(group, ready, userData);
}

void MurmelDressUpAppealMenu::OnShowInit() {
    UIForm::OnShowInit();
    const auto celebrate = [this] {
        effects->SetActive(true);
        SoundExtension::PlayAudio("SFX_DecorationAreaFinished");
    };
    const auto finish = [this] {
        // If an action was left for the end, it runs in place of hiding, and the form stays up
        // under the black screen until something else hides it. The action is emptied before it
        // runs, so it runs once.
        if (!beforeHideAction) return GameManager::UI->HideUIForm(this);
        std::exchange(beforeHideAction, nullptr)();
    };
    // The content is switched on and off sight under full black. The parts add up to 6.5 seconds:
    // 0.5 to black, 0.5 back, 1.5 for the wipe, 3.5 of celebration and 0.5 to black again.
    Showing().Own(
        Sequence(*this)
            .Append(Motion::Fade(*blackScreen, 1, FadeSeconds))
            .Call(On(this, [this] { mainContentRoot->SetActive(true); }))
            .Append(Motion::Fade(*blackScreen, 0, FadeSeconds))
            .Append(Motion::Resize(*clipping, {0, clipping->GetSizeDelta().y}, WipeSeconds)
                        .Ease(Ease::Linear))
            .Call(On(this, celebrate))
            .Wait(CelebrationSeconds)
            .Append(Motion::Fade(*blackScreen, 1, FadeSeconds))
            .OnComplete(On(this, finish)));
}

void MurmelDressUpAppealMenu::OnRelease() {
    mask.Drop();
    UIForm::OnRelease();
}

// ---- The end of a chapter

MurmelDressUpChestRewardPanel::MurmelDressUpChestRewardPanel() : ClaimChestPanel(Chest) {}

void MurmelDressUpChestRewardPanel::OnShow(RewardArea& rewardArea, Action<> onShowComplete) {
    // Listens for the ad only between OnShow and OnHide; the subscription there and the removal in
    // OnHide must name the same object and method to match.
    GameManager::Event->Subscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &MurmelDressUpChestRewardPanel::OnRewardAdEarned));
    ClaimChestPanel::OnShow(rewardArea, std::move(onShowComplete));
}

void MurmelDressUpChestRewardPanel::OnHide(bool quickHide, Action<> onHideComplete,
                                           Action<> onBlackBgHideStart) {
    GameManager::Event->Unsubscribe<RewardAdEarnedRewardEventArgs>(
        On(this, &MurmelDressUpChestRewardPanel::OnRewardAdEarned));
    ClaimChestPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

void MurmelDressUpChestRewardPanel::SetOnClickEvent(Action<> onClick) {
    // The action is kept here because two things can trigger it, a tap or an earned ad reward.
    // Whichever comes first takes it out, so an ad reward that arrives after the tap finds it
    // empty and doubles nothing.
    onClickActionCache = std::move(onClick);
    ClaimChestPanel::SetOnClickEvent(
        On(this, [this] { std::exchange(onClickActionCache, nullptr)(); }));
}

void MurmelDressUpChestRewardPanel::OnRewardAdEarned(const RewardAdEarnedRewardEventArgs& args) {
    const auto* rewardType = args.UserData.As<std::string>();
    // The event is sent for other ads as well, so only the user data "DoubleDecoChest" counts;
    // missing or differently typed data is ignored.
    if (!rewardType || *rewardType != "DoubleDecoChest" || !onClickActionCache) return;
    claimButton->GetObject().SetActive(false);
    GameManager::Firebase->RecordMessageByEvent("Ad_For_DoubleStarBox");
    // Doubling has to precede the click action, which goes on with the claim.
    RewardManager::Instance().DoubleReward();
    std::exchange(onClickActionCache, nullptr)();
}

void MurmelDressUpCompleteMenu::OnOpen(const Value&) {
    const int areaID = Model().GetDressUpOperatingAreaID();
    chapterLocalize->SetParameterValue("0", std::to_string(areaID));
    const auto bought = Model().BoughtSteps(areaID);
    // Shows the pose of the last step in the bought list, or pose 1 when the list is empty.
    ShowFigure(*figure, bought.empty() ? 1 : bought.back()->animID);
    // The figure starts at scale 0 and stays unseen until the banner's "effect" event scales it to
    // 1.2 within 0.2 seconds.
    figure->GetTransform().SetScale(0);
    effects->SetActive(false);
    clickToContinueButton->GetObject().SetActive(false);
    Bind(clickToContinueButton, &MurmelDressUpCompleteMenu::OnCloseClicked);
}

void MurmelDressUpCompleteMenu::OnShowInit() {
    Popup::OnShowInit();
    SoundExtension::PlayAudio("SFX_DecorationAreaFinished");
    banner->PlayClip("active").OnEvent("effect", On(Showing(), [this] {
                                           effects->SetActive(true);
                                           Showing().Own(Motion::Scale(*figure, 1.2f, 0.2f));
                                       }));
    banner->Queue("idle", true);
    PlayThenLoop(*bunting, "active", "idle");
    // The button that ends the screen appears after 3.5 seconds. Until then OnCloseClicked returns
    // at once, so the celebration cannot be cut short by any caller of it.
    Showing().Own(Sequence(*this).Wait(CelebrationSeconds).OnComplete(On(this, [this] {
        clickToContinueButton->GetObject().SetActive(true);
    })));
}

void MurmelDressUpCompleteMenu::OnCloseClicked() {
    if (!clickToContinueButton->GetObject().IsActiveSelf()) return;
    HideThisForm([] {
        // The flag is read once the menu has closed, and the chapter choice follows only if a
        // change of area is still to be shown.
        if (Model().Data.needToShowDressUpChangeAreaAnim)
            GameManager::UI->ShowUIFormWithGlobalMask<MurmelChooseChapterPanel>();
    });
}
