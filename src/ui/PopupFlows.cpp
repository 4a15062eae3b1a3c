/*
 * Chooses the form that answers a lack of energy, a lack of diamonds or assets that are not yet
 * present. The energy flow tries the offer, then the tutorial, then a popup, and stops at the
 * first that applies. The area check hands its assets to the download flow, which asks for their
 * size behind a mask and bothers the player only when there is something to fetch. What features
 * know is asked through UIFront, so the flows still run on its defaults.
 */
#include "ui/PopupFlows.h"

#include "engine/assets/Assets.h"
#include "engine/frame/Device.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/UIFront.h"

namespace {
constexpr std::int32_t EnergyGuide = 300010;        // the tutorial's step about energy
constexpr std::int32_t FirstLackReported = 7000001;
constexpr int LastDecorationArea = 34;

void Report(const std::string& event) {
    if (!GameManager::Firebase || !GameManager::PlayerData) return;
    GameManager::Firebase->RecordMessageByEvent(
        event, {{"LevelNum", GameManager::PlayerData->GetLevel()},
                {"SingleWaveNum", GameManager::PlayerData->GetOrderSingleWaveRewardIndex()}});
}

void ReportNoEnergy() {
    UIFront& front = UIFront::Get();
    Report("Energy_Not_Enough");
    // The first-time event waits until the energy step is finished. Finishing FirstLackReported
    // here keeps later calls from sending it again.
    if (!front.IsGuideFinished(EnergyGuide) || front.IsGuideFinished(FirstLackReported)) return;
    front.FinishGuide(FirstLackReported);
    Report("Energy_Not_Enough_FirstTime");
}

// Offered once a day to those who bought energy again and again.
bool OfferMoreEnergy() {
    UIFront& front = UIFront::Get();
    // Remote value 2 asks for 5 purchases, any other value for 4: a player with 4 gets the offer
    // with value 1, but not with value 2.
    const int enough = ABTestManager::RemoteConfig_LowerEnergyDiaPrice_20260409() == 2 ? 5 : 4;
    if (front.EnergyPurchases() < enough || front.IsMoreEnergyPackTriggered()) return false;
    // Triggered before the event fires, so that listeners already find the pack begun.
    front.TriggerMoreEnergyPack();
    GameManager::Event->Fire(CommonEventType::MoreEnergyPackStatusChange);
    GameManager::UI->ShowUIFormWithGlobalMask("MoreEnergyPackPopUp", {}, {}, true);
    return true;
}

// True for an empty list too.
bool AreAllReady(const std::vector<std::string>& assetNames) {
    return std::all_of(assetNames.begin(), assetNames.end(), &Assets::IsReady);
}

void AskForDownload(std::int64_t size, const std::vector<std::string>& assetNames,
                    const Action<>& finished) {
    // The size travels as the form's user data; the assets and `finished` are handed over once the
    // form is shown.
    GameManager::UI->ShowUIForm("DownloadConfirmCancelPopup", Always([=](UIForm& form) {
                                    if (auto* popup = dynamic_cast<IDownloadForm*>(&form))
                                        popup->SetDownload(assetNames, finished);
                                }),
                                {}, size);
}
}  // namespace

void GameUIComponent::ShowNoEnergyMenu(bool fromEnergyBarClick, bool recordEvent) {
    UIFront& front = UIFront::Get();
    if (recordEvent) ReportNoEnergy();
    // A tap on the energy bar skips both the offer and the tutorial and goes straight to a menu.
    if (!fromEnergyBarClick && OfferMoreEnergy()) return;
    const bool endless = front.HasUsedEndlessEnergy();
    if (!endless && !fromEnergyBarClick && !front.IsGuideFinished(EnergyGuide)) {
        return front.ShowEnergyTutorial();
    }
    // Endless energy that was used but has no next step leads to MergeNoEnergyMenu, like endless
    // energy that was never used.
    const bool another = endless && front.HasNextEndlessEnergy();
    ShowUIFormWithGlobalMask(another ? "EndlessEnergyMenu" : "MergeNoEnergyMenu", {}, {},
                             fromEnergyBarClick);
}

void GameUIComponent::JumpToShopIAPTab(ShowAction shown, bool manualGotoDia) {
    // A player who goes for diamonds by hand passes a full piggy bank by. Otherwise the bank form
    // receives `shown`, which is not run here.
    if (UIFront::Get().IsPiggyBankFull() && !manualGotoDia) {
        return ShowUIFormWithGlobalMask("PiggyBankPopUp", Always([shown](UIForm& form) {
            if (auto* bank = dynamic_cast<IPiggyBankForm*>(&form)) bank->SetFromDiaNotEnough(shown);
        }));
    }
    ShowUIFormWithGlobalMask("MergeShopMenu", Always([shown](UIForm& form) {
        if (auto* shop = dynamic_cast<IShopForm*>(&form)) shop->ExternalChangeToIAPTab();
        shown(form);
    }));
}

bool GameUIComponent::CheckAndDownloadNextDecorationArea() {
    const UIFront& front = UIFront::Get();
    const int next = front.CurrentDecorationArea() + 1;
    // With area 34 as the current one, next is 35: the answer is true and no download is offered.
    if (next > LastDecorationArea) return true;
    const std::vector<std::string> assets{front.DecorationAreaAsset(next),
                                          front.DecorationObjectAsset(next)};
    if (AreAllReady(assets)) return false;
    // The answer does not wait for the download. DecorationNewAreaMenu opens later, when
    // `finished` runs.
    PopUpDownloadTargetAssetList(
        assets, On(this, [this] { ShowUIFormWithGlobalMask("DecorationNewAreaMenu"); }));
    return true;
}

void GameUIComponent::PopUpDownloadTargetAssetList(const std::vector<std::string>& assetNames,
                                                   Action<> finished) {
    if (!Device::NetworkReachable()) return ShowUIFormWithGlobalMask("DownloadFailedPopup");
    if (AreAllReady(assetNames)) return finished();
    // Shared with the callback, so the mask falls when the size arrives, or with the callback if
    // that is destroyed without having run.
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::DecorationQueryDownloadSize);
    Assets::GetDownloadSize(
        assetNames, Always([=](std::optional<std::int64_t> size) {
            mask->Drop();
            if (!size) {
                Log::Error("PopUpDownloadTargetAssetList GetDownloadSize failed: {0}",
                           "an asset is unknown");
            } else if (*size > 0) {
                AskForDownload(*size, assetNames, finished);
            } else if (AreAllReady(assetNames)) {
                finished();
            } else {
                // Nothing to fetch and yet not ready: this is only logged, and `finished` does not
                // run.
                Log::Error(
                    "Unexpected PopUpDownloadTargetAssetList but downloadSize is 0 and assets not "
                    "ready");
            }
        }));
}
