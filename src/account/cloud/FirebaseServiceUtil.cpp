#include "account/cloud/FirebaseServiceUtil.h"

#include "account/cloud/CloudDocument.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "framework/core/Log.h"
#include "framework/core/Pauses.h"
#include "framework/core/TimeUtil.h"
#include "framework/util/Settings.h"
#include "player/saves/LivingModels.h"
#include "player/saves/SaveDataUtil.h"
#include "services/account/PlayerLoginModel.h"
#include "services/remote/FirebaseComponent.h"

namespace {
// The stamps of this device's latest uploads, ",1798400000,1798400600,". One that was taken for lost
// may have arrived, and a copy that is fetched while one is on its way may be the one before it:
// neither is another device's. They outlive the run, since the game may end before the answer comes.
constexpr const char* OwnStamps = "CloudSave.OwnStamps";
constexpr std::size_t MostOwnStamps = 100;  // letters
// The minute in which the player left the game the last time.
constexpr const char* LeftAt = "CloudSave.LeftAt";
constexpr double JustBack = 60;  // seconds
// How many damaged models the copy in the cloud has been made without.
constexpr const char* UploadedDamage = "CloudSave.Damaged";

std::string Listed(std::int64_t stamp) {
    return Format(",{0},", stamp);
}

bool IsOwnStamp(std::int64_t stamp) {
    return Preferences::GetText(OwnStamps).find(Listed(stamp)) != std::string::npos;
}

void RememberOwnStamp(std::int64_t stamp) {
    if (IsOwnStamp(stamp)) return;
    std::string stamps = Preferences::GetText(OwnStamps, ",");
    stamps += Listed(stamp).substr(1);
    if (stamps.size() > MostOwnStamps) stamps.erase(0, stamps.find(',', 1));
    Preferences::SetText(OwnStamps, stamps);
}

int CountDamagedModels() {
    for (const ModelKind& kind : AllModels())
        kind.instance();  // reads those that nobody asked for yet
    return static_cast<int>(std::ranges::count_if(
        LivingModels(), [](const SavedModel* model) { return model->WasEverDamaged(); }));
}

// Whether this device has lost something that its own copy in the cloud still holds: its store was
// damaged, or was full when the game ended. Experience and the village only ever grow.
bool HasLostSomething(const SyncAccountDataBriefData& own, const SyncAccountDataBriefData& cloud) {
    return own.playerExp < cloud.playerExp || own.DecorateItemID < cloud.DecorateItemID ||
           CountDamagedModels() > Preferences::GetInt(UploadedDamage);
}
}  // namespace

bool FirebaseServiceUtil::IsSignedIn() const {
    return PlayerLoginModel::Instance().IsBound();
}

// An id with a "/" in it would lead to another player's document.
std::optional<std::string> FirebaseServiceUtil::AllModelDocumentPath() {
    const std::string userID = PlayerLoginModel::Instance().GetUserID();
    const bool isReady = GameManager::Firebase && GameManager::Firebase->IsInitFirebaseApp();
    if (!isReady || userID.empty() || userID.find('/') != std::string::npos) return std::nullopt;
    return "AllUsers/" + userID;
}

// A clock that was moved would make an old save look new. An installation without a time service
// has only the device's clock to go by.
bool FirebaseServiceUtil::IsClockConfirmed() {
    if (TimeUtil::LocalTimeOffsetInSenconds() >= 1) return false;
    return TimeUtil::HasServerTime() || Settings::Get("TimeService").empty();
}

// ---- Uploads

void FirebaseServiceUtil::SaveToServiceInOneDoc(Action<bool> finishAction) {
    waiting.push_back(std::move(finishAction));
    if (!isUploading) UploadForThoseWaiting();
}

void FirebaseServiceUtil::UploadForThoseWaiting() {
    uploading = std::exchange(waiting, {});
    const auto path = AllModelDocumentPath();
    if (!path || !Device::NetworkReachable()) return TellUploaded(false);

    PlayerLoginModel& login = PlayerLoginModel::Instance();
    const std::int64_t oldStamp = login.GetLastSaveDataTime();
    const auto replaced = replaceable.value_or(
        CloudDocument::Stamp({{"TimeStamp", oldStamp ? Json(oldStamp) : Json()}}));
    std::int64_t newStamp = TimeUtil::GetRecentTimeStampInSeconds();
    if (replaced.value == std::to_string(newStamp)) ++newStamp;  // or nobody could tell them apart
    Json::Object document;
    if (!Safely("save for the cloud", [&] { document = CloudDocument::Make(newStamp); }))
        return TellUploaded(false);
    RememberOwnStamp(oldStamp);
    RememberOwnStamp(newStamp);
    login.RecordSaveDataTime(newStamp);
    SaveDataUtil::SaveAll();
    isUploading = true;
    Log::Warning("SaveToService Start!");
    const auto uploaded = CloudDocument::Stamp(document);
    const int damaged = CountDamagedModels();
    Services::Get().documents->Write(*path, std::move(document),
                                     On(this,
                                        [=, this](const ServiceAnswer& answer) {
                                            if (answer.IsDone()) {
                                                replaceable = uploaded;
                                                Preferences::SetInt(UploadedDamage, damaged);
                                            }
                                            OnUploaded(answer, newStamp, oldStamp);
                                        }),
                                     replaced);
}

void FirebaseServiceUtil::OnUploaded(const ServiceAnswer& answer, std::int64_t newStamp,
                                     std::int64_t oldStamp) {
    isUploading = false;
    const bool wasRefused = answer.outcome == Outcome::Cancelled;
    if (answer.IsDone()) {
        Log::Warning("SaveToService is Success");
    } else {
        if (wasRefused)
            Log::Warning("SaveToService is refused: another device has saved meanwhile");
        else
            Log::Error("SaveToService is Fail: {0}", answer.error);
        // Unless another save has come in meanwhile.
        PlayerLoginModel& login = PlayerLoginModel::Instance();
        if (login.GetLastSaveDataTime() == newStamp) login.RecordSaveDataTime(oldStamp);
    }
    if (wasRefused) {  // the next one would be, too
        for (auto& tell : std::exchange(waiting, {})) uploading.push_back(std::move(tell));
        replaceable.reset();
    }
    TellUploaded(answer.IsDone());
    if (wasRefused) return SyncAfterAbsence();
    if (!waiting.empty() && !isUploading) UploadForThoseWaiting();
}

void FirebaseServiceUtil::TellUploaded(bool success) {
    for (auto& tell : std::exchange(uploading, {}))
        Safely("end of an upload", [&] { tell(success); });
}

// ---- Fetching

void FirebaseServiceUtil::GetDataFromServerAsync(Action<> onGetDataComplete, Action<> onFinished) {
    const auto path = AllModelDocumentPath();
    if (isGettingDataAsync || !path || !IsClockConfirmed()) return onFinished();
    isGettingDataAsync = true;
    dictionaryGotCache.reset();
    Services::Get().documents->Read(
        *path,
        On(this, [=, this](const ServiceAnswer& answer, std::optional<Json::Object> document) {
            isGettingDataAsync = false;
            if (answer.IsDone()) {
                Log::Warning("GetServiceData is Success");
                dictionaryGotCache = std::move(document).value_or(Json::Object());
                Safely("copy of the save", onGetDataComplete);
            } else {
                Log::Error("GetServiceModel is Fail: {0}", answer.error);
            }
            onFinished();
        }));
}

void FirebaseServiceUtil::SyncInBackground() {
    GetDataFromServerAsync(On(this, [this] { AnalyzeServerSaveData(false); }), {});
}

// There is no time to compare the copy first, so one is replaced only if it is still the one that
// this run has found to be its own.
void FirebaseServiceUtil::SyncBeforeLeaving() {
    if (!IsJustBack()) {
        Preferences::SetInt(LeftAt, Saturated(TimeUtil::GetRecentTimeStampInSeconds() / 60));
        playedBeforeLeaving = Clock::Time();
    }
    if (replaceable && IsClockConfirmed()) SaveToServiceInOneDoc();
}

void FirebaseServiceUtil::AnalyzeServerSaveData(bool manualSolveConflict, Action<> onFinished) {
    const auto document = std::exchange(dictionaryGotCache, std::nullopt);
    if (!document) return onFinished();
    const auto own = CloudDocument::SummaryOfThisDevice();
    const auto cloud = CloudDocument::ReadSummary(*document);
    const CloudDecision decision = Decide(own, cloud, CloudConflict::Moment::Playing);
    if (decision == CloudDecision::Upload) {
        Log::Warning("AnalyzeServerSaveData => SaveToServiceInOneDoc");
        replaceable = CloudDocument::Stamp(*document);
        SaveToServiceInOneDoc();
    } else if (!manualSolveConflict) {
        Log::Warning("AnalyzeServerSaveData  !manualSolveConflict => DoNothing");
    } else if (decision == CloudDecision::AskPlayer) {
        if (!WasLeftUndecided(cloud)) return AskPlayer(own, *document, onFinished);
    } else {
        return ShowForceUpdate(onFinished);
    }
    onFinished();
}

bool FirebaseServiceUtil::IsJustBack() const {
    return Clock::Time() - playedBeforeLeaving < JustBack;
}

std::int64_t FirebaseServiceUtil::LastPlayed(const SyncAccountDataBriefData& own) const {
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // A run that was killed may have uploaded since.
    const std::int64_t left =
        std::max(Preferences::GetInt(LeftAt) * std::int64_t{60}, own.timeStamp);
    return IsJustBack() && left > 0 ? std::min(left, now) : now;
}

bool FirebaseServiceUtil::WasLeftUndecided(const SyncAccountDataBriefData& cloud) const {
    return cloud.timeStamp == undecidedStamp &&
           SecondsSince(undecidedSince) < TimeUtil::SECONDS_PER_DAY;
}

CloudDecision FirebaseServiceUtil::Decide(const SyncAccountDataBriefData& own,
                                          const SyncAccountDataBriefData& cloud,
                                          CloudConflict::Moment moment) const {
    const bool isFromHere = cloud.timeStamp == own.timeStamp || IsOwnStamp(cloud.timeStamp);
    const bool isOwnCopy = cloud.timeStamp == 0 || (isFromHere && !HasLostSomething(own, cloud));
    const int order = CloudConflict::CheckVersion(own.version, cloud.version);
    const CloudDecision decision = CloudConflict::Decide(order, isOwnCopy, moment);
    if (decision == CloudDecision::UpdateApp)
        Log::Warning("CheckVersion localData.version {0} remoteVersion {1}", own.version,
                     cloud.version);
    if (decision == CloudDecision::AskPlayer)
        Log::Warning("DataConflict serverData.timeStamp {0} localData.timeStamp {1}",
                     cloud.timeStamp, own.timeStamp);
    return decision;
}

bool FirebaseServiceUtil::Restore(const Json::Object& document) {
    const bool restored = Safely("save from the cloud", [&] {
        if (!SaveDataUtil::LoadFromString(CloudDocument::ReadSave(document),
                                          SaveDataUtil::GameTime::Keep,
                                          SaveDataUtil::StoreRest::Delete))
            throw JsonError("the save is damaged");
    });
    if (!restored) return false;
    // From now on the copy is this device's own.
    PlayerLoginModel::Instance().RecordSaveDataTime(CloudDocument::ReadSummary(document).timeStamp);
    replaceable = CloudDocument::Stamp(document);
    return true;
}

void FirebaseServiceUtil::DeleteServiceDataInOneDoc(Action<bool> finishAction) {
    const auto path = AllModelDocumentPath();
    if (!path) return finishAction(false);
    Services::Get().documents->Delete(*path, Always([finishAction](const ServiceAnswer& answer) {
        if (!answer.IsDone()) Log::Error("DeleteServiceData is Fail: {0}", answer.error);
        finishAction(answer.IsDone());
    }));
}
