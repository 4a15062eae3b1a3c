#include "framework/events/EventManager.h"

#include "framework/core/FrameworkError.h"

namespace {
void RequireValid(bool valid) {
    if (!valid) throw FrameworkError("Event handler is invalid.");
}
}  // namespace

void EventManager::Subscribe(const std::type_info& type, std::unique_ptr<Handler> handler) {
    RequireValid(handler->Valid());
    if (!Check(type, *handler)) handlers[type].push_back(std::move(handler));
}

void EventManager::Unsubscribe(const std::type_info& type, const Handler& handler) {
    RequireValid(handler.Valid());
    HandlerList& list = handlers[type];
    for (auto each = list.begin(); each != list.end(); ++each) {
        if ((*each)->Same(handler)) return Erase(list, each);
    }
}

bool EventManager::Check(const std::type_info& type, const Handler& handler) const {
    RequireValid(handler.Valid());
    auto found = handlers.find(type);
    return found != handlers.end() && std::any_of(found->second.begin(), found->second.end(),
                                                  [&](auto& each) { return each->Same(handler); });
}

int EventManager::Count(const std::type_info& type) const {
    auto found = handlers.find(type);
    return found == handlers.end() ? 0 : static_cast<int>(found->second.size());
}

int EventManager::EventHandlerCount() const {
    return static_cast<int>(std::count_if(handlers.begin(), handlers.end(),
                                          [](auto& each) { return !each.second.empty(); }));
}

int EventManager::EventCount() const {
    std::lock_guard guard(lock);
    return static_cast<int>(events.size());
}

void EventManager::Enqueue(Pooled<Event> event) {
    std::lock_guard guard(lock);
    events.push(std::move(event));
}

void EventManager::Update(float, float) {
    while (true) {
        Pooled<Event> event;  // goes back to its pool, also when a handler fails
        {
            std::lock_guard guard(lock);
            if (events.empty()) return;
            event = std::move(events.front());
            events.pop();
        }
        Deliver(event->Type(), event->Args());
    }
}

void EventManager::Deliver(const std::type_info& type, const void* args) {
    auto found = handlers.find(type);
    if (found == handlers.end()) return;
    HandlerList& list = found->second;

    struct Cursor {
        Cursor(std::vector<Delivery*>& all, HandlerList& list) : all(all), at{&list, list.begin()} {
            all.push_back(&at);
        }
        ~Cursor() { all.pop_back(); }
        std::vector<Delivery*>& all;
        Delivery at;
    } cursor(deliveries, list);

    while (cursor.at.next != list.end()) {
        auto current = cursor.at.next++;
        if ((*current)->Alive()) {
            auto handler = *current;  // may unsubscribe itself
            handler->Call(args);
        } else {
            Erase(list, current);
        }
    }
}

// No delivery may step onto a handler that is gone.
void EventManager::Erase(HandlerList& list, HandlerList::iterator handler) {
    for (Delivery* delivery : deliveries) {
        if (delivery->list == &list && delivery->next == handler) ++delivery->next;
    }
    list.erase(handler);
}

void EventManager::Shutdown() {
    std::queue<Pooled<Event>> dropped;
    {
        std::lock_guard guard(lock);
        dropped.swap(events);
    }
    for (auto& [type, list] : handlers) {
        while (!list.empty()) Erase(list, list.begin());
    }
}
