/*
 * Builds the game's root object, keeps a registry of framework components and drives the module
 * loop. Components enter the registry as they are created; when the manager itself is created, it
 * lets those beneath it take their slots. From then on EachFrame passes the time to the modules,
 * until WhenDestroyed shuts them down and resets the static state.
 */
#include "framework/core/GameManager.h"

#include "engine/base/Listeners.h"
#include "engine/base/Names.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Engine.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/core/Singleton.h"

namespace {
constexpr double SecondsBetweenLowMemoryReports = 60;

// In the order of registration; those that were destroyed read as empty.
std::vector<Ref<GameFrameworkComponent>> registered;

// The test sees the actual class of the object, so a derived component is not found under its
// base. Destroyed ones are skipped.
GameFrameworkComponent* FindRegistered(auto&& fits) {
    for (auto& each : registered) {
        GameFrameworkComponent* component = each.Get();
        if (component && fits(typeid(*component))) return component;
    }
    return nullptr;
}
}  // namespace

Ref<DataTableComponent> GameManager::DataTable;
Ref<DataNodeComponent> GameManager::DataNode;
Ref<FsmComponent> GameManager::Fsm;
Ref<ProcedureComponent> GameManager::Procedure;
Ref<ObjectPoolComponent> GameManager::ObjectPool;
Ref<PlayerDataComponent> GameManager::PlayerData;
Ref<ResourceComponent> GameManager::Resource;
Ref<DownloadComponent> GameManager::Download;
Ref<EventComponent> GameManager::Event;
Ref<SoundComponent> GameManager::Sound;
Ref<SceneComponent> GameManager::Scene;
Ref<AdsComponent> GameManager::Ads;
Ref<TaskComponent> GameManager::Task;
Ref<ProcessComponent> GameManager::Process;
Ref<LocalizationComponent> GameManager::Localization;
Ref<FirebaseComponent> GameManager::Firebase;
Ref<AppsFlyerComponent> GameManager::AppsFlyer;
Ref<GameUIComponent> GameManager::UI;
Ref<NotificationComponent> GameManager::Notification;
Ref<MergeComponent> GameManager::Merge;
Ref<MergePlayerDataComponent> GameManager::MergePlayerData;
Ref<MergeEnergyComponent> GameManager::MergeEnergy;
Ref<MergeTaskComponent> GameManager::MergeTask;
std::string GameManager::CurState;
Listeners<> GameManager::LowMemoryReported;

GameManager& GameManager::Build(std::initializer_list<const ComponentKind*> components) {
    Assembly together;
    SceneObject& root = SceneObject::Create("GameManager");
    root.GetTransform().FillParent();  // screens hang beneath it
    auto& manager = root.Add<GameManager>();
    for (const ComponentKind* kind : components) {
        SceneObject::Create(ShortTypeName(*kind->type), &root).Add(*kind);
    }
    return manager;
}

// A refused component stays alive in the scene; it is merely not entered in the registry.
void GameManager::RegisterComponent(GameFrameworkComponent* component) {
    if (!component) return Log::Error("GameManagerComponent is invaild");
    if (GetGameComponent(typeid(*component))) {
        return Log::Error("GameManagerComponent type '{0}' is already exist.",
                          FullTypeName(typeid(*component)));
    }
    // Sweeps out the entries of destroyed components, so that they do not pile up.
    std::erase_if(registered, [](auto& each) { return !each; });
    registered.push_back(component);
}

void GameManager::UnregisterComponent(GameFrameworkComponent* component) {
    if (std::erase_if(registered, [=](auto& each) { return each == component; }) == 0)
        Log::Warning("{0} not register", FullTypeName(typeid(*component)));
}

GameFrameworkComponent* GameManager::GetGameComponent(const std::type_info& type) {
    return FindRegistered([&](const std::type_info& found) { return found == type; });
}

GameFrameworkComponent* GameManager::GetGameComponent(std::string_view typeName) {
    return FindRegistered([&](const std::type_info& found) {
        return FullTypeName(found) == typeName || ShortTypeName(found) == typeName;
    });
}

// The components must already hang beneath the root, since the search reaches only what is there
// now. The log helper goes in first, because messages are dropped without one.
void GameManager::WhenCreated() {
    Log::SetLogHelper(std::make_unique<DefaultLogHelper>());
    for (auto* component : GetObject().FindAllBeneath<GameFrameworkComponent>()) {
        component->TakeSlot();
    }
    App::lowMemory.Add(On(this, &GameManager::OnLowMemory));
}

void GameManager::EachFrame() {
    if (IsPause) return;
    GameFrameworkEntry::Update(Clock::Delta(), static_cast<float>(Clock::UnscaledDelta()));
}

// A new run in the same process finds everything as at the start of the program.
void GameManager::WhenDestroyed() {
    // Modules stop before the singletons are destroyed, so a module's Shutdown can still use them.
    // The statics below outlive this object and are reset by hand; the slots turn empty with their
    // components.
    GameFrameworkEntry::Shutdown();
    Singletons::DestroyAll();
    IsPause = false;
    IsMainThreadBlocked = true;
    CurState.clear();
    LowMemoryReported.Clear();
}

// Each report is logged, but listeners are told only after the wait: if they were told at 100,
// cdTime is 160, so a report at 130 or at exactly 160 stops here and one at 161 goes through.
void GameManager::OnLowMemory() {
    Log::Warning("Low memory reported...");
    const double now = Clock::RealTime();
    if (cdTime >= now) return;
    cdTime = now + SecondsBetweenLowMemoryReports;
    LowMemoryReported();
}
