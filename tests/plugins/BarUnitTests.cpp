/*
 * Tests how units join an order bar, in which order they stand, and how a reward is led to one of
 * them. Bar and Unit are small fakes with real scene objects, so the order of the row's children
 * is the layout to check. A behaviour creates its unit with TryInitMergeBarUnit, is then laid out
 * through OnRefreshLayout with its filters deciding whether it shows, and hands out a route that
 * is usable while its unit can be seen.
 */
#include "plugins/orderbar/GeneralMergeBarUnitBehaviour.h"
#include "plugins/orderbar/GeneralMergeTaskUnitBehaviour.h"
#include "tests/ui/UITest.h"

namespace {
struct Unit : IOrderBarUnit {
    Unit(SceneObject& row, const std::string& name)
        : container(&SceneObject::Create(name, &row)),
          view(&SceneObject::Create("view", container.Get())) {
        // Together with the spacing of 20 in LayOut, a visible unit takes 220.
        container->GetTransform().SetWidth(200);
    }
    SceneObject* GetContainer() const override { return container.Get(); }
    SceneObject* GetView() const override { return view.Get(); }
    void StartTopBarActivityRewardCollection(const MergeItemData& reward, Transform&,
                                             Action<> completed) override {
        collected += reward.itemNum;
        completed();
    }
    // The container comes first, because the view is created inside it during initialisation.
    Ref<SceneObject> container, view;
    int collected = 0;
};
struct Bar : IOrderBar {
    IOrderBarUnit* SpawnContentUnit(const std::string& name) override {
        // The map owns the unit. Spawning the same name again destroys the earlier one, so
        // pointers to it then dangle.
        return (units[name] = std::make_unique<Unit>(row, name)).get();
    }
    IOrderBarUnit* GetContentUnit(const std::string& name) const override {
        const auto found = units.find(name);
        return found == units.end() ? nullptr : found->second.get();
    }
    std::string Order() const {
        std::string names;
        // A hidden unit gets a minus after its name, as in "UnitA- ".
        for (SceneObject* unit : row.GetChildren())
            names += unit->GetName() + (unit->IsActiveSelf() ? " " : "- ");
        return names;
    }
    SceneObject& row = SceneObject::Create("row");
    std::map<std::string, std::unique_ptr<Unit>> units;
};

template <class Behaviour>
struct WithToken : Behaviour {
    using Behaviour::Behaviour;
    RewardRoute TryGetTopBarRewardRoute(const MergeItemData& reward) override {
        // Only a wish board score may get a route, so energy gets nullptr.
        return this->TryCreateTopBarRewardRoute(reward, reward.IsWishBoardScore(), scheduled);
    }
    void OnGetRewardFromTopBar(const MergeItemData& reward, Transform& source) override {
        started = this->TryStartTopBarRewardRouteCollection(reward, source);
    }
    Action<> scheduled;
    bool started = false;
};

// Units are named like assets; these stand in for them.
class UnitA : public Component {
public:
    FIELDS(UnitA)
};
class UnitB : public Component {
public:
    FIELDS(UnitB)
};
class UnitC : public Component {
public:
    FIELDS(UnitC)
};

struct BarUnits : UITest {
    bool isRunning = true;
    Bar bar;
    // Declared before `a`, whose initialiser uses it. The lambda reads isRunning at each call, so
    // a test can end the event later.
    const Filters running = {[this] { return isRunning; }};
    WithToken<GeneralMergeBarUnitBehaviour> a{"UnitA", false, running};
    GeneralMergeBarUnitBehaviour b{"UnitB", false, {}};
    GeneralMergeTaskUnitBehaviour card{"UnitC", false, {}};
    BarUnits() { Scene::Register<UnitA, UnitB, UnitC>(); }

    // Lays out all units and says how long they are.
    float LayOut() {
        // Both values grow by the same amount with each unit, so they stay 10 apart: three units
        // give 660 and 670.
        float offset = 0, length = 10;
        for (MergeBarUnitBehaviour* each :
             {static_cast<MergeBarUnitBehaviour*>(&a), static_cast<MergeBarUnitBehaviour*>(&b),
              static_cast<MergeBarUnitBehaviour*>(&card)})
            each->OnRefreshLayout(bar, 20, offset, length);
        EXPECT_EQ(offset + 10, length);
        return offset;
    }
};
}  // namespace

TEST_F(BarUnits, StandInFrontAndAmongTheCards) {
    for (MergeBarUnitBehaviour* each :
         {static_cast<MergeBarUnitBehaviour*>(&card), static_cast<MergeBarUnitBehaviour*>(&a),
          static_cast<MergeBarUnitBehaviour*>(&b)})
        EXPECT_NE(each->TryInitMergeBarUnit(bar), nullptr);
    EXPECT_EQ(LayOut(), 3 * 220);
    EXPECT_EQ(bar.Order(), "UnitB UnitA UnitC ");

    // These two have no behaviour here. They show that the card stands after MergeTaskUnit but
    // before OrderSingleWaveRewardUnit, and that a hidden unit goes to the end.
    bar.SpawnContentUnit("MergeTaskUnit");
    bar.SpawnContentUnit("OrderSingleWaveRewardUnit");
    isRunning = false;
    EXPECT_EQ(LayOut(), 2 * 220);
    EXPECT_EQ(bar.Order(), "UnitB MergeTaskUnit UnitC OrderSingleWaveRewardUnit UnitA- ");
    isRunning = true;
    LayOut();
    EXPECT_EQ(bar.Order(), "UnitB UnitA MergeTaskUnit UnitC OrderSingleWaveRewardUnit ");
}

TEST_F(BarUnits, ARewardFindsItsWayWhileTheUnitCanBeSeen) {
    const MergeItemData token(1, MergeItemData::WISH_SCORE, 3);
    Transform& source = SceneObject::Create("reward").GetTransform();
    // No unit has been created yet, so there is nothing to lead to.
    EXPECT_EQ(a.TryGetTopBarRewardRoute(token), nullptr);
    auto* unit = static_cast<Unit*>(a.TryInitMergeBarUnit(bar));
    EXPECT_EQ(a.TryGetTopBarRewardRoute(MergeItemData::EnergyItemData(1)), nullptr);

    int scheduled = 0;
    a.scheduled = Always([&] { ++scheduled; });
    const RewardRoute route = a.TryGetTopBarRewardRoute(token);
    ASSERT_TRUE(route && route->IsUsable());
    EXPECT_EQ(route->target, &unit->container->GetTransform());
    route->NotifyScheduled();
    route->NotifyScheduled();
    EXPECT_EQ(scheduled, 1);
    bool isDone = false;
    route->startFinalCollectAndWait(source, Always([&] { isDone = true; }));
    EXPECT_TRUE(isDone);
    // The second collection, now without the route: 3 + 3 = 6.
    a.OnGetRewardFromTopBar(token, source);
    EXPECT_TRUE(a.started);
    EXPECT_EQ(unit->collected, 6);

    unit->view->SetActive(false);
    EXPECT_FALSE(route->IsUsable());
    unit->view->SetActive(true);
    EXPECT_TRUE(route->IsUsable());
    // Destroys the unit, so `unit` must not be used from here on. The route outlives it and has to
    // notice that its target is gone.
    bar.units.clear();
    EXPECT_FALSE(route->IsUsable());
    route->startFinalCollect(source);
    isDone = false;
    route->startFinalCollectAndWait(source, Always([&] { isDone = true; }));
    EXPECT_TRUE(isDone) << "whoever waits goes on";
    a.OnGetRewardFromTopBar(token, source);
    EXPECT_FALSE(a.started);
}
