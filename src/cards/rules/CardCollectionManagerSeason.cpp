// Which season is current, its skin and pictures, and its one-time popups.
#include "cards/CardCollectionManager.h"
#include "engine/assets/Assets.h"
#include "engine/frame/Device.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/downloads/DownloadEvents.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/util/Skins.h"
#include "framework/util/TypeNames.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tables/GameConfig.h"
#include "tables/tiers/DTPlayerActivityTier.h"
#include "ui/GameUIComponent.h"

namespace {
constexpr int LastLevelWithTutorial = 33;
constexpr const char* CardFacePacks[] = {"CardFace_info16", "CardFace_info17"};
constexpr const char* DefaultCardFace = "CardImage_download";

int Level() {
    return GameManager::PlayerData->GetAnimLevel();
}

const CardCollectionScheduleData* FindSeason(int scheduleID) {
    const auto* table = TableOf<DTCardCollectionSchedule>();
    return table ? table->GetScheduleData(scheduleID) : nullptr;
}

// A season that has been finished once is not due again, even while its dates still run. Otherwise
// the next call of PrepareRecentActivityInfo could start it anew.
const CardCollectionScheduleData* FindDueSeason() {
    const auto* table = TableOf<DTCardCollectionSchedule>();
    const auto* due = table ? table->GetNowSchedule() : nullptr;
    const bool isOver =
        due && CardCollectionModel::Instance().IsScheduleIDEverFinished(due->scheduleID);
    return isOver ? nullptr : due;
}
}  // namespace

// Players without a tier, or without the table, are reported as tier 0.
int CardCollectionManager::TierID() {
    const auto* table = TableOf<DTPlayerActivityTier>();
    const PlayerActivityTier* tier = table ? table->GetTier() : nullptr;
    return tier ? tier->tier : 0;
}

// Needs both a started season and the level for opening. A season can start at the lower preview
// level, so isStarted alone is not enough.
bool CardCollectionManager::IsAvailable() const {
    return isStarted && Level() >= GameConfig::UnlockCardCollectionActivityLevel;
}

// Brings season, isStarted and pools in line with the saved album. A resumed season goes first,
// then the one already saved, and only then a new one from the schedule. Repeated calls are cheap
// once the saved season is loaded.
void CardCollectionManager::PrepareRecentActivityInfo() {
    if (CardCollectionModel::Instance().ResumeSeason()) {
        // Whatever was loaded belongs to the state before the resume. After clearing it, the
        // method calls itself to load the album that is saved now, and deals stars to the current
        // orders last, as that needs a started season.
        ClearCache();
        PrepareRecentActivityInfo();
        return OnGetTasks(GameManager::MergeTask->GetCurrentMergeTaskIds());
    }

    // A saved season takes precedence over the schedule, so it stays loaded after its dates until
    // EndActivity. If its row is gone from the table, nothing is started.
    if (const int saved = Album().scheduleID; saved > 0) {
        if (isStarted && season->scheduleID == saved) return;
        season = FindSeason(saved);
        isStarted = season != nullptr;
        if (!season) return;
        PrepareCardCache(Album().infoID);  // also when the season has another one by now
        return UpdateCardCollectSkin();
    }

    isStarted = false;
    if (Level() < GameConfig::UnlockCardCollectionActivityPreviewLevel) return;
    const CardCollectionScheduleData* due = FindDueSeason();
    // The season is set before it starts, because ShowEntrance needs it for the previews. The skin
    // is renewed only when the row has changed.
    if (std::exchange(season, due) != due) UpdateCardCollectSkin();
    if (!season || !CheckHaveAsset()) return;  // the next call tries again

    CardCollectionModel::Instance().StartActivity(season->scheduleID, season->infoID);
    // Must be set before OnGetTasks, which returns at once while IsAvailable is false.
    isStarted = true;
    PrepareCardCache(season->infoID);
    OnGetTasks(GameManager::MergeTask->GetCurrentMergeTaskIds());
    GameManager::Firebase->RecordMessageByEvent(
        "CardCollectionStartActivity",
        {{"scheduleID", season->scheduleID}, {"infoID", season->infoID}});
}

void CardCollectionManager::PrepareCardCache(int infoID) {
    pools = CardPools(infoID);
    SyncGuaranteedCountersFromDictionary();
}

// With a preview from 100, a start at 200 and an end at 300, the entrance is hidden at 99, shows
// the season preview from 100 through 200, and depends on the level from 201 through 300.
CardCollectionManager::Entrance CardCollectionManager::ShowEntrance() {
    PrepareRecentActivityInfo();
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    if (!season || now < season->PreviewStartMomentTimeStamp()) return Entrance::None;
    if (now <= season->StartMomentTimeStamp()) return Entrance::SeasonPreview;
    if (now > season->EndMomentTimeStamp()) return Entrance::None;
    if (Level() >= GameConfig::UnlockCardCollectionActivityLevel) return Entrance::Open;
    return Level() < GameConfig::UnlockCardCollectionActivityPreviewLevel ? Entrance::None
                                                                          : Entrance::LevelPreview;
}

// Only reports the end and renews the skin. Closing the album is left to EndActivity.
bool CardCollectionManager::CheckActivityEnd() {
    if (!CardCollectionModel::Instance().CheckActivityEnd()) return false;
    UpdateCardCollectSkin();
    return true;
}

// The order matters: packs still owed are opened first, since their cards may fill sets, then the
// rewards are paid. The report reads the schedule id before the model ends the season, and the
// cache is cleared last.
void CardCollectionManager::EndActivity() {
    while (!SpendGuaranteeCardPackToken().empty()) continue;
    PayWhatIsDue();
    GameManager::Firebase->RecordMessageByEvent("CardCollection_End",
                                                {{"ScheduleID", Album().scheduleID}});
    CardCollectionModel::Instance().EndActivity();
    ClearCache();
}

// Forgets only what was loaded. The saved album stays, and PrepareRecentActivityInfo can load it
// again.
void CardCollectionManager::ClearCache() {
    season = nullptr;
    isStarted = false;
    pools = {};
    packInHand = -1;
    pendingFinishGroupID = 0;
}

// ---- One-time popups

bool CardCollectionManager::EverPop(Once popup) const {
    // Above level 33 the tutorial counts as shown, although its flag may never have been set.
    if (popup == Once::Tutorial && Level() > LastLevelWithTutorial) return true;
    return CardCollectionModel::Instance().GetEverPopFlag(static_cast<int>(popup));
}

void CardCollectionManager::SetEverPop(Once popup) {
    CardCollectionModel::Instance().SetEverPopFlag(static_cast<int>(popup));
}

void CardCollectionManager::SetTodayEverPopLevelPreview(bool on) {
    Album().todayPopLevelPreview = on;
    Save();
}

bool CardCollectionManager::HasFinishedEnoughSchedule() const {
    return CardCollectionModel::Instance().HasFinishedEnoughSchedule();
}

// ---- Looks

void CardCollectionManager::UpdateCardCollectSkin() const {
    // Without a loaded season, the saved schedule id still leads to the right skin.
    const CardCollectionScheduleData* row = season ? season : FindSeason(Album().scheduleID);
    if (!row) return;
    Log::Warning("CardCollectionManager UpdateCardCollectSkin called suffix = {0}",
                 row->prefabSuffix);
    // The new suffix is set before the recycled forms are released, so forms built from then on
    // find the new names.
    GameUtility::SetCardCollectActivityNameDic(row->prefabSuffix);
    GameManager::UI->ReleaseAllRecycledUIForm();
}

bool CardCollectionManager::CheckHaveAsset() const {
    // The plain skin is part of the game itself.
    return GetSuffix().empty() || Assets::IsReady("CardCollectionMainMenu" + GetSuffix());
}

void CardCollectionManager::OnDisclosureBtnClicked() const {
    if (HasDisclosurePage()) Device::OpenUrl(season->webPage);
}

// Returns a picture that can be used right away. Until the wanted one is ready, that is the
// default face, and the missing packs are requested on the way.
std::string CardCollectionManager::GetCardName(const std::string& cardImage) {
    if (Assets::IsReady(cardImage)) return cardImage;
    CheckCardFaceAssetAndDownload();
    return DefaultCardFace;
}

void CardCollectionManager::CheckCardFaceAssetAndDownload() {
    // Many cards may ask in a row, so no new round starts while a download of the last one is
    // still open.
    if (downloadingNum > 0) return;
    for (const char* pack : CardFacePacks) {
        // A pack that does not exist or is already here must not be counted, since no event would
        // bring the number down again.
        if (!Assets::Exists(pack) || Assets::IsReady(pack)) continue;
        GameManager::Download->AddDownload(pack);
        ++downloadingNum;
    }
}

void CardCollectionManager::AddDownloadListener() {
    // Success and failure both close a download. After a failure the number can thus return to 0,
    // and the next request for a picture tries again. Other downloads are ignored, and the check
    // for more than 0 keeps the number from going negative when a face pack was requested
    // elsewhere.
    const auto count = [this](const auto& download) {
        if (downloadingNum > 0 && std::ranges::count(CardFacePacks, download.DownloadKey))
            --downloadingNum;
    };
    GameManager::Event->Subscribe<DownloadSuccessEventArgs>(On(this, count));
    GameManager::Event->Subscribe<DownloadFailureEventArgs>(On(this, count));
}
