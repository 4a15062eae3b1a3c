// What features want to do at a moment that a lower layer knows. That layer declares the list and
// runs it; features hand in their entries (plugins/Feature.h). A hook that fails is logged, and the
// rest still run.
//
//   const Hooks<int>& EnergySpentHandlers();
//   RunHooks(EnergySpentHandlers(), 5);
#pragma once

#include <string>
#include <type_traits>
#include <vector>

#include "engine/base/Guard.h"

template <class... Args>
struct Hook {
    std::string name;
    void (*run)(Args...);
};
template <class... Args>
using Hooks = std::vector<Hook<Args...>>;

template <class... Args>
void RunHooks(const Hooks<Args...>& hooks, std::type_identity_t<Args>... args) {
    for (auto& hook : hooks) Safely(hook.name, [&] { hook.run(args...); });
}
