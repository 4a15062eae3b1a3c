// The services in an engine without pictures, with outside clients that a test scripts.
#pragma once

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/base/EngineLog.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/frame/Engine.h"
#include "engine/services/Preferences.h"
#include "engine/services/RemoteConfig.h"
#include "engine/services/Services.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "game/Components.h"
#include "player/PlayerDataComponent.h"
#include "services/language/LocalizationComponent.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ScriptedServices.h"
#include "ui/GameUIComponent.h"

// Values as a server would give them.
class SetValues : public RemoteConfigClient {
public:
    std::map<std::string, std::string> texts;
    std::map<std::string, double> numbers;
    // Both answers arrive within the call, so nobody has to wait for this client.
    void SetDefaults(Json::Object, Action<ServiceAnswer> answer) override { answer({}); }
    void FetchAndActivate(Action<ServiceAnswer> answer) override { answer({}); }
    // Acts as a value of the wrong kind, to see that the caller falls back on its default.
    bool GetBool(const std::string&) const override { throw std::runtime_error("no flag"); }
    std::int64_t GetWhole(const std::string&) const override { return 0; }
    double GetNumber(const std::string& key) const override {
        return numbers.contains(key) ? numbers.at(key) : 0;
    }
    std::string GetText(const std::string& key) const override {
        return texts.contains(key) ? texts.at(key) : "";
    }
};

// The engine does not start by itself: a test calls Start, after setting fields such as megabytes
// or assets that Start reads. Clock and store are shared with the engine and outlive it, so time
// goes on and preferences persist across a second Start.
struct ServicesTest : testing::Test {
    std::shared_ptr<HandClock> clock = std::make_shared<HandClock>(DateTime::Of(2026, 5, 4, 12));
    std::shared_ptr<PreferenceStore> store = std::make_shared<PreferenceStore>();
    std::filesystem::path assets;  // none at first
    int megabytes = 8000;
    ServiceScript script;
    std::shared_ptr<SetValues> remote = std::make_shared<SetValues>();
    std::unique_ptr<Engine> engine;
    std::unique_ptr<ScriptedServices> outside;
    Living hearer;

    ~ServicesTest() override {
        // The engine goes first, while the pretended device and its asset folder still exist. A
        // path in assets is owned by the fixture and deleted with its contents.
        engine = nullptr;
        Device::StopPretending();
        if (!assets.empty()) std::filesystem::remove_all(assets);
    }

    void Start() {
        // The old engine is gone before the next one is built, so two never exist at once.
        engine = nullptr;
        EngineLog::PrintFrom(LogLevel::Error);  // without assets all pictures are missing
        EngineSettings settings;
        settings.display = Display::None;
        settings.time = clock;
        settings.threads = false;
        settings.store = store;
        settings.assetFolder = assets.string();
        engine = std::make_unique<Engine>(settings);
        outside = std::make_unique<ScriptedServices>(script);
        // The new client begins with an empty list of events, and an old position would skip the
        // first ones.
        heard = 0;
        // Comes after the scripted clients are made, so that the values of this test are the ones
        // read.
        Services::Get().remoteConfig = remote;
        Device::PretendMemory(megabytes);
        Device::PretendNetwork(true);
        RegisterComponents();
        GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                            &KindOf<ProcessComponent>(), &KindOf<ResourceComponent>(),
                            &KindOf<ObjectPoolComponent>(), &KindOf<SoundComponent>(),
                            &KindOf<DataTableComponent>(), &KindOf<LocalizationComponent>(),
                            &KindOf<FirebaseComponent>(), &KindOf<AppsFlyerComponent>(),
                            &KindOf<PlayerDataComponent>(), &KindOf<GameUIComponent>(),
                            &KindOf<NotificationComponent>()});
        Frame();
    }
    void Frame(double seconds = 1.0 / 64) {
        // The clock moves first, so that the frame sees the new time. The usual step, a 64th of a
        // second, is exact in a double.
        clock->Advance(seconds);
        engine->Frame();
    }
    // Until the outside services are ready.
    void Connect() {
        GameManager::Firebase->InitFirebaseApp();
        // The backend and the remote values answer over several frames; four are enough.
        for (int i = 0; i < 4; ++i) Frame();
    }
    // Names of the events that were sent since the last question.
    std::vector<std::string> NewEvents() {
        std::vector<std::string> names;
        // Keeps its place in heard rather than emptying the client's list, so GetEvents still
        // shows everything since Start.
        for (; heard < outside->GetEvents().size(); ++heard)
            names.push_back(outside->GetEvents()[heard].name);
        return names;
    }
    std::size_t heard = 0;
};
