// Lets parts of the game that do not know each other exchange events. An event is a plain struct;
// its type is its address:
//
//   GameManager::Event->Subscribe<CoinNumChangeEventArgs>(On(this, [this] { Refresh(); }));
//   GameManager::Event->Fire(CoinNumChangeEventArgs{5});
//   GameManager::Event->Fire(CommonEventType::EnterGuide);
//
// Handlers are called in the order of subscription. One whose owner is gone is never called.
#pragma once

#include <memory>
#include <typeinfo>

#include "engine/base/Action.h"
#include "framework/core/GameFrameworkEntry.h"
#include "framework/core/ReferencePool.h"
#include "framework/events/CommonEventArgs.h"

class EventManager : public GameFrameworkModule {
public:
    EventManager();
    ~EventManager() override;

    // A second subscription of an equal handler changes nothing.
    template <class T>
    void Subscribe(Action<const T&> handler) {
        Subscribe(typeid(T), std::unique_ptr<Handler>(new TypedHandler<T>(std::move(handler))));
    }
    template <class T>
    void Unsubscribe(Action<const T&> handler) {
        Unsubscribe(typeid(T), TypedHandler<T>(std::move(handler)));
    }
    template <class T>
    bool Check(Action<const T&> handler) const {
        return Check(typeid(T), TypedHandler<T>(std::move(handler)));
    }

    // Delivers at the next update of events; those fired while events are delivered come in the
    // same update. Any thread may fire.
    template <class T>
    requires std::is_class_v<T>
    void Fire(T args) {
        auto event = ReferencePool::Acquire<TypedEvent<T>>();
        event->args = std::move(args);
        Enqueue(std::move(event));
    }
    void Fire(CommonEventType type, Values userDatas = {});
    // Delivers before it returns. A handler's error ends the delivery and reaches the caller.
    template <class T>
    requires std::is_class_v<T>
    void FireNow(const T& args) { Deliver(typeid(T), &args); }
    void FireNow(CommonEventType type, Values userDatas = {});

    // Number of handlers of one event type.
    template <class T>
    int Count() const {
        return Count(typeid(T));
    }
    // Number of event types that have a handler.
    int EventHandlerCount() const;
    // Number of events that wait for delivery.
    int EventCount() const;

    void Update(float elapseSeconds, float realElapseSeconds) override;
    void Shutdown() override;

private:
    struct Handler {
        virtual ~Handler() = default;
        virtual void Call(const void* args) const = 0;
        virtual bool Valid() const = 0;
        virtual bool Alive() const = 0;
        virtual bool Same(const Handler& other) const = 0;  // of one event type
    };
    template <class T>
    struct TypedHandler : Handler {
        explicit TypedHandler(Action<const T&> action) : action(std::move(action)) {}
        void Call(const void* args) const override { action(*static_cast<const T*>(args)); }
        bool Valid() const override { return static_cast<bool>(action); }
        bool Alive() const override { return action.Alive(); }
        bool Same(const Handler& other) const override {
            return action == static_cast<const TypedHandler&>(other).action;
        }
        Action<const T&> action;
    };
    struct Event : IReference {
        virtual const std::type_info& Type() const = 0;
        virtual const void* Args() const = 0;
    };
    template <class T>
    struct TypedEvent : Event {
        const std::type_info& Type() const override { return typeid(T); }
        const void* Args() const override { return &args; }
        void Clear() override { args = T(); }
        T args;
    };
    void Subscribe(const std::type_info& type, std::unique_ptr<Handler> handler);
    void Unsubscribe(const std::type_info& type, const Handler& handler);
    bool Check(const std::type_info& type, const Handler& handler) const;
    int Count(const std::type_info& type) const;
    void Enqueue(Pooled<Event> event);
    void Deliver(const std::type_info& type, const void* args);

    struct Body;
    std::unique_ptr<Body> body;
};
