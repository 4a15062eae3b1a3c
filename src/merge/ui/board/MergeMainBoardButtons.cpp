/*
 * Handles the buttons of the main board's screen, the way back to the map and the swap between two
 * currency bars. InitButtons wires the taps and then brings each button's look up to date through
 * the same refresh methods that can be called again later. Leaving goes through OnQuitButtonClick,
 * which waits for moving props by calling itself again after a delay. A change of day can start
 * the same departure, but only when nothing else occupies the player.
 */
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "framework/assets/SceneComponent.h"
#include "framework/core/Log.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "merge/board/MergeComponent.h"
#include "merge/board/model/MergeModel.h"
#include "merge/inventory/storage/DropReceivers.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/MergeBottomBar.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/ShopFront.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/IMapTopPanel.h"
#include "rewards/RewardManager.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/buttons/DelayButton.h"
#include "ui/forms/MeetAs.h"
#include "ui/forms/UIGroup.h"
#include "ui/popups/FlowForms.h"

namespace {
constexpr const char* ShopMenu = "MergeShopMenu";
// Counted from 0, tries 0 to 5 each wait 0.2 seconds. The seventh call leaves even if props still
// move, after about 1.2 seconds, so the player is never held for good.
constexpr int MostQuitRetries = 5;
constexpr float QuitRetryWait = 0.2f;
constexpr float BarSlideTime = 0.2f;

bool IsInGuideStep(MergeGuideType step) {
    return TutorialFront::Get().IsIn(step);
}
}  // namespace

void MergeMainBoard::InitButtons() {
    shopButton->OnInit(On(this, &MergeMainBoard::OnShopButtonClicked));
    storageButton->OnInit(On(this, &MergeMainBoard::OnStorageButtonClicked));
    dropReceiver->OnInit();
    // Props are handed the drop receiver, not the button that takes the taps.
    propsManager->storageButton = dropReceiver;
    quitButton->OnInit(On(this, &MergeMainBoard::ExternalQuit));
    RefreshShopBtnAndRedpointState();
    RefreshStorageButton();
    RefreshQuitButton();
}

// ---- Shop and storage

void MergeMainBoard::RefreshShopBtnAndRedpointState() {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // Both conditions must hold: the player's own state and the shop's switch.
    shopButton->GetObject().SetActive(player.ShowShopEntrance() && ShopFront::Get().IsOn());
    shopButtonRedPoint->SetActive(player.FreeDailyPropAvailable());
}

void MergeMainBoard::OnShopButtonClicked() {
    // The tap is ignored during this guide step, so the shop cannot open over it.
    if (IsInGuideStep(MergeGuideType::StageComp_S1)) return;
    GameManager::UI->ShowUIFormWithGlobalMask(ShopMenu, [](UIForm& form) {
        // The callback gets a plain form, so the shop's interface is asked for before it is used.
        if (auto* shop = MeetAs<IShopForm>(form)) shop->ExternalFocusOnFreeReward();
    });
}

void MergeMainBoard::RefreshStorageButton() {
    const PlayerDataComponent& player = *GameManager::PlayerData;
    const MergeModel& model = MergeModel::Instance();
    // At level 1 the receiver is hidden; it appears from level 2.
    dropReceiver->GetObject().SetActive(player.GetAnimLevel() > 1);
    // Both halves add the special page to the ordinary storage: 12 props and 3 special ones, in 20
    // and 5 places, read 15/25.
    storageText->SetText(Format(
        "{0}/{1}", player.GetStorageRecentNum() + model.GetCurrentStorageSpecialPagePropNum(),
        player.GetStorageCapacity() + model.GetStorageSpecialPageAvailableNum()));
    redPointOnStorageButton->SetActive(player.GetNeedAnimateStorageSlotNum() > 0);
}

void MergeMainBoard::OnStorageButtonClicked() {
    if (IsInGuideStep(MergeGuideType::MergeGuide_39_1)) return;
    GameManager::UI->ShowUIFormWithGlobalMask<MergeStorageMenu>();
}

// ---- Back to the map

void MergeMainBoard::RefreshQuitButton() {
    redPointOnQuitButton->SetActive(
        DecorationRecords::Get().GetOperatingAreaCanDecorateObjectNum() > 0);
}

// Refuses to leave before guide 2_0 is finished or while a prop is held. If props are still
// moving, it covers the screen, waits and tries again with a higher count.
void MergeMainBoard::OnQuitButtonClick(int retryTimes) {
    if (!TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_2_0)) return;
    // The manager may be absent, in which case nothing can be held.
    if (PropsManager::Instance && PropsManager::Instance->GetCurGrabProp()) return;

    if (!GameManager::Merge->CheckAllPropStatic() && retryTimes <= MostQuitRetries) {
        Log::Warning("CheckAllPropStatic failed ShowGlobalMask retryTimes = {0}", retryTimes);
        Showing().Mask(GlobalMaskReason::OpenUIForm);
        // The callback is tied to this showing of the screen, as the mask is.
        GameManager::Task->AddDelayTriggerTask(QuitRetryWait, On(Showing(), [=, this] {
                                                   Log::Warning("Hide ShowGlobalMask");
                                                   // The mask is lifted before the next try, which puts
                                                   // up its own if it has to wait again. That way each
                                                   // mask has exactly one release.
                                                   Showing().Unmask(GlobalMaskReason::OpenUIForm);
                                                   OnQuitButtonClick(retryTimes + 1);
                                               }));
        return;
    }
    // The bottom bar is told first, while this form is still shown.
    gameBottomBar->OnQuitButtonClick();
    GameManager::UI->HideUIForm("WeakHintMenu");  // its words are about a place on the board
    GameManager::UI->HideUIForm(this);
    SoundExtension::PlayAreaMusic();
    ++GameManager::Scene->GameToMapTimes;
    // The cast gives null when the map's panel is not there or is of another kind, and the reset
    // is then skipped.
    if (auto* map = dynamic_cast<IMapTopPanel*>(GameManager::UI->GetUIForm("MapTopPanelManager")))
        map->ResetProcessPopTimes();
}

// A new day has begun: its sign-in waits on the map.
void MergeMainBoard::CheckNeedToKickPlayerToMainMenu() {
    // A board that is hidden while it loads never answers the map, which waits for it.
    if (IsInitialising()) return;
    Log::Warning("Receive HeartBeatFailedAndPassDay");
    PlayerDataComponent& player = *GameManager::PlayerData;
    // Players below level 3 stay on the board even if a sign-in is due.
    if (!player.NeedPopLogin() || player.GetAnimLevel() < 3) return;
    // A rewarded ad pays on the board that it was begun on.
    const bool isBusy = !GameManager::CurState.empty() || TutorialFront::Get().HasCurrentStep() ||
                        UIGroup::ShownForm(UIFormType::PopupUI) ||
                        UIGroup::ShownForm(UIFormType::CenterAboveUI) ||
                        RewardManager::Instance().CurrentRewardPanel();
    // Nothing is remembered when the player is busy: the check has to be called again to have an
    // effect.
    if (!isBusy && GameManager::UI->IsInMainBoard()) ExternalQuit();
}

// ---- Diamonds or accelerate cards

void MergeMainBoard::SwitchBars(bool toDiamonds) {
    // The flag is set and compared in one step, so asking for the bar that already shows does not
    // restart the slide.
    if (std::exchange(isShowingDiamondBar, toDiamonds) == toDiamonds) return;
    Transform* coming = &daimondBar->GetTransform();
    Transform* going = &accelerateBar->GetTransform();
    if (!toDiamonds) std::swap(coming, going);
    const Vector2 shown = diaOrAcceShowingPositionRef->GetLocalPosition();
    const Vector2 hidden = diaOrAcceHidingPositionRef->GetLocalPosition();
    // Slides still under way are stopped before both bars are set to their starting places.
    // Otherwise an old motion would go on writing positions against the new one.
    Motion::Kill(*coming);
    Motion::Kill(*going);
    coming->SetLocalPosition(hidden);
    going->SetLocalPosition(shown);
    Motion::MoveLocal(*going, hidden, BarSlideTime).Ease(Ease::OutBack);
    // The delay equals the other bar's slide, so this one starts when the place is free; the whole
    // swap takes 0.4 seconds.
    Motion::MoveLocal(*coming, shown, BarSlideTime).Delay(BarSlideTime).Ease(Ease::OutBack);
}
