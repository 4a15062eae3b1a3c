// The one place where features plug into shared screens and rules. Each feature has a provider,
// which adds its behaviours once, when the registry is first used (the tables are read by then):
//
//   void StoryOrders::GetCustomContentBehaviour(CustomContentBehaviourCollection& content)
//   {
//       content.Add<GeneralMapTopPopupBehaviour>(PopupRow{...});
//   }
//
// Feature::Behaviours hands a provider in. Screens ask by kind; a behaviour belongs to its own
// class and to each that it derives from:
//
//   for (auto* popup : CustomContentBehaviourCollection::Instance()
//            .GetActiveBehaviours<MapTopPopupBehaviour>()) ...
#pragma once

#include <memory>
#include <typeindex>
#include <unordered_map>
#include <utility>
#include <vector>

#include "framework/core/Hooks.h"
#include "framework/core/Singleton.h"
#include "plugins/CustomContentBehaviour.h"
#include "ui/MaskToken.h"

class CustomContentBehaviourCollection;
class Transform;

// Each feature's provider, in the order in which behaviours are queried. One that throws keeps what
// it has added, and the rest still run.
const Hooks<CustomContentBehaviourCollection&>& ContentProviders();

class CustomContentBehaviourCollection : public Singleton<CustomContentBehaviourCollection> {
public:
    static CustomContentBehaviourCollection& Instance();

    void RegisterContent(const Hooks<CustomContentBehaviourCollection&>& providers);
    // The behaviour stays for the whole run.
    template <class T, class... Args>
    T& Add(Args&&... args) {
        T* made = new T(std::forward<Args>(args)...);
        behaviours.push_back(std::unique_ptr<CustomContentBehaviour>(made));
        return *made;
    }

    // All of a kind, in the order in which they were added. The list may only grow.
    template <class T>
    const std::vector<T*>& GetBehaviourSet();
    template <class T>
    std::vector<T*> GetBehaviours() {
        return GetBehaviourSet<T>();
    }
    // Returns those whose Active() is true. One that throws counts as inactive.
    template <class T>
    std::vector<T*> GetActiveBehaviours();
    template <class T>
    std::vector<T*> GetInactiveBehaviours();  // all others

    // Energy was spent on the board, at `source`. When that queued popups, touches are held for a
    // second, and then the queue starts.
    static void InvokeActiveEnergyConsumeBehaviours(int energy, Transform& source);
    static constexpr float EnergyConsumeProcessBufferSeconds = 1;

private:
    struct AnySet {
        virtual ~AnySet() = default;
    };
    template <class T>
    struct Set : AnySet {
        std::vector<T*> members;
        std::size_t seen = 0;  // the number of behaviours already scanned
    };
    static bool IsActive(const CustomContentBehaviour& behaviour);
    void OnEnergyConsumeProcessBufferDelayEnd();

    std::vector<std::unique_ptr<CustomContentBehaviour>> behaviours;
    std::unordered_map<std::type_index, std::unique_ptr<AnySet>> sets;
    bool isFilled = false;
    MaskToken energyMask;  // while the second runs
};

template <class T>
const std::vector<T*>& CustomContentBehaviourCollection::GetBehaviourSet() {
    auto& held = sets[typeid(T)];
    if (!held) held = std::make_unique<Set<T>>();
    auto& set = static_cast<Set<T>&>(*held);
    for (; set.seen < behaviours.size(); ++set.seen)
        if (auto* fitting = dynamic_cast<T*>(behaviours[set.seen].get()))
            set.members.push_back(fitting);
    return set.members;
}

template <class T>
std::vector<T*> CustomContentBehaviourCollection::GetActiveBehaviours() {
    std::vector<T*> active;
    for (T* each : GetBehaviours<T>())
        if (IsActive(*each)) active.push_back(each);
    return active;
}

template <class T>
std::vector<T*> CustomContentBehaviourCollection::GetInactiveBehaviours() {
    std::vector<T*> inactive = GetBehaviours<T>();
    std::erase_if(inactive, [](T* each) { return IsActive(*each); });
    return inactive;
}
