/*
 * Keeps the modules sorted by falling priority and runs them each frame and at shutdown, guarding
 * each call so that one failure does not stop the rest.
 */
#include "framework/core/GameFrameworkEntry.h"

#include "engine/base/Guard.h"
#include "engine/base/Lists.h"
#include "engine/base/Names.h"
#include "framework/core/ReferencePool.h"

namespace {
std::vector<GameFrameworkModule*> modules;

bool IsPresent(const GameFrameworkModule* module) {
    return Contains(modules, module);
}
}  // namespace

void GameFrameworkEntry::Add(GameFrameworkModule& module) {
    if (IsPresent(&module)) return;
    // Stops at the first lower priority: with 10, 6, 0 present, a new 6 lands before the 0.
    auto lower = std::find_if(modules.begin(), modules.end(), [&](GameFrameworkModule* other) {
        return other->Priority() < module.Priority();
    });
    modules.insert(lower, &module);
}

void GameFrameworkEntry::Remove(GameFrameworkModule& module) {
    std::erase(modules, &module);
}

void GameFrameworkEntry::Update(float elapseSeconds, float realElapseSeconds) {
    // A copy, because an update may add or remove modules; one added now first runs next frame.
    const auto present = modules;
    for (GameFrameworkModule* module : present) {
        if (!IsPresent(module)) continue;  // left during this frame
        Safely(ShortTypeName(typeid(*module)),
               [&] { module->Update(elapseSeconds, realElapseSeconds); });
    }
}

void GameFrameworkEntry::Shutdown() {
    while (!modules.empty()) {
        GameFrameworkModule* last = modules.back();
        modules.pop_back();
        Safely("module shutdown", [&] { last->Shutdown(); });
    }
    ReferencePool::ClearAll();
}
