/*
 * Decides which form answers a lack of energy or diamonds, and leads the player through the
 * download of assets that are still missing. Each flow checks its special cases first, such as an
 * offer, a full piggy bank or a tutorial step, and falls back to the plain menu. Forms are opened
 * by name and then met through the small interfaces of FlowForms.h, so this code does not depend
 * on their classes.
 */
#include "ui/popups/FlowForms.h"

#include "engine/assets/Assets.h"
#include "engine/frame/Device.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/BehaviourRecords.h"
#include "player/fronts/BoardRecords.h"
#include "player/fronts/DecorationRecords.h"
#include "player/fronts/OfferFronts.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"
#include "services/remote/FirebaseComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/MeetAs.h"

namespace {
constexpr auto EnergyGuide = MergeGuideType::MergeGuide_30_1;
constexpr auto FirstLackReported = MergeGuideType::Analytics_First_EnergyNotEnough;
constexpr int LastDecorationArea = 34;

void ReportNoEnergy() {
    const Json::Object stage{
        {"LevelNum", GameManager::PlayerData->GetLevel()},
        {"SingleWaveNum", BoardRecords::Get().GetOrderSingleWaveRewardIndex()}};
    GameManager::Firebase->RecordMessageByEvent("Energy_Not_Enough", stage);
    TutorialFront& guide = TutorialFront::Get();
    // The first lack is reported only after the energy guide is finished, and only once, since it
    // is then marked as finished itself.
    if (!guide.IsFinished(EnergyGuide) || guide.IsFinished(FirstLackReported)) return;
    guide.MarkFinished(FirstLackReported);
    GameManager::Firebase->RecordMessageByEvent("Energy_Not_Enough_FirstTime", stage);
}

// Offered once a day to those who bought energy again and again.
bool OfferMoreEnergy() {
    BehaviourRecords& today = BehaviourRecords::Get();
    const int enough = ABTestManager::RemoteConfig_LowerEnergyDiaPrice_20260409() == 2 ? 5 : 4;
    if (today.GetTodayBuyEnergyTimes() < enough) return false;
    if (today.GetTodayHaveTriggerMoreEnergyPack()) return false;
    // Noted before the popup is shown. If that fails, withoutOffer calls ShowNoEnergyMenu again,
    // and the note keeps it from coming back here; its second false avoids a second report.
    today.TriggerMoreEnergyPack(TimeUtil::GetRecentTimeStampInSeconds());
    GameManager::Event->Fire(CommonEventType::MoreEnergyPackStatusChange);
    const auto withoutOffer = [] { GameManager::UI->ShowNoEnergyMenu(false, false); };
    GameManager::UI->ShowUIFormWithGlobalMask("MoreEnergyPackPopUp", {}, withoutOffer, true);
    return true;
}

void AskForDownload(std::int64_t size, const std::vector<std::string>& assetNames,
                    const Action<>& finished) {
    GameManager::UI->ShowUIForm("DownloadConfirmCancelPopup", Always([=](UIForm& form) {
                                    if (auto* popup = MeetAs<IDownloadForm>(form))
                                        popup->SetDownload(assetNames, finished);
                                }),
                                {}, size);
}
}  // namespace

void GameUIComponent::ShowNoEnergyMenu(bool fromEnergyBarClick, bool recordEvent) {
    // The report comes first, so that it is made even when an offer or a tutorial step replaces
    // the menu.
    if (recordEvent) Safely("report of missing energy", ReportNoEnergy);
    // A tap on the energy bar skips the offer, and below also the tutorial step.
    if (!fromEnergyBarClick && OfferMoreEnergy()) return;

    const BehaviourRecords& today = BehaviourRecords::Get();
    const char* menu = "MergeNoEnergyMenu";
    if (today.GetTodayUseEndlessRewardPanel()) {
        // With index 2 today, link 3 is looked up; when the chain has no such link, the ordinary
        // menu stays chosen.
        const int next = today.GetTodayEndlessEnergyRewardIndex() + 1;
        if (EndlessEnergyFront::Get().HasReward(next)) menu = "EndlessEnergyMenu";
    } else if (!fromEnergyBarClick && !TutorialFront::Get().IsFinished(EnergyGuide)) {
        // When the step does show, it stands in for the menu. When it does not, the menu opens as
        // usual.
        if (TutorialFront::Get().CheckAndShow(MergeGuideType::MergeGuide_30_0)) return;
    }
    ShowUIFormWithGlobalMask(menu, {}, {}, fromEnergyBarClick);
}

void GameUIComponent::JumpToShopIAPTab(ShowAction shown, bool manualGotoDia) {
    // A full bank goes before the shop, unless the player went for diamonds by hand. It gets
    // `shown` to pass on, as the shop has not opened yet.
    if (PiggyBankFront::Get().IsFullState() == 2 && !manualGotoDia) {
        return ShowUIFormWithGlobalMask("PiggyBankPopUp", Always([shown](UIForm& form) {
                                            if (auto* bank = MeetAs<IPiggyBankForm>(form))
                                                bank->SetFromDiaNotEnough(shown);
                                        }));
    }
    ShowUIFormWithGlobalMask("MergeShopMenu", Always([shown](UIForm& form) {
                                 if (auto* shop = MeetAs<IShopForm>(form))
                                     shop->ExternalChangeToIAPTab();
                                 // Runs after the scroll, so the caller meets the shop already at
                                 // the right tab.
                                 shown(form);
                             }));
}

// Returns false only when the next area exists and all its assets are ready. True means that there
// is no further area, or that the download flow has taken over. From area 33 the next is 34, which
// is still allowed; from 34 it would be 35, past the last.
bool GameUIComponent::CheckAndDownloadNextDecorationArea() {
    const DecorationRecords& map = DecorationRecords::Get();
    const int next = map.DecorationAreaID() + 1;
    if (next > LastDecorationArea) return true;
    const auto assets = map.GetAreaAssetNames(next);
    if (assets.empty()) return true;  // the table has no such area
    if (AssetAddressUtils::AreAllReadyToLoad(assets)) return false;
    PopUpDownloadTargetAssetList(
        assets, On(this, [this] { ShowUIFormWithGlobalMask("DecorationNewAreaMenu"); }));
    return true;
}

// Runs `finished` at once when the assets are ready, and otherwise leaves it to the download
// popup. Without network, or when the size query fails, it is not run.
void GameUIComponent::PopUpDownloadTargetAssetList(const std::vector<std::string>& assetNames,
                                                   Action<> finished) {
    if (!Device::NetworkReachable()) return ShowUIFormWithGlobalMask("DownloadFailedPopup");
    if (AssetAddressUtils::AreAllReadyToLoad(assetNames)) return finished();
    // Shared, because the callback may be copied while the query runs; all copies then hold the
    // same token.
    const auto mask = std::make_shared<MaskToken>(GlobalMaskReason::DecorationQueryDownloadSize);
    Assets::GetDownloadSize(
        assetNames, Always([=](std::optional<std::int64_t> size) {
            // Dropped before the cases part, so that no outcome leaves the mask up.
            mask->Drop();
            if (!size) {
                Log::Error("PopUpDownloadTargetAssetList GetDownloadSize failed: {0}",
                           "an asset is unknown");
            } else if (*size > 0) {
                // A positive size means there is something to fetch, so the player is asked first.
                AskForDownload(*size, assetNames, finished);
            } else if (AssetAddressUtils::AreAllReadyToLoad(assetNames)) {
                // Nothing to fetch and all ready: the assets may have arrived while the size was
                // being queried.
                finished();
            } else {
                Log::Error(
                    "Unexpected PopUpDownloadTargetAssetList but downloadSize is 0 and assets not "
                    "ready");
            }
        }));
}
