/*
 * Follows components through their lives, from creation to the freeing of their memory, by having
 * each hook write a line into one shared list. Tests make witnesses, run frames and compare the
 * lines. Told hands over the list and empties it, so each comparison covers the time since the
 * last. Destroying takes effect at once for hooks and references, but the memory is freed at the
 * end of the frame, and several tests depend on that gap.
 */
#include "tests/engine/scene/SceneTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
// Outside the components, as their destructors still write to it.
std::vector<std::string> told;

// Writes down each of its hooks.
class Witness : public Component {
public:
    void WhenCreated() override { Tell("created"); }
    void WhenEnabled() override { Tell("enabled"); }
    void WhenStarted() override { Tell("started"); }
    void EachFrame() override {
        Tell("frame");
        // Emptied before it is called, so it runs once, even where the call destroys or disables
        // its own component.
        if (inFrame) std::exchange(inFrame, {})();
    }
    void LateInFrame() override { Tell("late"); }
    void WhenDisabled() override {
        Tell("disabled");
        if (whenDisabled) std::exchange(whenDisabled, {})();
    }
    void WhenDestroyed() override { Tell("destroyed"); }
    ~Witness() override { told.push_back("freed"); }

    std::function<void()> inFrame, whenDisabled;

private:
    void Tell(const char* hook) { told.push_back(GetName() + " " + hook); }
};

// Each lies where the one before it lay.
class Successor : public Component {
public:
    void WhenStarted() override { told.push_back(GetName() + " started"); }
    // One fixed place for all, so two of them must not live at the same time. Deleting has nothing
    // to give back.
    static void* operator new(std::size_t size) {
        alignas(std::max_align_t) static std::byte place[1024];
        return size <= sizeof place ? place : throw std::bad_alloc();
    }
    static void operator delete(void*) {}
};

using Lines = std::vector<std::string>;
Lines Told() {
    return std::exchange(told, {});
}

class LifeTest : public SceneTest {
protected:
    // Components of an earlier test may have written lines while they were cleared away.
    LifeTest() { told.clear(); }
    static Witness& Make(const char* name, SceneObject* parent = nullptr) {
        return SceneObject::Create(name, parent).Add<Witness>();
    }
};

TEST_F(LifeTest, HooksRunInTheOrderOfALife) {
    Witness& a = Make("a");
    EXPECT_EQ(Told(), (Lines{"a created", "a enabled"}));
    Frame();
    EXPECT_EQ(Told(), (Lines{"a started", "a frame", "a late"}));
    Frame();
    EXPECT_EQ(Told(), (Lines{"a frame", "a late"}));
    a.GetObject().SetActive(false);
    EXPECT_EQ(Told(), (Lines{"a disabled"}));
    Frame();
    EXPECT_EQ(Told(), Lines());
    a.GetObject().SetActive(true);
    a.GetObject().Destroy();
    // Enabled again and destroyed without a frame between: the disabling hook runs before the
    // destroying one, both inside the call.
    EXPECT_EQ(Told(), (Lines{"a enabled", "a disabled", "a destroyed"}));
    Frame();
    EXPECT_EQ(Told(), (Lines{"freed"}));
}

TEST_F(LifeTest, UnderAnInactiveParentItIsCreatedButWaitsForTheRest) {
    SceneObject& parent = SceneObject::Create("parent");
    parent.SetActive(false);
    Witness& child = Make("child", &parent);
    Frame();
    EXPECT_EQ(Told(), (Lines{"child created"}));
    // Its own switch is on, and it is the parent's that keeps it inactive.
    EXPECT_TRUE(child.GetObject().IsActiveSelf());
    EXPECT_FALSE(child.GetObject().IsActive());
    parent.SetActive(true);
    EXPECT_EQ(Told(), (Lines{"child enabled"}));
    child.SetEnabled(false);
    EXPECT_EQ(Told(), (Lines{"child disabled"}));
    parent.SetActive(false);
    // Already disabled by its own switch, so it is not told again.
    EXPECT_EQ(Told(), Lines());
}

TEST_F(LifeTest, AnAssemblyIsWholeBeforeItsFirstHook) {
    {
        // Holds back all hooks until the end of its scope. Then every component is created before
        // the first is enabled.
        Assembly assembly;
        Witness& parent = Make("parent");
        Make("child", &parent.GetObject());
        EXPECT_EQ(Told(), Lines());
    }
    EXPECT_EQ(Told(),
              (Lines{"parent created", "child created", "parent enabled", "child enabled"}));
}

TEST_F(LifeTest, ReferencesEndWithTheObjectThoughItsCallbackRunsOn) {
    Witness& parent = Make("parent");
    Ref<Witness> child = &Make("child", &parent.GetObject());
    Ref<SceneObject> object = &child->GetObject();
    bool ranOn = false;
    // A plain pointer is taken along, because `child` is empty as soon as the parent is destroyed.
    child->inFrame = [&, self = child.Get()] {
        parent.GetObject().Destroy();
        ranOn = self->GetName() == "child";  // the memory lasts until the end of the frame
        EXPECT_FALSE(child);
        EXPECT_FALSE(object);
        EXPECT_THROW(child->GetName(), MissingObject);
    };
    Frame();
    EXPECT_TRUE(ranOn);
    EXPECT_EQ(Scene::Root().ChildCount(), 0);
    EXPECT_EQ(std::count(told.begin(), told.end(), "freed"), 2);
}

TEST_F(LifeTest, ADisableHookMayCarryAnObjectOutOfTheDyingTree) {
    SceneObject& pool = SceneObject::Create("pool");
    Witness& owner = Make("owner");
    Ref<Witness> lent = &Make("lent", &owner.GetObject());
    // Runs while the owner is being destroyed, early enough to take its child out of the tree.
    owner.whenDisabled = [&] { lent->GetObject().SetParent(&pool); };
    owner.GetObject().Destroy();
    Frame();
    ASSERT_TRUE(lent);
    EXPECT_TRUE(lent->IsActive());
    EXPECT_EQ(lent->GetObject().GetParent(), &pool);
}

TEST_F(LifeTest, AFailingHookIsNamedInTheLogAndTheOthersStillRun) {
    ExpectError("EachFrame: no such plate");
    Make("first").inFrame = [] { throw std::runtime_error("no such plate"); };
    Make("second");
    Frame();
    EXPECT_EQ(std::count(told.begin(), told.end(), "second frame"), 1);
    // The log gives the component, its object and the hook, so the culprit can be found among
    // many.
    EXPECT_TRUE(LogSays("Witness \"first\", EachFrame: no such plate"));
}

// A function of its own, so that its name can be looked for among the logged calls.
void ReadTheLabel(const Ref<Witness>& label) {
    label->GetName();
}

TEST_F(LifeTest, AMissingObjectIsLoggedWithTheCallsThatLedToIt) {
#ifdef NDEBUG
    GTEST_SKIP() << "only in developer builds";
#endif
    ExpectError("missing ");
    Make("reader").inFrame = [] { ReadTheLabel(nullptr); };
    Frame();
    EXPECT_TRUE(LogSays("ReadTheLabel(Ref<")) << testing::PrintToString(log);
    EXPECT_TRUE(LogSays("SceneTest::Frame(")) << "behind the engine, which may join its functions";
}

TEST_F(LifeTest, FrameHooksMayDestroyAddAndSwitchEachOther) {
    Witness& a = Make("a");
    Witness& b = Make("b");
    a.inFrame = [&] {
        // b comes after a in the frame, so it loses its turn although it was active when the frame
        // began.
        b.GetObject().Destroy();
        Make("c");
        a.SetEnabled(false);
    };
    Frame();
    EXPECT_EQ(std::count(told.begin(), told.end(), "b frame"), 0);
    EXPECT_EQ(std::count(told.begin(), told.end(), "a late"), 0);
    Told();
    Frame();
    // c has no "started" here: that fell in the frame before, whose lines were thrown away.
    EXPECT_EQ(Told(), (Lines{"c frame", "c late"}));
}

TEST_F(LifeTest, AComponentDestroyedBeforeItsFirstFrameNeverStarts) {
    Scene::AtEndOfFrame(Always([] {
        Make("gone").GetObject().Destroy();
        // Leaves its memory to the next Successor. Were the start still due to it kept by address,
        // "second" below could be started twice.
        SceneObject::Create("gone").Add<Successor>().GetObject().Destroy();
    }));
    Frame();
    Told();
    Make("first");
    SceneObject::Create("second").Add<Successor>();
    Frame();
    // Everything new is started before the first frame hook runs.
    EXPECT_EQ(Told(), (Lines{"first created", "first enabled", "first started", "second started",
                             "first frame", "first late"}));
}

TEST_F(LifeTest, ARemovedComponentLeavesItsObjectInPlace) {
    Witness& witness = Make("a");
    SceneObject& object = witness.GetObject();
    witness.Remove();
    EXPECT_EQ(object.Find<Witness>(), nullptr);
    // An object cannot be without its transform, so removing that is refused.
    EXPECT_THROW(object.GetTransform().Remove(), std::logic_error);
    Frame();
    // The hooks ran inside Remove, and the frame freed the memory while the object stayed.
    EXPECT_EQ(Told(), (Lines{"a created", "a enabled", "a disabled", "a destroyed", "freed"}));
}
}  // namespace
