// The team rank's traffic with the shared database; server/setup.sql says what a server allows.
//
// All answers come on the main thread. Only the function of a transaction runs on a worker: it works
// on copies, and leaves what it found in a shared value that the answer reads.
#include <algorithm>
#include <cctype>
#include <limits>
#include <memory>

#include "engine/base/EngineLog.h"
#include "engine/frame/Device.h"
#include "engine/frame/TimeZone.h"
#include "engine/services/Services.h"
#include "engine/services/Stores.h"
#include "events/kit/ProgressReport.h"
#include "events/kit/contest/Contests.h"
#include "events/teamrank/WC26RankModel.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"
#include "services/account/PlayerLoginModel.h"
#include "services/device/SystemInfoManager.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr std::string_view UsersAddr = "activity/wc26/users/";
constexpr const char* OnlineDataAddr = "activity/wc26/rank";
constexpr const char* PopulationDataAddr = "activity/wc26/population";
constexpr const char* CountryCodesDataAddr = "activity/wc26/country_codes";
constexpr const char* RewardDataAddr = "activity/wc26/reward";
constexpr const char* FinalResultDataAddr = "activity/wc26/final_result";

constexpr float FlushDelay = 0.2f;

RealtimeStore& Database() {
    return *Services::Get().realtime;
}

// The most points that one upload may bring a team, by the seconds since the previous one.
int IncrementCap(std::int64_t elapsedSeconds) {
    constexpr std::int64_t base = 200, perSecond = 5, most = 9000;
    // Clamping first keeps the product from overflowing, whatever the clock says. 60 seconds allow
    // 200 + 5 * 60 = 500 points, 1760 seconds reach the 9000, and a clock set back by 40 seconds
    // or more allows none.
    const std::int64_t elapsed = std::clamp(elapsedSeconds, -most, most);
    return static_cast<int>(std::clamp<std::int64_t>(base + perSecond * elapsed, 0, most));
}

// The first 32 entries of a list; empty unless each is a whole number that fits the type.
template <class Number>
std::vector<Number> TeamNumbers(const Json* value) {
    const Json::List* list = value ? value->AsList() : nullptr;
    // All or nothing: one bad entry, such as 3000000000 for an int, empties the whole list, and
    // Flush then keeps the numbers it had. A longer list is cut, a shorter one refused.
    if (!list || list->size() < WC26RankModel::TeamCount) return {};
    std::vector<Number> numbers;
    for (int team = 0; team < WC26RankModel::TeamCount; ++team) {
        const std::optional<std::int64_t> number = (*list)[team].AsWhole();
        if (!number || !std::in_range<Number>(*number)) return {};
        numbers.push_back(static_cast<Number>(*number));
    }
    return numbers;
}

// -1 when the member is missing or no whole number.
std::int64_t WholeMember(const Json& map, std::string_view name) {
    const Json* member = map.Find(name);
    return member ? member->AsWhole().value_or(-1) : -1;
}

// The player's id and node come from a save, which may be an imported one.
bool IsNodeLetter(char letter) {
    // The cast matters: isalnum is undefined for a negative char, which a byte beyond ASCII can
    // be.
    return std::isalnum(static_cast<unsigned char>(letter)) || letter == '_' || letter == '-';
}

// At least one letter must follow the prefix, and a further slash fails the test, so an accepted
// path names a direct child of the users' node.
bool IsPlayerNode(const std::string& path) {
    return path.size() > UsersAddr.size() && path.starts_with(UsersAddr) &&
           std::all_of(path.begin() + UsersAddr.size(), path.end(), IsNodeLetter);
}

bool Refuse(const std::string& why) {
    Log::Warning("TrySyncData return: {0}", why);
    return false;
}
}  // namespace

// ---- Paths

std::string WC26RankModel::InDatabase(const std::string& path) const {
    // Added at each use and not kept in myDataAddr, where IsPlayerNode would miss its prefix. With
    // debugMode 2, "activity/wc26/rank" becomes "debug/2/activity/wc26/rank".
    return Data.debugMode > 0 ? Format("debug/{0}/{1}", Data.debugMode, path) : path;
}

// A valid node is kept, since the uploaded score and the chosen team lie under it. A new id keeps
// only accepted letters, and the digits at its end prevent an empty one: "ab.c" at a time ending
// in 123456 gives "abc123456".
void WC26RankModel::InitAddr() {
    if (IsPlayerNode(Data.myDataAddr)) return;
    std::string id = PlayerLoginModel::Instance().GetGUIDShort();
    std::erase_if(id, [](char letter) { return !IsNodeLetter(letter); });
    id += std::to_string(TimeUtil::GetRecentTimeStampInMilliSeconds() % 1'000'000);
    Change(Data.myDataAddr, std::string(UsersAddr) + id);
}

const std::string& WC26RankModel::MyDataAddr() {
    InitAddr();
    return Data.myDataAddr;
}

// ---- A pass

bool WC26RankModel::CanTrySyncData() const {
    if (Data.finalResult) return Refuse("FinalResult is valid, you shall use final result");
    if (!GameManager::Firebase->IsInitFirebaseApp())
        return Refuse("the remote services are not initialised");
    if (!Device::NetworkReachable()) return Refuse("Internet not reachable");
    // A pass or a population write is still out; a second pass would mix its answers with the
    // first one's in `received`.
    if (loadingCount != 0) return Refuse(Format("LoadingCount != 0 ({0})", loadingCount));
    if (!RankData()) return Refuse("RankData is null");
    const std::int64_t interval = std::int64_t{RankData()->refreshIntervalInMinutes} * 60;
    if (Contests::Now() - Data.lastRankUpdateTimestamp < interval)
        return Refuse("Refresh interval not reached");
    return true;
}

// Uploads the player's own score, then asks for the shared values. The reads made through Fetch
// are counted, and once the count is back at 0 Flush stores their answers together; the reward is
// read outside the count.
void WC26RankModel::TrySyncData() {
    // A pass that lies ahead was noted by a clock that has been set back since.
    if (Data.lastRankUpdateTimestamp > Contests::Now()) Change(Data.lastRankUpdateTimestamp, 0);
    if (!CanTrySyncData()) return;
    // Must come before the timestamp is renewed below: IncrementCap measures from the previous
    // pass, and would otherwise see about 0 seconds and allow 200 points.
    SyncScoreToOnlineIfNeeded();

    using enum OnFailure;
    Fetch(PopulationDataAddr, &WC26RankModel::TakePopulation, AskAgainAtOnce);
    Fetch(OnlineDataAddr, &WC26RankModel::TakeRank, AskAgainAtOnce);
    // Only while no codes are held does a failure shorten the wait for the next pass; later the
    // old ones still serve.
    Fetch(CountryCodesDataAddr, &WC26RankModel::TakeCountryCodes,
          Data.countryCodes.empty() ? AskAgainAtOnce : KeepWaiting);
    FetchReward();
    Fetch(FinalResultDataAddr, &WC26RankModel::TakeFinalResult, KeepWaiting);

    Change(Data.lastRankUpdateTimestamp, Contests::Now());
    EngineLog::Info("WC26RankModel TrySyncData Requests Sent: LoadingCount: {0}", loadingCount);
}

// Lifts the interval only; the other refusals still hold. After one of those the 0 stays, so the
// next TrySyncData need not wait for the interval either.
void WC26RankModel::ForceSyncData() {
    Change(Data.lastRankUpdateTimestamp, 0);
    TrySyncData();
}

// Gives up on the answers still out. A counted request remembers its generation, so a late answer
// cannot lower a newer pass's count, say from 4 to 3, and bring its flush forward.
void WC26RankModel::ResetLoadingCount() {
    loadingCount = 0;
    ++countGeneration;
}

void WC26RankModel::ClearCache() {
    requests.Retire();
    ResetLoadingCount();
    received = {};
    // Otherwise only Flush lowers this flag, and a flush bound to the retired requests may not
    // run; left true, it would stop FlushPendingData from scheduling another.
    isWaitingForFlush = false;
}

void WC26RankModel::LogFailure(const ServiceAnswer& answer) const {
    Log::Error("{0}, LoadingCount: {1}", answer.error, loadingCount);
}

// ---- Reads

void WC26RankModel::Fetch(const char* path, Take take, OnFailure onFailure) {
    ++loadingCount;
    const auto answered = [=, this, generation = countGeneration](const ServiceAnswer& answer,
                                                                  const Json& value) {
        if (generation != countGeneration) return;
        --loadingCount;
        if (answer.IsDone()) {
            (this->*take)(value);
        } else {
            LogFailure(answer);
            if (onFailure == OnFailure::AskAgainAtOnce) Change(Data.lastRankUpdateTimestamp, 0);
        }
        // Also after a failure, or the values that the other reads brought would stay in
        // `received`.
        FlushPendingData();
    };
    Database().Read(InDatabase(path), On(requests, answered));
}

// Uncounted, so a slow reward holds up neither the flush nor the next pass. The value goes
// straight into Data, and a negative or unreadable one leaves the old number.
void WC26RankModel::FetchReward() {
    const auto answered = [this](const ServiceAnswer& answer, const Json& value) {
        if (!answer.IsDone()) return LogFailure(answer);
        const std::int64_t pool = value.AsWhole().value_or(-1);
        if (pool < 0) return;
        Data.rewardNumber = pool;
        EngineLog::Info("Get Reward Success: {0}, LoadingCount: {1}", pool, loadingCount);
    };
    Database().Read(InDatabase(RewardDataAddr), On(requests, answered));
}

void WC26RankModel::TakePopulation(const Json& value) {
    received.populationList = TeamNumbers<int>(&value);
    if (!received.populationList.empty())
        EngineLog::Info("Get Population Success, LoadingCount: {0}", loadingCount);
}

void WC26RankModel::TakeRank(const Json& value) {
    received.savedScoreList = TeamNumbers<std::int64_t>(&value);
    if (!received.savedScoreList.empty())
        EngineLog::Info("Get Rank Success, LoadingCount: {0}", loadingCount);
}

void WC26RankModel::TakeCountryCodes(const Json& value) {
    const Json::List* codes = value.AsList();
    if (!codes || codes->size() != TeamCount)
        return EngineLog::Info("Get CountryCodes Fail , No Online Data, LoadingCount: {0}",
                               loadingCount);
    received.countryCodes.clear();
    // An entry that is no text still takes its place, as an empty code, so that each index remains
    // that of its team.
    for (const Json& code : *codes)
        received.countryCodes.push_back(code.AsText() ? *code.AsText() : "");
    EngineLog::Info("Get CountryCodes Success, LoadingCount: {0}", loadingCount);
}

void WC26RankModel::TakeFinalResult(const Json& value) {
    if (WholeMember(value, "finalResultIsVaild") != 1) return;
    WC26RankFinalResult result{
        .finalResultIsVaild = 1,
        .populationList = TeamNumbers<int>(value.Find("populationList")),
        .savedScoreList = TeamNumbers<std::int64_t>(value.Find("savedScoreList")),
        .rewardSingle = WholeMember(value, "rewardSingle"),
        .rewardTotal = WholeMember(value, "rewardTotal")};
    if (!result.IsInRange()) return Log::Error("The team rank's final result is out of range");
    received.finalResult = std::make_shared<WC26RankFinalResult>(std::move(result));
    EngineLog::Info("Get FinalResult Success, LoadingCount: {0}", loadingCount);
}

// Acts on the answer that brings the count to 0, and schedules one flush at a time. Flush does not
// check the count again: an answer that arrives during the delay is taken along, a later one gets
// a flush of its own.
void WC26RankModel::FlushPendingData() {
    if (loadingCount != 0 || isWaitingForFlush) return;
    isWaitingForFlush = true;
    GameManager::Task->AddDelayTriggerTask(FlushDelay, On(requests, [this] { Flush(); }));
}

void WC26RankModel::Flush() {
    isWaitingForFlush = false;
    Received news = std::exchange(received, {});
    // The final lists replace those just read, and are copied before the result is moved from. A
    // result that Data already holds stays.
    if (news.finalResult) {
        news.populationList = news.finalResult->populationList;
        news.savedScoreList = news.finalResult->savedScoreList;
        if (!Data.finalResult) Data.finalResult = std::move(news.finalResult);
    }
    bool hasNews = false;
    // Empty stands for not asked, failed or malformed, and must not wipe what is kept.
    const auto take = [&](auto& kept, auto& fetched) {
        if (fetched.empty()) return;
        kept = std::move(fetched);
        hasNews = true;
    };
    take(Data.populationList, news.populationList);
    take(Data.savedScoreList, news.savedScoreList);
    take(Data.countryCodes, news.countryCodes);
    if (!hasNews) return;
    SaveToLocal();
    EngineLog::Info("FlushPendingData Success");
}

// ---- Writes

void WC26RankModel::SyncScoreToOnlineIfNeeded() {
    if (Data.score <= Data.recordedScore || !HasTeam()) return;
    SyncRankScoreIncrement();
    // Tries again if the write made on choosing a team has failed.
    SyncPopulationIncrementIfNeeded();
}

// The player's node says how much was uploaded before, so an upload that is repeated, also by a
// second device, adds nothing. The team gets the difference in the same step: a share that failed
// apart would be lost, since the node holds the new score already.
void WC26RankModel::SyncRankScoreIncrement() {
    const int score = Data.score;
    const int cap = IncrementCap(Contests::Now() - Data.lastRankUpdateTimestamp);
    const std::string teamPath = InDatabase(Format("{0}/{1}", OnlineDataAddr, Data.supportGroupID));
    const auto online = std::make_shared<int>(0);
    // Computed when called, so after `raise` has set *online. A score of 1500 over an online 900
    // is a difference of 600; with a cap of 500 the team gets 500, while the node still rises to
    // 1500.
    const auto share = [=] { return std::min(score - *online, cap); };

    const auto raise = [=](const Json& current) -> std::optional<RealtimeStore::NewValue> {
        *online = static_cast<int>(std::clamp<std::int64_t>(current.AsWhole().value_or(0), 0,
                                                            std::numeric_limits<int>::max()));
        // An empty return gives up the write. If another device has uploaded 1200 and this score
        // is 1000, the answer records 1200, and no upload is tried until the score passes that.
        if (*online >= score) return std::nullopt;
        return RealtimeStore::NewValue(score, teamPath, share());
    };
    // Bound to `this` and not to `requests`, so it can still run after ClearCache; sameSave then
    // keeps it from noting an old save's score in the new one.
    const auto answered = [=, this, sameSave = requests.Life()](const ServiceAnswer& answer) {
        const bool wasThereBefore = *online >= score;
        if (sameSave.Alive() && (answer.IsDone() || wasThereBefore))
            Change(Data.recordedScore, std::max(score, *online));
        if (answer.IsDone()) {
            EngineLog::Info("Increment Success: {0}", share());
            // The pass has asked for the teams' scores before these points were among them.
            if (sameSave.Alive())
                Fetch(OnlineDataAddr, &WC26RankModel::TakeRank, OnFailure::KeepWaiting);
            return;
        }
        if (wasThereBefore) Log::Warning("写入被拒绝：线上得分高于或等于本地得分");
        Log::Warning("写入被拒绝：线上得分校验失败");
    };
    Database().Transact(InDatabase(MyDataAddr() + "/score"), raise, On(this, answered));
}

void WC26RankModel::SyncPopulationIncrementIfNeeded() {
    if (Data.supportGroupUploaded) return;
    // Counted outside a pass too, after a team is chosen, which holds off TrySyncData until the
    // answer is in.
    ++loadingCount;
    const auto answered = [this, generation = countGeneration](const ServiceAnswer& answer) {
        const bool isCounted = generation == countGeneration;
        if (isCounted) --loadingCount;
        // Set even if the count was reset meanwhile: the player is counted online by now, and a
        // second write would count them twice.
        if (answer.IsDone())
            Change(Data.supportGroupUploaded, true);
        else
            LogFailure(answer);
        if (isCounted) FlushPendingData();
    };
    // The database adds the 1 itself, so players who join at the same moment do not overwrite each
    // other.
    Database().Write(InDatabase(Format("{0}/{1}", PopulationDataAddr, Data.supportGroupID)),
                     IncrementBy(1), On(requests, answered));
}

// Claims the player's group node in a transaction that writes only while the node is null, so the
// first choice wins across devices. If team 5 is tapped and the node holds 12, the player joins
// 12, and the report names 5.
void WC26RankModel::TrySelectGroup(int team) {
    if (!IsTeam(team) || HasTeam()) return;
    const auto stored = std::make_shared<std::int64_t>(-1);

    const auto claim = [=](const Json& current) -> std::optional<Json> {
        *stored = current.AsWhole().value_or(-1);
        if (!current.IsNull()) return std::nullopt;
        return Json(team);
    };
    const auto answered = [=, this](const ServiceAnswer& answer) {
        if (answer.IsDone()) {
            JoinTeam(team, team);
            SyncPopulationIncrementIfNeeded();
            return EngineLog::Info("写入成功");
        }
        Log::Warning("task is faulted or canceled");
        // No valid team was found, for instance because the node was never read: none is joined,
        // and the player may choose again.
        if (!IsTeam(*stored) || HasTeam()) return;
        // Chosen before, on another device, and counted then.
        JoinTeam(static_cast<int>(*stored), team);
        Change(Data.supportGroupUploaded, true);
    };
    Database().Transact(InDatabase(MyDataAddr() + "/group"), claim, On(requests, answered));
}

void WC26RankModel::JoinTeam(int team, int tappedTeam) {
    if (HasTeam()) return;
    Change(Data.supportGroupID, team);
    ReportWithLevel("CardFlipRank_TeamChose", "SingleWave",
                    {{"TimeZone", LocalTimeZoneId()},
                     {"Language", SystemInfoManager::GetCultureAndLanguageInfo()},
                     {"Team", tappedTeam}});
}
