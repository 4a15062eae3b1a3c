/*
 * Opens the engine's global parts in one fixed order, steps them once per frame and takes them
 * down again. Parts does the opening in its constructor, and the same Close serves the destructor
 * and a constructor that failed. Frame gathers input and answers before the hooks run and draws
 * once all of them are done. Run repeats Frame at the target rate and, while the app is paused,
 * waits for system events instead.
 */
#include "engine/frame/Engine.h"

#include <chrono>
#include <filesystem>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Answers.h"
#include "engine/frame/App.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/SystemEvents.h"
#include "engine/motion/Skeleton.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Scene.h"
#include "engine/services/FolderLock.h"
#include "engine/services/Preferences.h"
#include "engine/services/Services.h"
#include "engine/sound/Sound.h"

// What was opened is closed in the opposite order, also when a later part fails to open.
struct Engine::Parts {
    explicit Parts(const EngineSettings& settings)
        : hasWindowSystem(settings.display != Display::None) {
        Clock::Start(settings.time);
        Answers::Start(settings.threads ? Answers::Workers::Threads : Answers::Workers::None);
        Input::Clear();
        try {
            if (hasWindowSystem) SystemEvents::Open();
            Renderer::Open(settings.title, settings.display, settings.pixels);
            Sound::Open(settings.display != Display::Window);
            OpenStore(settings);
            Services::Open(settings.dataFolder, settings.cloudFolder, settings.assetFolder);
            Assets::Open(settings.assetFolder,
                         settings.dataFolder.empty() ? "" : settings.dataFolder + "/downloads");
            Scene::Start();
        } catch (...) {
            // A constructor that throws gets no destructor call, so the closing has to happen
            // here. Close therefore also meets parts whose Open was never reached.
            Close();
            throw;
        }
    }
    ~Parts() { Close(); }

    void OpenStore(const EngineSettings& settings) {
        const std::string& folder = settings.dataFolder;
        std::error_code error;  // the store says what it cannot do
        if (!folder.empty()) {
            std::filesystem::create_directories(folder, error);
            // Taken before player.db is opened in the same folder, and given up in Close only
            // after Preferences has been handed another store.
            folderLock.emplace(folder);
        }
        if (settings.store) {
            Preferences::Use(settings.store);
        } else if (folder.empty()) {
            Preferences::Use(std::make_shared<PreferenceStore>());
        } else {
            Preferences::Use(std::make_shared<PreferenceStore>(folder + "/player.db"));
        }
    }

    void Close() {
        // Answers hold on to objects of the scene, and what they hold may ask for more.
        Scene::Stop();
        Motion::Clear();
        Pointer::Clear();
        Answers::Stop();
        Assets::Close();
        Services::Close();
        Preferences::Use(std::make_shared<PreferenceStore>());
        Sound::Close();
        Renderer::Close();
        if (hasWindowSystem) SystemEvents::Close();
        Input::Clear();
        App::Forget();
        // The window is gone and the next run may begin: nobody waits for the last uploads.
        folderLock.reset();
        Answers::FinishUploads();
    }

    bool hasWindowSystem;
    std::optional<FolderLock> folderLock;
};

Engine::Engine(EngineSettings settings) : parts(std::make_unique<Parts>(settings)) {}
Engine::~Engine() = default;

void Engine::Frame(Drawing drawing) {
    Clock::BeginFrame();
    // Comes before Input::BeginFrame, which takes over what was fed: a press pumped now is seen in
    // this frame, not the next.
    if (parts->hasWindowSystem) SystemEvents::Pump();
    Input::BeginFrame();
    Pointer::Dispatch();

    Answers::Deliver();

    Scene::RunFrameHooks();

    Motion::Step();
    Scene::RunRoutines();
    Skeleton::StepAll();
    Sound::Step();

    Scene::RunLateHooks();
    App::DoLastWork();

    Scene::RunEndOfFrame();
    if (drawing == Drawing::On) Renderer::DrawFrame();
    Scene::FreeDestroyed();

    // A quit asked for in mid-frame still gets the whole frame, last work included, before the
    // listeners hear of it.
    if (App::IsQuitting()) App::TellQuitting();
}

void Engine::Run() {
    using Time = std::chrono::steady_clock;
    // The earliest start of the next frame. At 60 frames a second each turn adds 16,666,666 ns;
    // after a frame of 40 ms `due` becomes the present, so the next one starts at once and the
    // usual gap applies again from there.
    auto due = Time::now();
    while (!App::IsQuitting()) {
        if (App::IsPaused()) {
            SystemEvents::Wait();
            App::inBackground();
            // No Frame runs in this branch, so a quit that arrives while waiting would end the
            // loop with the listeners untold.
            if (App::IsQuitting()) App::TellQuitting();
            continue;
        }
        Frame();
        // A late frame is not made up for.
        due = std::max(due + std::chrono::nanoseconds(1'000'000'000 / App::TargetFrameRate()),
                       Time::now());
        std::this_thread::sleep_until(due);
    }
}
