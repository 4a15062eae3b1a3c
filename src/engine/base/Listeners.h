// Listeners of one event, called in the order in which they were added. They may be added and
// removed during a call; one that throws is logged and the rest still run.
#pragma once

#include <vector>

#include "engine/base/Action.h"

template <class... Args>
class Listeners {
public:
    void Add(Action<Args...> listener) {
        if (listener) list.push_back(std::move(listener));
    }
    bool Has(const Action<Args...>& listener) const {
        for (auto& each : list)
            if (each == listener) return true;
        return false;
    }
    bool Remove(const Action<Args...>& listener) {
        for (auto each = list.begin(); each != list.end(); ++each) {
            if (*each == listener) {
                list.erase(each);
                return true;
            }
        }
        return false;
    }
    void Clear() { list.clear(); }
    bool Empty() const { return list.empty(); }
    void operator()(Args... args) {
        const auto told = list;
        for (auto& each : told) Safely("listener", [&] { each(args...); });
        std::erase_if(list, [](const Action<Args...>& each) { return !each.Alive(); });
    }

private:
    std::vector<Action<Args...>> list;
};
