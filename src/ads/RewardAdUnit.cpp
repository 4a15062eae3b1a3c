/*
 * Keeps one rewarded ad in stock and leads it from loading through showing to its outcome. The
 * client's reports reach OnEvent, which mostly puts work into a queue; Update takes it out frame
 * by frame and watches over loads and shows that get no answer. After an outcome, a failure or old
 * age, Dispose resets the state and empties the queue, so the next load has to be queued after it,
 * not before.
 */
#include "ads/RewardAdUnit.h"

#include <cmath>

#include "ads/AdsReturnRecoveryGuard.h"
#include "engine/base/Lists.h"
#include "engine/frame/Clock.h"
#include "engine/services/Ads.h"
#include "framework/core/Log.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/util/GameUtility.h"
#include "services/remote/FirebaseComponent.h"

namespace {
constexpr double LifeOfAnAd = 7200;
constexpr float SettlingTime = 0.5f;  // from the client's word that an ad is there to its use
constexpr float ReloadAfterShow = 1;
// A load may take so many frames; each counts the same, however long it was.
constexpr float LoadTimeOut = 120, LoadTimeOutPerRetry = 30, FixedStep = 0.02f;
// Caps both the wait before a retry and the time a load may take.
constexpr int MostRetries = 8;
// Frames of the game itself: while an ad covers it, a phone runs none.
constexpr float LongestSilence = 60;

struct KindNames {
    const char *unit, *format;
};
// The order of the names must follow that of the enum, since the kind is the index.
const KindNames& NamesOf(RewardAdUnit::Kind kind) {
    static constexpr KindNames names[] = {{"RewardAds_AppLovin", "RewardedAd"},
                                          {"NativeRewardAds_AppLovin", "NativeRewardedAd"}};
    return names[static_cast<int>(kind)];
}
}  // namespace

RewardAdUnit::RewardAdUnit(Kind kind, std::shared_ptr<AdClient> from, std::vector<std::string> ids)
    : kind(kind), client(std::move(from)), adsIds(std::move(ids)) {
    client->onEvent.Add(On(this, &RewardAdUnit::OnEvent));
}

RewardAdUnit::~RewardAdUnit() {
    client->onEvent.Remove(On(this, &RewardAdUnit::OnEvent));
}

const char* RewardAdUnit::GetName() const {
    return NamesOf(kind).unit;
}

// ---- Frames

void RewardAdUnit::Update(float elapseSeconds) {
    // The queue goes first, so an ad that is taken in during this frame stops the countdown before
    // it can run out.
    RunOne(elapseSeconds);
    CheckLoadTimeOut();
    CheckShowTimeOut(elapseSeconds);
}

void RewardAdUnit::Queue(Action<> action, float delay) {
    eventQueue.push_back({std::move(action), delay});
}

void RewardAdUnit::RunOne(float elapseSeconds) {
    if (eventQueue.empty()) return;
    // Taken out of the queue before it runs, because the action may call Dispose, which clears the
    // queue.
    Work next = std::move(eventQueue.front());
    eventQueue.pop_front();
    if (next.delayTime <= 0) {
        Safely("rewarded ads", next.action);
    } else {
        // Time passes just for the entry in front, so a delay is a minimum: with two entries
        // waiting, one second takes about two.
        next.delayTime -= elapseSeconds;
        eventQueue.push_back(std::move(next));
    }
}

// The failure counters and prices are left alone: the next load needs the former, and the latter
// stay readable between ads.
void RewardAdUnit::Dispose() {
    isLoad = isShowing = isUserEarnedReward = false;
    userData.clear();
    loadAdsTimeOut = -1;
    loadedAdLifeTime = Never;
    eventQueue.clear();
}

// ---- Loading

float RewardAdUnit::AdsDelayLoadTime() const {
    // Doubles with each failure: 1 second after none, 8 after three, 256 from eight on.
    return std::exp2(static_cast<float>(std::min(retryAttemp, MostRetries)));
}

void RewardAdUnit::QueueLoad(float delay) {
    Queue(On(this, &RewardAdUnit::LoadAd), delay);
}

void RewardAdUnit::LoadAd() {
    if (adsIds.empty() || IsLoaded()) return;
    // 120 at first, 210 after three failures, 360 at most. At 0.02 a frame, 120 lasts 6000 frames.
    loadAdsTimeOut =
        LoadTimeOut + LoadTimeOutPerRetry * static_cast<float>(std::min(retryAttemp, MostRetries));
    loadedAdLifeTime = Never;
    // AdsComponent starts the client for normal ads; a unit with another client may have to start
    // its own here.
    if (!client->IsStarted()) client->Start(adsIds, {});
    client->Load(CurAdsId());
}

void RewardAdUnit::CheckLoadTimeOut() {
    if (IsLoaded()) {
        loadAdsTimeOut = -1;
        return;
    }
    // Zero or less means that no load is being waited for.
    if (loadAdsTimeOut <= 0) return;
    loadAdsTimeOut -= FixedStep;
    if (loadAdsTimeOut > 0) return;
    GameManager::Firebase->RecordMessageByEvent("Ad_Time_Out");
    Dispose();
    ++failedIds;
    QueueLoad(AdsDelayLoadTime());
}

bool RewardAdUnit::IsLoaded() {
    // More than a question: it may throw the ad away and queue a load. An ad on the screen is
    // spared, since Dispose would forget the show and its text. Without an ad the limit is
    // infinite and is not reached.
    if (!isShowing && Clock::RealTime() >= loadedAdLifeTime) {
        Dispose();
        QueueLoad(AdsDelayLoadTime());
    }
    return isLoad && !isShowing && client->IsReady(CurAdsId());
}

std::string RewardAdUnit::GetAdUnitState() {
    if (!client->IsStarted()) return "Not Initialized";
    if (!isLoad) return "IsLoad == false";
    return Format("IsLoaded() = {0} \nisLoad = {1} \nIsReady() = {2}", IsLoaded(), isLoad,
                  client->IsReady(CurAdsId()));
}

// ---- Showing

bool RewardAdUnit::Show(const std::string& rewardType) {
    if (isShowing) return false;
    // Must come before IsLoaded, which would quietly drop the old ad, and the player would go
    // without the reward.
    if (Clock::RealTime() >= loadedAdLifeTime) {
        Log::Warning("{0}: the ad is too old", NamesOf(kind).unit);
        GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{true, rewardType});
        Dispose();
        QueueLoad(AdsDelayLoadTime());
        return false;
    }
    if (!IsLoaded()) return false;
    userData = rewardType;
    isShowing = true;
    silentSeconds = 0;
    GameManager::CurState = std::string("Show") + NamesOf(kind).unit;
    client->Show(CurAdsId());
    return true;
}

// A client that forgets to say how an ad ended would leave the player in front of a locked screen.
void RewardAdUnit::CheckShowTimeOut(float elapseSeconds) {
    // While the game draws the ad itself, frames go on and would count the time of normal watching
    // as silence.
    if (!isShowing || client->IsDrawnByGame()) return;
    silentSeconds += elapseSeconds;
    if (silentSeconds < LongestSilence) return;
    Log::Error("{0}: nobody knows what became of the ad", NamesOf(kind).unit);
    EndShow(true);
}

void RewardAdUnit::EndShow(bool earnedReward) {
    if (!isShowing) return;
    // isShowing stays set until the rest is over. With the old count left standing, the time-out
    // could strike again meanwhile and begin the rest anew.
    silentSeconds = 0;
    GameManager::CurState.clear();
    AdsReturnRecoveryGuard::RunAfterRecovery(On(this, [=, this] {
        // Dispose empties userData, so the event has to be filled first.
        GameManager::Event->Fire(RewardAdEarnedRewardEventArgs{earnedReward, userData});
        Dispose();
        QueueLoad(ReloadAfterShow);
    }));
}

// ---- What the client reports

void RewardAdUnit::OnEvent(const AdEvent& event) {
    // Other units may listen to the same client; the id tells whose event it is.
    if (!Contains(adsIds, event.unit)) return;
    silentSeconds = 0;
    using enum AdEvent::Kind;
    switch (event.kind) {
        case Loaded:
            retryAttemp = 0;
            // The copy of the event is needed because the work runs in a later frame, when the
            // reference may be gone.
            return Queue(On(this, [=, this] { OnLoaded(event.revenue); }), SettlingTime);
        case LoadFailed:
            // Counted at once, before the queued work reads it: the first failure in a row thus
            // leads to a wait of 2 seconds.
            ++retryAttemp;
            return Queue(On(this, &RewardAdUnit::OnLoadFailed));
        case Opened:
            return;
        case DisplayFailed:
            // An ad that could not be displayed counts as earned.
            return Queue(On(this, [this] {
                if (!isShowing) return;
                EndShow(true);
                GameManager::Firebase->RecordMessageByEvent("Reward_Ads_Complete");
            }));
        case Paid:
            return Queue(On(this, [=, this] { OnPaid(event); }));
        case Rewarded:
            if (event.reward <= 0) return;
            return Queue(On(this, [this] { isUserEarnedReward = true; }));
        case Hidden:
            // The flag is read when this work runs. Entries without delay keep their order, so a
            // reward reported before the closing is already noted.
            return Queue(On(this, [this] { EndShow(isUserEarnedReward); }));
    }
}

void RewardAdUnit::OnLoaded(double revenue) {
    // A load that ends during a show is ignored; EndShow queues a new one anyway.
    if (isShowing) return;
    isLoad = true;
    loadAdsTimeOut = -1;
    nextPrice = revenue;
    float& forced = debug_ForceNextPrice[static_cast<int>(kind)];
    // A forced price serves for one ad and then goes back to -1.
    if (forced > 0) nextPrice = std::exchange(forced, -1.f);
    loadedAdLifeTime = Clock::RealTime() + LifeOfAnAd;
    failedIds = 0;
    GameManager::Event->Fire(RewardAdLoadCompleteEventArgs{});
}

void RewardAdUnit::OnLoadFailed() {
    if (isShowing) return;
    Dispose();
    // Moves on to the next id: with two of them, one failure leads to the second, two lead back to
    // the first.
    ++failedIds;
    QueueLoad(AdsDelayLoadTime());
}

void RewardAdUnit::OnPaid(const AdEvent& event) {
    adsPrice = event.revenue;
    GameManager::Firebase->RecordOnPaidEvent({NamesOf(kind).format, event.revenue, event.currency,
                                              event.precision, event.unit, event.network});
    GameManager::Firebase->RecordMessageByEvent(
        "RV_Ads_Income_Memosize",
        {{"Memory", GameUtility::GetSystemMemory()}, {"Value", event.revenue / 1'000'000}});
}
