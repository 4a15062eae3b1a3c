/*
 * Plays the game in steps: input is fed in, the clock is moved by hand, and one engine frame runs
 * with drawing off. Start builds a run in a fixed order (engine, settings file, scripted services,
 * game, a first frame), for the constructor as for each restart. What must outlive a restart, such
 * as the clock and the memory store, belongs to the GameRun and is handed to the new engine. Taps
 * and drags are made of Press, Move and Release, which share the finger's last place.
 */
#include "tests/harness/GameRun.h"

#include <stdexcept>

#include "engine/base/Chance.h"
#include "engine/base/EngineLog.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Front.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/util/Settings.h"
#include "game/Game.h"
#include "game/SharedDatabase.h"
#include "player/behaviour/GuideModel.h"
#include "player/fronts/TutorialFront.h"
#include "startup/ProcedureMap.h"
#include "tables/DataTableComponent.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/ScriptedServices.h"

namespace {
// Layout points count down from the top, input pixels up from the bottom: on a screen 1920 units
// high, y 1700 becomes 220 before the scaling.
Vector2 ToPixels(Vector2 point) {
    return Vector2(point.x, Screen::Size().y - point.y) * Screen::PixelsPerUnit();
}
// The start does not go on before every table has a record.
void GiveEmptyTables() {
    for (const TableKind& kind : AllTables())
        GameManager::DataTable->CreateDataTable(kind).StartEmpty();
}
}  // namespace

GameRun::Settings::Settings() : script(std::make_shared<ServiceScript>()) {}

GameRun::GameRun() : GameRun(Settings()) {}

// `settings` is declared before `clock`, so it is already filled when the clock takes its start
// from it.
GameRun::GameRun(Settings from)
    : settings(std::move(from)), clock(std::make_shared<HandClock>(settings.start)) {
    // Made here and not in Start, so that a restart finds what the run before it saved.
    if (settings.data.empty()) store = std::make_shared<PreferenceStore>();
    Chance::Seed(settings.seed);
    // Without assets every picture is missing, which is no news.
    EngineLog::PrintFrom(settings.assets.empty() ? LogLevel::Error : LogLevel::Warning);
    if (settings.assets.empty()) {
        AllowErrors("the splash lacks");
        AllowErrors("[MergeTask] graph load failed");
    }
    Start();
}

GameRun::~GameRun() {
    services.reset();
    engine.reset();
    Fronts::UninstallAll();  // the stand-ins of one test are not there in the next
    Features::Wake({});
    // The leading colons matter: within this class, plain Settings is the struct of GameRun.
    if (!settings.cloud.empty()) ::Settings::Load("");
}

void GameRun::Start() {
    EngineSettings with;
    with.assetFolder = settings.assets;
    with.dataFolder = settings.data;
    with.cloudFolder = settings.cloud;
    with.store = store;
    with.display = settings.pictures ? Display::Offscreen : Display::None;
    with.pixels = settings.screen;
    with.time = clock;
    with.threads = false;
    engine = std::make_unique<Engine>(std::move(with));
    if (!settings.cloud.empty()) {
        ::Settings::Load(settings.cloud + "/settings.txt");
        UseSharedDatabaseIfSet(settings.data);
    }
    // Each start with a script makes new services, so a reference from GetServices does not
    // outlast a restart.
    if (settings.script) services = std::make_unique<ScriptedServices>(*settings.script);
    const bool isWhole = settings.begin != Begin::Screens;
    Game::Start(isWhole ? Game::Begin::Splash : Game::Begin::Screens, settings.features);
    if (isWhole && settings.assets.empty()) GiveEmptyTables();
    if (!settings.isNewcomer && !TutorialFront::Get().IsFinished(MergeGuideType::MergeGuide_2_0))
        GuideModel::Instance().FinishMainTutorial();
    Frame();
    if (settings.begin == Begin::Map && !Until(&GameRun::IsOnMap, 30))
        throw std::runtime_error("the game does not reach the map");
}

bool GameRun::IsOnMap() {
    return GameManager::Procedure &&
           dynamic_cast<ProcedureMap*>(GameManager::Procedure->CurrentProcedure());
}

void GameRun::Frame(double seconds) {
    clock->Advance(seconds);
    engine->Frame(Engine::Drawing::Off);
    if (afterFrame) afterFrame();
}

// Rounds up to whole frames: 0.5 seconds with frames of 0.2 take three, and zero seconds take
// none.
void GameRun::Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += settings.frame) Frame(settings.frame);
}

// All the time passes in one leap while the app is paused, so no frame runs in between.
void GameRun::Sleep(double seconds) {
    App::SetPaused(true);
    clock->Advance(seconds);
    App::SetPaused(false);
    Frame();
}

void GameRun::Press(Vector2 point) {
    Input::FeedPress(0, ToPixels(finger = point));
    isTouched = true;
    Frame();
}

void GameRun::Move(Vector2 point) {
    Input::FeedMove(0, ToPixels(finger = point));
    Frame(settings.frame);
}

void GameRun::Release() {
    Input::FeedRelease(0, ToPixels(finger));
    isTouched = false;
    Frame();
}

void GameRun::Tap(Vector2 point) {
    Press(point);
    Frame();
    Release();
}

void GameRun::TapOn(const SceneObject& object) {
    Tap(PointOf(object));
}

void GameRun::TapOn(const std::string& name) {
    for (const Transform* place : Scene::Root().FindAllBeneath<Transform>())
        if (place->GetName() == name) return TapOn(place->GetObject());
    throw std::runtime_error("nothing to tap is called " + name);
}

void GameRun::Drag(Vector2 from, Vector2 to, double seconds) {
    Press(from);
    // 0.5 seconds with frames of 0.125 make four moves, at 1/4, 2/4, 3/4 and the end itself. At
    // least two are made, so even a drag of zero seconds passes the halfway point.
    const int steps = std::max(static_cast<int>(seconds / settings.frame), 2);
    for (int i = 1; i <= steps; ++i)
        Move(Between(from, to, static_cast<float>(i) / static_cast<float>(steps)));
    Release();
}

void GameRun::Drag(const SceneObject& object, const SceneObject& onto) {
    Drag(PointOf(object), PointOf(onto));
}

void GameRun::Back() {
    Input::FeedBackKey();
    Frame();
}

// The world's origin lies in the middle of the screen, with y upward: on 1080 by 1920 units, a
// middle at (0, 100) gives (540, 860).
Vector2 GameRun::PointOf(const SceneObject& object) {
    const auto& transform = object.GetTransform();
    const Vector2 middle =
        transform.ToWorld(transform.GetRect().Center()) * Screen::UnitsPerWorldUnit;
    return {middle.x + Screen::Size().x / 2, Screen::Size().y / 2 - middle.y};
}

void GameRun::Leave() {
    App::Quit();
    Frame();
}

void GameRun::RestartAfter(double secondsAway) {
    Leave();
    clock->Advance(secondsAway);
    KillAndRestart();
}

void GameRun::KillAndRestart() {
    // The assignment in Start alone would build the new engine first and destroy the old one
    // after.
    engine = nullptr;  // the old run ends before the new one begins
    // The flag is read and cleared at once, so only the first restart after WakeAtNextStart takes
    // the old fronts out.
    if (std::exchange(hasNewFeatures, false)) Fronts::UninstallAll();
    Start();
}

ScriptedAds* GameRun::GetRunningAd() {
    if (!services) return nullptr;
    for (auto& ads : {services->ads, services->nativeAds})
        if (ads->IsShowing()) return ads.get();
    return nullptr;
}

std::string GameRun::OpenStep() {
    // A queue that was emptied still knows the name of its last step.
    const bool hasSteps = GameManager::Process && GameManager::Process->Count() > 0;
    return hasSteps ? GameManager::Process->CurrentProcessName() : "";
}

bool GameRun::Shot(const std::string& file) {
    Renderer::DrawFrame();
    return Renderer::SavePicture(file);
}
