/*
 * Keeps handlers by event type and brings events to them, at once or through a queue. Fire puts an
 * event into the queue, which Update empties; FireNow goes straight to Deliver. The lock covers
 * the queue alone, so other threads may fire, while subscriptions and deliveries must stay on one
 * thread. Handlers may subscribe, unsubscribe and fire during a delivery, because each delivery
 * under way is registered and Erase moves it off a handler that goes.
 */
#include "framework/events/EventManager.h"

#include <list>
#include <mutex>
#include <queue>
#include <typeindex>

#include "framework/core/FrameworkError.h"

namespace {
void RequireValid(bool valid) {
    if (!valid) throw FrameworkError("Event handler is invalid.");
}
}  // namespace

struct EventManager::Body {
    using HandlerList = std::list<std::shared_ptr<const Handler>>;
    // A delivery under way, and the handler that it calls next.
    struct Delivery {
        Delivery(Body& body, HandlerList& list) : body(body), list(list), next(list.begin()) {
            body.deliveries.push_back(this);
        }
        // A handler may call FireNow, so deliveries nest. The inner one ends first, also when a
        // handler throws, so the last entry is the one to remove.
        ~Delivery() { body.deliveries.pop_back(); }
        Body& body;
        HandlerList& list;
        HandlerList::iterator next;
    };

    // No delivery may step onto a handler that is gone.
    void Erase(HandlerList& list, HandlerList::iterator handler) {
        // Erasing from a std::list leaves iterators to other elements valid, so only a delivery
        // about to call this very handler has to move on.
        for (Delivery* delivery : deliveries) {
            if (&delivery->list == &list && delivery->next == handler) ++delivery->next;
        }
        list.erase(handler);
    }

    std::unordered_map<std::type_index, HandlerList> handlers;
    std::vector<Delivery*> deliveries;
    std::mutex lock;  // guards the queue alone
    std::queue<Pooled<Event>> events;
};

EventManager::EventManager() : body(std::make_unique<Body>()) {}
EventManager::~EventManager() = default;

void EventManager::Subscribe(const std::type_info& type, std::unique_ptr<Handler> handler) {
    RequireValid(handler->Valid());
    // When an equal handler is already there, the new one is dropped and the old one keeps its
    // place in the order.
    if (!Check(type, *handler)) body->handlers[type].push_back(std::move(handler));
}

void EventManager::Unsubscribe(const std::type_info& type, const Handler& handler) {
    RequireValid(handler.Valid());
    Body::HandlerList& list = body->handlers[type];
    for (auto each = list.begin(); each != list.end(); ++each) {
        if ((*each)->Same(handler)) return body->Erase(list, each);
    }
}

bool EventManager::Check(const std::type_info& type, const Handler& handler) const {
    RequireValid(handler.Valid());
    auto found = body->handlers.find(type);
    return found != body->handlers.end() &&
           std::any_of(found->second.begin(), found->second.end(),
                       [&](auto& each) { return each->Same(handler); });
}

void EventManager::Fire(CommonEventType type, Values userDatas) {
    Fire(CommonEventArgs{type, std::move(userDatas), {}});
}

void EventManager::FireNow(CommonEventType type, Values userDatas) {
    FireNow(CommonEventArgs{type, std::move(userDatas), {}});
}

int EventManager::Count(const std::type_info& type) const {
    auto found = body->handlers.find(type);
    return found == body->handlers.end() ? 0 : static_cast<int>(found->second.size());
}

int EventManager::EventHandlerCount() const {
    // Types whose handlers have all gone keep an empty list in the map, so empty lists are not
    // counted.
    return static_cast<int>(std::count_if(body->handlers.begin(), body->handlers.end(),
                                          [](auto& each) { return !each.second.empty(); }));
}

int EventManager::EventCount() const {
    std::lock_guard guard(body->lock);
    return static_cast<int>(body->events.size());
}

void EventManager::Enqueue(Pooled<Event> event) {
    std::lock_guard guard(body->lock);
    body->events.push(std::move(event));
}

void EventManager::Update(float, float) {
    while (true) {
        Pooled<Event> event;  // goes back to its pool, also when a handler fails
        {
            std::lock_guard guard(body->lock);
            if (body->events.empty()) return;
            event = std::move(body->events.front());
            body->events.pop();
        }
        // The lock is released by now. A handler that fires needs it in Enqueue, and would block
        // forever if it were still held. If a handler throws, the events behind this one stay
        // queued for the next update.
        Deliver(event->Type(), event->Args());
    }
}

void EventManager::Deliver(const std::type_info& type, const void* args) {
    auto found = body->handlers.find(type);
    if (found == body->handlers.end()) return;
    // References into an unordered_map survive a rehash, so this one holds even when a handler
    // subscribes to a new type.
    auto& list = found->second;
    for (Body::Delivery delivery(*body, list); delivery.next != list.end();) {
        // Moves on before the call, so the handler may remove itself. One subscribed during the
        // delivery is still reached, unless the last handler is already running.
        auto current = delivery.next++;
        if ((*current)->Alive()) {
            auto handler = *current;  // may unsubscribe itself
            handler->Call(args);
        } else {
            // Handlers of a vanished owner are removed only here, when an event of their type is
            // delivered; until then Count includes them.
            body->Erase(list, current);
        }
    }
}

void EventManager::Shutdown() {
    // The swap keeps the lock short: the dropped events are destroyed at the end of the method,
    // without it.
    std::queue<Pooled<Event>> dropped;
    {
        std::lock_guard guard(body->lock);
        dropped.swap(body->events);
    }
    // Handlers go one by one through Erase, so that a delivery under way ends up at the end of its
    // list. The lists themselves stay, as such a delivery still refers to one.
    for (auto& [type, list] : body->handlers) {
        while (!list.empty()) body->Erase(list, list.begin());
    }
}
