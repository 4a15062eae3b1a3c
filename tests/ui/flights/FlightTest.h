// Flying rewards in a game without pictures, on a clock that is moved by hand.
#pragma once

#include "engine/assets/Layout.h"
#include "engine/base/EngineLog.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/GameEvents.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "player/items/PendingItemPool.h"
#include "tables/DataTableComponent.h"
#include "tests/ui/UITest.h"
#include "ui/flights/FlyReward.h"

// Builds the components that a flying reward needs and lends two scene objects, one that runs the
// coroutine and one that receives the icon. Changes of coins, diamonds and energy end up in one
// list of numbers, while the receiver counts its own hits and ends. A test takes an icon from
// Spawn, starts its flight on the host, moves the frames on and compares the two records.
struct FlightTest : UITest {
    struct Host : Component {};

    // A counter that notes what reaches it.
    struct Counter : Component, IItemFlyReceiver {
        int hits = 0, ends = 0;
        bool fails = false;
        double endedAt = 0;
        ::ReceiverType ReceiverType() const override { return ::ReceiverType::Coin; }
        SceneObject& GetReceiverObject() override { return GetObject(); }
        Vector2 GetItemTargetPos(const MergeItemData&) override {
            Check();
            return GetTransform().GetPosition();
        }
        // The check comes before the count, so a counter that fails throws without having counted
        // the hit.
        void OnFlyHit(const MergeItemData&) override { Check(), ++hits; }
        void OnFlyEnd(const MergeItemData&) override { Check(), ++ends; }
        void Check() const {
            if (fails) throw std::runtime_error("a counter that is broken");
        }
    };

    Living ear;
    Ref<Host> host;
    Ref<Counter> counter;
    std::vector<int> shares;  // what counters were told, in order

    FlightTest() {
        EngineLog::PrintFrom(LogLevel::Error);
        // A braced list is evaluated from left to right, so the components come into being in the
        // order written here. The array serves only that order.
        Component* parts[] = {&Add<DataTableComponent>(),       &Add<PlayerDataComponent>(),
                              &Add<MergePlayerDataComponent>(), &Add<MergeEnergyComponent>(),
                              &Add<ResourceComponent>(),        &Add<ObjectPoolComponent>()};
        static_cast<void>(parts);
        host = &SceneObject::Create("host").Add<Host>();
        counter = &SceneObject::Create("counter").Add<Counter>();
        counter->GetTransform().SetPosition({0.2f, 0.9f});
        Hear<CoinNumChangeEventArgs>();
        Hear<DiamondNumChangedEventArgs>();
        Hear<EnergyNumChangeEventArgs>();
    }

    template <class T>
    static T& Add() {
        T& made = SceneObject::Create("part").Add<T>();
        made.TakeSlot();
        return made;
    }
    template <class Args>
    void Hear() {
        // The three kinds of event share one list, which keeps their order but not which currency
        // a number belongs to.
        GameManager::Event->Subscribe<Args>(
            On(ear, [this](const Args& args) { shares.push_back(args.ChangeNum); }));
    }

    FlyReward& Spawn(const std::string& kind, const MergeItemData& item) {
        FlyReward* icon = nullptr;
        GameManager::ObjectPool->Spawn(kind, kind, {}, nullptr, On(ear, [&](SceneObject& object) {
                                           icon = object.Find<FlyReward>();
                                       }));
        // The pool may hand over the object some frames later. Ten frames without one end the test
        // with the kind's name instead of a null icon.
        for (int i = 0; i < 10 && !icon; ++i) Frame();
        if (!icon) throw std::runtime_error("no icon " + kind);
        icon->GetObject().SetActive(true);
        // OnShow is not called here; a test that wants it calls it before it starts the flight.
        icon->OnInit(item, 1, true, nullptr);
        return *icon;
    }
};
