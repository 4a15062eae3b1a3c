// The rewarded ads of one client: loads the next one ahead of time, shows it, and tells once what
// became of it, as RewardAdEarnedRewardEventArgs with the text that it was asked for with.
//
// What the client reports waits in a queue, of which a frame does one entry at most; one that is to
// wait goes to the back meanwhile.
#pragma once

#include <deque>
#include <limits>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Action.h"

class AdClient;
struct AdEvent;

class RewardAdUnit : public Living {
public:
    enum class Kind { Reward, NativeReward };
    RewardAdUnit(Kind kind, std::shared_ptr<AdClient> client, std::vector<std::string> adsIds);
    ~RewardAdUnit() override;

    void Update(float elapseSeconds);
    void LoadAd();
    // An ad that has become too old is thrown away, and the next one loaded.
    bool IsLoaded();
    bool HasAd() const { return isLoad; }  // however old
    // False when no ad is shown. One that has just become too old pays nevertheless.
    bool Show(const std::string& rewardType);

    Kind GetKind() const { return kind; }
    const char* GetName() const;
    const std::vector<std::string>& GetAdsIds() const { return adsIds; }
    // In dollars, -1 while unknown: what the last ad earned, and what the next one may.
    double GetPrice() const { return adsPrice; }
    double GetNextPrice() const { return nextPrice; }

    // For the developer console.
    std::string GetAdUnitState();
    // The next ad that is loaded counts as worth so much.
    static inline float debug_ForceNextPrice[2] = {-1, -1};  // by Kind

private:
    static constexpr double Never = std::numeric_limits<double>::infinity();
    struct Work {
        Action<> action;
        float delayTime;
    };
    void Queue(Action<> action, float delay = 0);
    void RunOne(float elapseSeconds);
    void QueueLoad(float delay);
    void Dispose();
    void CheckLoadTimeOut();
    void CheckShowTimeOut(float elapseSeconds);

    void OnEvent(const AdEvent& event);
    void OnLoaded(double revenue);
    void OnPaid(const AdEvent& event);
    void OnLoadFailed();
    void EndShow(bool earnedReward);

    const std::string& CurAdsId() const { return adsIds[failedIds % adsIds.size()]; }
    float AdsDelayLoadTime() const;

    const Kind kind;
    const std::shared_ptr<AdClient> client;
    const std::vector<std::string> adsIds;
    std::size_t failedIds = 0;  // since the last success: the next one is tried each time
    int retryAttemp = 0;        // failures in a row

    std::deque<Work> eventQueue;
    bool isLoad = false;
    float loadAdsTimeOut = -1;        // counts down while an ad loads
    double loadedAdLifeTime = Never;  // real time at which the ad becomes too old
    double adsPrice = -1, nextPrice = -1;

    bool isShowing = false;
    float silentSeconds = 0;  // since the client last said something about the ad on the screen
    std::string userData;     // what the ad was asked for with
    bool isUserEarnedReward = false;
};
