// Ads that pay a reward, and the player's consent to them.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "engine/services/ServiceAnswer.h"

struct AdEvent {
    enum class Kind {
        Loaded,
        LoadFailed,
        Opened,
        DisplayFailed,
        Paid,      // an impression was paid for
        Rewarded,  // always before Hidden
        Hidden
    };
    Kind kind;
    std::string unit;
    double revenue = 0;  // expected when loaded, earned when paid; in `currency`
    std::string currency = "USD";
    std::string precision, network, creative;
    double reward = 0;
    std::string error;
};

class AdClient {
public:
    virtual ~AdClient() = default;
    virtual void Start(std::vector<std::string> units, Action<ServiceAnswer> answer) = 0;
    virtual bool IsStarted() const = 0;
    virtual std::string GetCountry() const = 0;  // two letters, once started
    virtual void SetMuted(bool on) = 0;
    virtual void SetConsent(bool given) = 0;
    virtual void SetDoNotSell(bool on) = 0;
    virtual void SetExtra(const std::string& key, const std::string& value) = 0;

    virtual void Load(const std::string& unit) = 0;
    virtual bool IsReady(const std::string& unit) const = 0;
    virtual void Show(const std::string& unit) = 0;
    // The game itself draws the ad that plays, and so runs on beneath it.
    virtual bool IsDrawnByGame() const { return false; }
    // The service's own page about its ad networks, for developers.
    virtual void ShowMediationDebugger() = 0;
    Listeners<AdEvent> onEvent;
};

class ConsentClient {
public:
    virtual ~ConsentClient() = default;
    virtual void Update(Action<ServiceAnswer> answer) = 0;
    virtual void ShowFormIfRequired(Action<ServiceAnswer> answer) = 0;
    virtual bool MayRequestAds() const = 0;
    // The standard text of purposes, "1" for each that the player agreed to; empty: never asked.
    virtual std::string GetPurposeConsents() const = 0;
    // Where the law wants that players can change their answer, the settings lead to this form.
    virtual bool IsPrivacyOptionsRequired() const { return false; }
    virtual void ShowPrivacyOptions(Action<ServiceAnswer> answer) { ShowFormIfRequired(answer); }
};
