// Puts scripted clients in the place of the built-in ones. They keep their data in memory, obey a
// ServiceScript, and note what the game told them.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/data/Json.h"
#include "engine/services/Ads.h"
#include "engine/services/Haptics.h"
#include "engine/services/Notifications.h"
#include "tests/harness/ServiceScript.h"

// An ad is seen until the test ends it.
class ScriptedAds : public AdClient, public Living {
public:
    ScriptedAds(ServiceScript& script, std::string name) : script(script), name(std::move(name)) {}
    bool IsShowing() const { return !shown.empty(); }
    void Finish();  // to its end, with the reward
    void CloseEarly();
    void FailToShow();
    double revenue = 0.01;
    bool isDrawnByGame = false;

    void Start(std::vector<std::string> units, Action<ServiceAnswer> answer) override;
    bool IsStarted() const override { return started; }
    std::string GetCountry() const override { return started ? "US" : ""; }
    void SetMuted(bool on) override { muted = on; }
    void SetConsent(bool given) override { consent = given; }
    void SetDoNotSell(bool on) override { doNotSell = on; }
    void SetExtra(const std::string& key, const std::string& value) override { extra[key] = value; }
    void Load(const std::string& unit) override;
    bool IsReady(const std::string& unit) const override { return loaded.count(unit) != 0; }
    void Show(const std::string& unit) override;
    bool IsDrawnByGame() const override { return isDrawnByGame && IsShowing(); }
    void ShowMediationDebugger() override { ++debuggerOpenings; }

    bool muted = false, consent = false, doNotSell = false;
    std::map<std::string, std::string> extra;
    int debuggerOpenings = 0;

private:
    void Tell(AdEvent::Kind kind, const std::string& unit, const std::string& error = "");
    ServiceScript& script;
    std::string name;  // how its calls begin: "ads" or "nativeAds"
    bool started = false;
    std::set<std::string> loaded;
    std::string shown;
};

class ScriptedNotifications : public NotificationClient {
public:
    Permission permission = Permission::Allowed;
    std::map<int, Notification> scheduled;
    void Start(std::vector<std::string>) override { scheduled.clear(); }
    Permission GetPermission() const override { return permission; }
    void AskPermission(Action<> answer) override;
    void OpenSettings() override { ++settingsOpened; }
    int Schedule(const Notification& notification) override;
    void Cancel(int id) override { scheduled.erase(id); }
    void CancelAll() override { scheduled.clear(); }
    int settingsOpened = 0;

private:
    int lastId = 0;
};

class ScriptedHaptics : public HapticClient {
public:
    std::vector<HapticPreset> played;
    bool broken = false;
    bool IsSupported() const override { return true; }
    void SetEnabled(bool) override {}
    void Play(HapticPreset preset) override;
    void PlayConstant(float, float, float) override { Play(HapticPreset::None); }
};

class ScriptedServices {
public:
    explicit ScriptedServices(ServiceScript& script);  // once the engine runs

    std::shared_ptr<ScriptedAds> ads, nativeAds;
    std::shared_ptr<ScriptedNotifications> notifications;
    std::shared_ptr<ScriptedHaptics> haptics;

    struct Event {
        std::string name;
        Json::Object parameters;
    };
    // What was told to analytics, in order.
    const std::vector<Event>& GetEvents() const { return *events; }
    int CountOf(const std::string& event) const;
    // Errors that were told to the crash reports.
    const std::vector<std::string>& GetReports() const { return *reports; }
    // What a web address answers; any other has no answer.
    void AnswerWeb(const std::string& url, const std::string& body) { (*web)[url] = body; }

private:
    std::shared_ptr<std::vector<Event>> events;
    std::shared_ptr<std::vector<std::string>> reports;
    std::shared_ptr<std::map<std::string, std::string>> web;
};
