#include "engine/base/Action.h"

bool ActionList::Remove(const Action<>& action) {
    for (std::size_t i = actions.size(); i-- > 0;) {
        if (actions[i] == action) {
            actions.erase(actions.begin() + static_cast<std::ptrdiff_t>(i));
            return true;
        }
    }
    return false;
}

void ActionList::Run(std::string_view where) {
    const auto running = std::exchange(actions, {});
    for (auto& action : running) Safely(where, [&] { action(); });
}
