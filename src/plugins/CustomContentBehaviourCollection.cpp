/*
 * Fills the registry of behaviours on its first use and passes spent energy on to those that are
 * active. If that lengthens the process queue, a mask is raised and a delayed task later drops it
 * and starts the queue.
 */
#include "plugins/CustomContentBehaviourCollection.h"

#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "plugins/BoardBehaviours.h"

CustomContentBehaviourCollection& CustomContentBehaviourCollection::Instance() {
    // The flag is set before the providers run, so one that calls Instance() gets the half-filled
    // registry instead of starting the registration again.
    auto& content = Singleton::Instance();
    // A provider may ask for what was added before it.
    if (!std::exchange(content.isFilled, true)) content.RegisterContent(ContentProviders());
    return content;
}

void CustomContentBehaviourCollection::RegisterContent(
    const Hooks<CustomContentBehaviourCollection&>& providers) {
    RunHooks(providers, *this);
}

bool CustomContentBehaviourCollection::IsActive(const CustomContentBehaviour& behaviour) {
    bool active = false;
    Safely("content behaviour", [&] { active = behaviour.Active(); });
    return active;
}

void CustomContentBehaviourCollection::InvokeActiveEnergyConsumeBehaviours(int energy,
                                                                           Transform& source) {
    auto& content = Instance();
    const int queued = GameManager::Process->Count();
    for (auto* behaviour : content.GetActiveBehaviours<EnergyConsumeBehaviour>())
        Safely("energy was spent", [&] { behaviour->OnEnergyConsume(energy, source); });
    // Growth from 2 to 3 steps raises the mask. Energy spent while it is held joins the wait
    // already running and adds no second task.
    if (GameManager::Process->Count() <= queued || content.energyMask.IsHeld()) return;
    content.energyMask.Raise(GlobalMaskReason::EnergyConsumeProcessBuffer);
    // Also when all tasks are cleared, or the mask would never fall.
    GameManager::Task->AddDelayTriggerTask(
        EnergyConsumeProcessBufferSeconds,
        On(&content, &CustomContentBehaviourCollection::OnEnergyConsumeProcessBufferDelayEnd),
        true);
}

void CustomContentBehaviourCollection::OnEnergyConsumeProcessBufferDelayEnd() {
    // Dropped first, so that energy spent by a step of the queue can raise it again.
    energyMask.Drop();
    GameManager::Process->ExecuteProcess();
}
