// The entry object of the game: reaches every framework component, and ticks the frame loop.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <typeinfo>

#include "engine/base/Action.h"
#include "engine/base/Listeners.h"
#include "framework/core/GameFrameworkComponent.h"

class AdsComponent;
class AppsFlyerComponent;
class DataNodeComponent;
class DataTableComponent;
class DownloadComponent;
class EventComponent;
class FirebaseComponent;
class FsmComponent;
class GameUIComponent;
class LocalizationComponent;
class MergeComponent;
class MergeEnergyComponent;
class MergePlayerDataComponent;
class MergeTaskComponent;
class NotificationComponent;
class ObjectPoolComponent;
class PlayerDataComponent;
class ProcedureComponent;
class ProcessComponent;
class ResourceComponent;
class SceneComponent;
class SoundComponent;
class TaskComponent;

class GameManager : public Component {
public:
    // A slot is empty until its component exists and again after it was destroyed.
    static Ref<DataTableComponent> DataTable;
    static Ref<DataNodeComponent> DataNode;
    static Ref<FsmComponent> Fsm;
    static Ref<ProcedureComponent> Procedure;
    static Ref<ObjectPoolComponent> ObjectPool;
    static Ref<PlayerDataComponent> PlayerData;
    static Ref<ResourceComponent> Resource;
    static Ref<DownloadComponent> Download;
    static Ref<EventComponent> Event;
    static Ref<SoundComponent> Sound;
    static Ref<SceneComponent> Scene;
    static Ref<AdsComponent> Ads;
    static Ref<TaskComponent> Task;
    static Ref<ProcessComponent> Process;
    static Ref<LocalizationComponent> Localization;
    static Ref<FirebaseComponent> Firebase;
    static Ref<AppsFlyerComponent> AppsFlyer;
    static Ref<GameUIComponent> UI;
    static Ref<NotificationComponent> Notification;
    static Ref<MergeComponent> Merge;
    static Ref<MergePlayerDataComponent> MergePlayerData;
    static Ref<MergeEnergyComponent> MergeEnergy;
    static Ref<MergeTaskComponent> MergeTask;

    // While set, the frame loop stands still and its time is lost.
    static inline bool IsPause = false;
    // Names an outside operation under way (a rewarded ad, a sign-in); else empty.
    static std::string CurState;
    // Set until the ads have finished initialising.
    static inline bool IsMainThreadBlocked = true;
    // The device ran low on memory; told at most once a minute.
    static Listeners<> LowMemoryReported;

    // Makes the root object with a child for each component kind. Components are created in this
    // order, and so are the modules of equal priority updated.
    static GameManager& Build(std::initializer_list<const ComponentKind*> components);

    // Refuses a second component of the same class.
    static void RegisterComponent(GameFrameworkComponent* component);
    // It is found no more. A component that is destroyed leaves by itself.
    static void UnregisterComponent(GameFrameworkComponent* component);
    // The component of exactly this class, or none.
    static GameFrameworkComponent* GetGameComponent(const std::type_info& type);
    // By its short or its full class name.
    static GameFrameworkComponent* GetGameComponent(std::string_view typeName);
    template <class T>
    static T* GetGameComponent() {
        return static_cast<T*>(GetGameComponent(typeid(T)));
    }
    // Fills a slot that is free. A component of a class derived from the slot's does not fit.
    template <class T>
    static void Take(Ref<T>& slot, T* component) {
        if (!slot && typeid(*component) == typeid(T)) slot = component;
    }

    void WhenCreated() override;
    void EachFrame() override;
    void WhenDestroyed() override;

private:
    void OnLowMemory();
    double cdTime = 0;  // real time before which no further low-memory report is told
};
