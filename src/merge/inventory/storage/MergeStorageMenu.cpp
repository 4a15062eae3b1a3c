/*
 * Opens, runs and closes the storage's screen around its pages. OnInit wires buttons and events;
 * OnShowInit brings the model in order first and then builds the page from it, and OnShow
 * refreshes the buttons once more. The Refresh methods read player and model data afresh, so
 * events, popups and landing cards can call them at any time in a showing. OnRelease resets the
 * board, the countdown and the effects, so that nothing of one showing is left for the next.
 */
#include "merge/inventory/storage/MergeStorageMenu.h"

#include "engine/base/Format.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/assets/SceneComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/fronts/StoragePack.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/inventory/storage/MergeStorageBottomBar.h"
#include "merge/inventory/storage/MergeStorageLayoutController.h"
#include "merge/inventory/storage/StorageBehaviours.h"
#include "merge/inventory/storage/board/MergeStorageChessBoard.h"
#include "merge/inventory/storage/board/MergeStoragePropsManager.h"
#include "merge/inventory/storage/generators/MergeGeneratorStoragePage.h"
#include "merge/inventory/storage/generators/MergeStorageAutoRecyclePanel.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/confirm/AutoMergeMenu.h"
#include "merge/ui/routes/MergeItemInfoMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/ShopFront.h"
#include "player/fronts/TutorialFront.h"
#include "services/language/LocalizedText.h"
#include "tables/GameConfig.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/forms/MeetAs.h"
#include "ui/popups/FlowForms.h"
#include "ui/widgets/countdown/CountdownTimer.h"

FIELDS_OF(MergeStorageIndexButton, button, selectedImage, indexText | MayBeMissing, targetIndex)
FIELDS_OF_AFTER(MergeStorageMenu, UIForm, storageLayout, chessBoard, storageBoard,
                generatorStoragePage, bottomBar, titleLocale, indexButtonList,
                generatorStorageTabRedPoint, leftButton, rightButton, normalPageRoot,
                specialPageDescRoot, generatorStorageDescRoot, storageNumText,
                acceleratePropNumText, acceleratePropReceiver, acceleratePropInfoButton, sortButton,
                autoMergeButton, autoMergeOnRoot, autoMergeOffRoot, packButton, packButtonParticle,
                countDownTimerOnPackButton, topRightShopButton, mainBoardButton, quitButton,
                redPointOnShopButton, redPointOnQuitButton, receiver, propsSortingTmpRoot, vortex,
                vortextEffectTransBack, explosionParticle)

void RegisterStorage() {
    Scene::Register<StorageButtonDropReceiver, StorageMenuBoardButtonDropReceiver>();
    Scene::Register<MergeStorageMenu, MergeStorageIndexButton, MergeStorageBottomBar,
                    MergeStorageLayoutController>();
    Scene::Register<MergeStorageChessBoard, MergeStorageChessBoardGenerator, MergeStorageSquare,
                    MergeStoragePropsManager, MergeStorageProp, MergeStorageLockedProp,
                    MergeStorageLockedPropBreakEffect>();
    Scene::Register<MergeGeneratorStoragePage, MergeGeneratorStorageSeriesButton,
                    MergeGeneratorStorageMaterialSlot, MergeStorageAutoRecyclePanel>();
}

namespace {
constexpr const char* ShopMenu = "MergeShopMenu";

bool HoldsMaterials(bool ofGenerators) {
    return std::ranges::any_of(MergeModel::Instance().GetVisibleGeneratorStorage(ofGenerators),
                               &MergeGeneratorStorageData::HasMaterials);
}

void OpenShop() {
    // The shop is opened by its name and known only through IShopForm; a form that is not one just
    // opens, without the focus on the free reward.
    GameManager::UI->ShowUIFormWithGlobalMask(ShopMenu, [](UIForm& form) {
        if (auto* shop = MeetAs<IShopForm>(form)) shop->ExternalFocusOnFreeReward();
    });
}

void ExplainSpeedUpCards() {
    GameManager::UI->ShowUIFormWithGlobalMask<MergeItemInfoMenu>(
        {}, {}, MergeItemData::AccelerateItemData(1));
}
}  // namespace

// ---- Opening

void MergeStorageMenu::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(Showing(), [this](const CommonEventArgs& event) { OnCommonEvent(event); }));
    GameManager::Event->Subscribe<CoinNumChangeEventArgs>(
        On(Showing(), [this] { RefreshButtons(); }));
    BindButtons();
    // The board is handed SaveRecentPage as a callback: it knows its squares, while the menu knows
    // which slots they stand for.
    storageBoard->OnInit(*receiver, On(this, &MergeStorageMenu::SaveRecentPage));
    CenterForm::OnInit(group, ready, userData);
}

void MergeStorageMenu::BindButtons() {
    // The neighbour is worked out at the tap, as recentPage changes between taps.
    leftButton->OnInit(On(Showing(), [this] { ExternalSetRecentPage(pages.LeftOf(recentPage)); }));
    rightButton->OnInit(
        On(Showing(), [this] { ExternalSetRecentPage(pages.RightOf(recentPage)); }));
    for (auto& tab : indexButtonList) {
        // Copied by value for the handler; the page with index 0 is labelled 1.
        const int page = tab->targetIndex;
        tab->button->OnInit(On(Showing(), [=, this] { ExternalSetRecentPage(page); }));
        if (tab->indexText) tab->indexText->SetText(std::to_string(page + 1));
    }
    sortButton->OnInit(On(Showing(), [this] { OnSortButtonClicked(); }));
    autoMergeButton->OnInit(On(Showing(), [this] { OnAutoMergeButtonClicked(); }));
    mainBoardButton->OnInit(On(Showing(), [this] { OnMainBoardButtonClicked(); }));
    quitButton->OnInit(On(Showing(), [this] { OnQuitButtonClicked(); }));
    acceleratePropInfoButton->OnInit([] { ExplainSpeedUpCards(); });
    acceleratePropReceiver->RegisterOnFlyEndCallback(On(Showing(), [this] { RefreshButtons(); }));
    topRightShopButton->OnInit([] { OpenShop(); });
    packButton->OnInit([] { StoragePack::Get().ShowPopUp(); });
}

void MergeStorageMenu::OnShowInit() {
    CenterForm::OnShowInit();
    MergeModel& model = MergeModel::Instance();
    // Merging comes before compacting so that the slots it empties are closed up too, and both
    // come before ShowPage, which reads the slots.
    model.TriggerAutoMerge();
    model.CompactStorage();
    // The main board's button counts the slots in use.
    GameManager::Event->Fire(CommonEventType::StorageNumChangeEvent);

    // Props and ice are put where the squares are.
    storageLayout->RefreshBeforeShow();
    // Set before CalculateMaxPageNum, whose RefreshTabs marks the tab and arrows by it.
    recentPage = 0;
    CalculateMaxPageNum();
    ShowPage();
    // Only now is there ice to break: ShowPage has just put it on the new slots, using the same
    // count that this call marks as done.
    AnimateAllNeedAnimateStorageSlot();
    RefreshCounts();
    SoundExtension::PlayAudio("SFX_OpenStorageMenu");
    TutorialFront::Get().TriggerPointShopButton(topRightShopButton->GetTransform());

    // Due with two free slots or fewer: at a capacity of 20, from 18 in use. It precedes
    // RefreshPackButton, which then shows a pack started here.
    if (model.GetStorageRecentNum() >= model.GetStorageCapacity() - 2)
        StoragePack::Get().TryToTriggerStoragePack();
    RefreshPackButton();
    // Input is masked for the tenth of a second before the guides are checked, under the same
    // reason that Sort uses.
    Showing().Mask(GlobalMaskReason::StorageSortingAnim);
    GameManager::Task->AddDelayTriggerTask(
        0.1f, On(Showing(), [this] {
            Showing().Unmask(GlobalMaskReason::StorageSortingAnim);
            CheckGuidesOnShow();
        }));
}

void MergeStorageMenu::CheckGuidesOnShow() {
    using enum MergeGuideType;
    TutorialFront& guide = TutorialFront::Get();
    // The steps that led here end only now, so that the storage's own take their darkness over.
    for (const MergeGuideType step : {MergeGuide_39_2, MergeGuide_44_1, MergeGuide_52_0})
        guide.Finish(step);
    guide.CheckAndShow(MergeGuide_39_3);
    guide.CheckAndShow(MergeGuide_44_2, {.at = &autoMergeButton->GetTransform()});
    guide.CheckAndShow(MergeGuide_54_1, {.at = &generatorStoragePage->GetTransform()});
    // The step needs a tab to point at, so it is checked only if the special page exists and
    // RefreshTabs has left its tab on.
    for (auto& tab : indexButtonList)
        if (tab->targetIndex == StoragePages::SPECIAL_PAGE_OFFSET && tab->IsActive())
            guide.CheckAndShow(MergeGuide_52_1, {.at = &tab->GetTransform()});
    // The popup gives way to a guide step in progress.
    if (StoragePack::Get().ShowEntrance() && !guide.HasCurrentStep())
        StoragePack::Get().PopUpIfDue();
}

void MergeStorageMenu::OnShow(const ShowAction& shown, const Value& userData) {
    storageLayout->RefreshBeforeShow();
    RefreshButtons();
    CenterForm::OnShow(shown, userData);
}

void MergeStorageMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    CenterForm::OnUpdate(elapseSeconds, realElapseSeconds);
    // Asked each frame so that the lower part settles as soon as the main board's layout is ready.
    storageLayout->Refresh();
    countDownTimerOnPackButton->OnUpdate(elapseSeconds, realElapseSeconds);
}

// ---- What stands around the page

void MergeStorageMenu::RefreshButtons() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    topRightShopButton->GetObject().SetActive(player.ShowShopEntrance() && ShopFront::Get().IsOn());
    redPointOnShopButton->SetActive(player.FreeDailyPropAvailable());
    redPointOnQuitButton->SetActive(
        DecorationRecords::Get().GetOperatingAreaCanDecorateObjectNum() > 0);
    acceleratePropNumText->SetText(std::to_string(player.GetAccelerateItem()));

    const bool mergesByItself = MergeModel::Instance().GetStorageAutoMerge();
    // The level decides whether the key is there at all, the model's setting which of its two
    // faces is on.
    autoMergeButton->GetObject().SetActive(player.GetAnimLevel() >=
                                           GameConfig::UnlockAutoMergeLevel);
    autoMergeOnRoot->SetActive(mergesByItself);
    autoMergeOffRoot->SetActive(!mergesByItself);
}

void MergeStorageMenu::RefreshCounts() {
    const MergeModel& model = MergeModel::Instance();
    storageNumText->SetText(
        Format("{0}/{1}", model.GetStorageRecentNum(), model.GetStorageCapacity()));
    // Both lists are asked, so materials in either one light the point.
    generatorStorageTabRedPoint->SetActive(HoldsMaterials(true) || HoldsMaterials(false));
}

void MergeStorageMenu::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == CommonEventType::ExpandStorageEvent) {
        // More capacity may mean more pages, so the tabs are rebuilt along with the cover and the
        // count. Breaking the ice is left to AnimateAllNeedAnimateStorageSlot.
        CalculateMaxPageNum();
        storageBoard->RefreshUnlockCover();
        RefreshCounts();
    } else if (event.Type == CommonEventType::MergeGeneratorStorageChanged) {
        RefreshCounts();
    }
}

void MergeStorageMenu::OnAutoMergeButtonClicked() {
    // The callback receives the menu and hangs the redraw on its closing, by when the player may
    // have changed the setting.
    GameManager::UI->ShowUIFormWithGlobalMask<AutoMergeMenu>(On(Showing(), [this](UIForm& menu) {
        menu.onHideCompleteAction.Append(On(Showing(), [this] { RefreshButtons(); }));
    }));
}

// ---- The storage pack

void MergeStorageMenu::RefreshPackButton() {
    const StoragePack& pack = StoragePack::Get();
    packButton->GetObject().SetActive(pack.ShowEntrance());
    // Reset before the early return: a hidden button keeps no countdown, and a second call, after
    // a purchase, does not start on top of the first.
    countDownTimerOnPackButton->OnReset();
    if (!pack.ShowEntrance()) return;
    // A pack that runs out while the screen is open takes its button away.
    countDownTimerOnPackButton->CountdownOver.Add(
        On(Showing(), [this] { packButton->GetObject().SetActive(false); }));
    countDownTimerOnPackButton->StartCountdown(pack.GetPackEndTimeStamp());
}

void MergeStorageMenu::PlayPackButtonAbsorbFeedback() {
    if (!packButton->IsActive()) return;
    PlayEffect(packButtonParticle.Get());
    Transform& button = packButton->GetTransform();
    // A bounce still running is stopped first, so that two do not pull at the scale. A full one
    // takes 0.4333 seconds and ends at 1.
    Motion::Kill(button);
    Sequence(button)
        .Append(Motion::Scale(button, 1.14f, 0.2f).Ease(Ease::OutBack))
        .Append(Motion::Scale(button, 1, 0.2333f));
}

// Only the cover changes at this point; the ice, the button and the counts wait for the second
// part.
void MergeStorageMenu::AfterStoragePackBought() {
    storageBoard->RefreshUnlockCover();
}

void MergeStorageMenu::AfterStoragePackBoughtPart2() {
    RefreshPackButton();
    AnimateAllNeedAnimateStorageSlot();
    storageBoard->RefreshUnlockCover();
    RefreshCounts();
}

// ---- Leaving

void MergeStorageMenu::OnMainBoardButtonClicked() {
    // Escape ends here too, so neither way leaves the screen during this step.
    if (TutorialFront::Get().IsIn(MergeGuideType::MergeGuide_39_3)) return;
    GameManager::UI->HideUIForm(this, [] { MergeGeneratorStorageSettlementBehaviour::Settle(); });
    SoundExtension::PlayAudio("SFX_CloseStorageMenu");
}

void MergeStorageMenu::OnQuitButtonClicked() {
    // The main board goes first: uncovered for a moment, it would begin its popups.
    GameManager::UI->HideUIForm<MergeMainBoard>();
    GameManager::UI->HideUIForm(this);
    SoundExtension::PlayAreaMusic();
    ++GameManager::Scene->GameToMapTimes;
    SoundExtension::PlayAudio("SFX_CloseStorageMenu");
}

void MergeStorageMenu::OnRelease() {
    storageBoard->OnReset();
    generatorStoragePage->Hide();
    countDownTimerOnPackButton->OnReset();
    HideEffect(packButtonParticle.Get());
    HideEffect(explosionParticle.Get());
    // Sorting can be cut off by a release, in which case its own last steps may not get to switch
    // the vortex and the dark layer off; it is done here.
    vortex->GetObject().SetActive(false);
    vortextEffectTransBack->GetObject().SetActive(false);
    CenterForm::OnRelease();
}
