/*
 * Checks the tree of scene objects: searching it, ordering and moving its nodes, and the geometry
 * that follows from parents, anchors and the screen. The tests build small trees and read results
 * straight back, mostly without running a frame; the canvas is the exception, as it takes on a new
 * screen size in a frame.
 */
#include "tests/engine/scene/SceneTest.h"

namespace {
class Mark : public Component {};
class SpecialMark : public Mark {};

using TreeTest = SceneTest;

// Compares each axis by itself, since positions that went through several transforms carry
// rounding errors.
void ExpectNear(Vector2 got, Vector2 wanted, float within = 0.001f) {
    EXPECT_NEAR(got.x, wanted.x, within);
    EXPECT_NEAR(got.y, wanted.y, within);
}

// The tree is top with the children hidden and shown, and leaf sits beneath the inactive hidden.
// Searches downward skip inactive branches unless told otherwise, and go through a branch to its
// end before the next sibling, so leaf comes before shown.
TEST_F(TreeTest, FindsComponentsOnAboveAndBeneathInHierarchyOrder) {
    SceneObject& top = SceneObject::Create("top");
    SceneObject& hidden = SceneObject::Create("hidden", &top);
    SceneObject& leaf = SceneObject::Create("leaf", &hidden);
    SceneObject& shown = SceneObject::Create("shown", &top);
    hidden.SetActive(false);
    auto& first = leaf.Add<SpecialMark>();
    auto& second = shown.Add<Mark>();
    EXPECT_EQ(top.FindBeneath<Mark>(), &second);
    EXPECT_EQ(top.FindBeneath<Mark>(true), &first);
    EXPECT_EQ(top.FindAllBeneath<Mark>(true), (std::vector<Mark*>{&first, &second}));
    EXPECT_EQ(leaf.FindAbove<Mark>(), &first);
    // The search upward starts with the object itself; false leaves it out.
    EXPECT_EQ(leaf.FindAbove<SpecialMark>(false), nullptr);
    EXPECT_EQ(top.Find<Mark>(), nullptr);
    // A derived component counts as the one asked for, so nothing is added.
    EXPECT_EQ(&leaf.FindOrAdd<Mark>(), &first);
}

TEST_F(TreeTest, FindsNodesByPathAndName) {
    SceneObject& panel = SceneObject::Create("panel");
    SceneObject& body = SceneObject::Create("body", &panel);
    SceneObject& deep = SceneObject::Create("title", &body);
    SceneObject& direct = SceneObject::Create("title", &panel);
    // FindChild looks at direct children and follows paths, while FindNamed goes down into each
    // branch and so meets the title in body first.
    EXPECT_EQ(panel.FindChild("title"), &direct);
    EXPECT_EQ(panel.FindNamed("title"), &deep);
    EXPECT_EQ(Scene::Root().FindChild("panel/body/title"), &deep);
    EXPECT_EQ(Scene::Root().FindChild("panel/foot/title"), nullptr);
}

TEST_F(TreeTest, SiblingsKeepTheOrderTheyAreGiven) {
    SceneObject& parent = SceneObject::Create("parent");
    SceneObject* a = &SceneObject::Create("a", &parent);
    SceneObject* b = &SceneObject::Create("b", &parent);
    SceneObject* c = &SceneObject::Create("c", &parent);
    c->SetFirstSibling();
    EXPECT_EQ(parent.GetChildren(), (std::vector{c, a, b}));
    c->SetSiblingIndex(1);
    EXPECT_EQ(parent.GetChildren(), (std::vector{a, c, b}));
    a->SetLastSibling();
    // The order is now c, b, a.
    EXPECT_EQ(a->SiblingIndex(), 2);
    // Putting a parent beneath its own child would close a ring, so it is refused.
    EXPECT_THROW(parent.SetParent(a), std::logic_error);
}

TEST_F(TreeTest, AWorldUnitIs960LayoutUnitsFromTheMiddleOfTheScreen) {
    Transform& place = SceneObject::Create("place").GetTransform();
    // 480 / 960 = 0.5 and -960 / 960 = -1.
    place.SetLocalPosition({480, -960});
    ExpectNear(place.GetPosition(), {0.5f, -1});
    place.SetPosition({-0.25f, 0.5f});
    ExpectNear(place.GetLocalPosition(), {-240, 480});
    // The middle of the screen is {540, 960}, so the object's centre at {-240, 480} is the pixel
    // {300, 1440}. The next point is 55 pixels higher and outside.
    EXPECT_TRUE(place.ContainsScreenPoint({300, 1440}));
    EXPECT_FALSE(place.ContainsScreenPoint({300, 1495}));
}

struct Reparenting {
    const char* name;
    Vector2 scale;
    Vector3 angles;
};
void PrintTo(const Reparenting& each, std::ostream* out) {
    *out << each.name;
}
class KeepPlaceTest : public SceneTest, public ::testing::WithParamInterface<Reparenting> {};

// Moves an object between two parents that differ in place, scale and rotation, and compares its
// corners in the world. Both parents scale evenly: an uneven scale above a turned child would
// shear it, which a scale and a rotation of its own can't express.
TEST_P(KeepPlaceTest, KeepsItsLookUnderAnotherParent) {
    Transform& from = SceneObject::Create("from").GetTransform();
    from.SetLocalPosition({100, 50});
    from.SetScale({2, 2});
    from.SetRotation(30);
    Transform& to = SceneObject::Create("to").GetTransform();
    to.SetLocalPosition({-300, 20});
    to.SetScale(0.5f);
    to.SetRotation(-45);
    SceneObject& moved = SceneObject::Create("moved", &from.GetObject());
    moved.GetTransform().SetLocalPosition({10, 20});
    moved.GetTransform().SetScale(GetParam().scale);
    moved.GetTransform().SetAngles(GetParam().angles);
    Vector2 before[4], after[4];
    moved.GetTransform().GetWorldCorners(before);
    moved.SetParent(&to.GetObject(), Keep::WorldPlace);
    moved.GetTransform().GetWorldCorners(after);
    for (int i = 0; i < 4; ++i) ExpectNear(after[i], before[i], 1e-5f);

    moved.SetParent(&from.GetObject(), Keep::WorldPlace);
    // The corners alone don't settle this. A scale of {-1, 1} turned by 10 degrees looks the same
    // as {1, -1} turned by 190, and the original pair must come back.
    ExpectNear(moved.GetTransform().GetScale(), GetParam().scale);
    EXPECT_NEAR(moved.GetTransform().GetAngles().z, GetParam().angles.z, 0.01f);
}
INSTANTIATE_TEST_SUITE_P(Looks, KeepPlaceTest,
                         ::testing::Values(Reparenting{"plain", {1, 1}, {}},
                                           Reparenting{"turned", {1, 3}, {0, 0, 70}},
                                           Reparenting{"mirrored", {-1, 1}, {0, 0, 10}},
                                           Reparenting{"upside down", {1, -2}, {}}),
                         [](auto& info) {
                             // GoogleTest allows no spaces in the names of cases, so "upside down"
                             // becomes "upsidedown".
                             std::string name = info.param.name;
                             std::erase(name, ' ');
                             return name;
                         });

TEST_F(TreeTest, AStretchedRectangleFollowsItsParentAtOnce) {
    SceneObject& panel = SceneObject::Create("panel");
    panel.GetTransform().SetSize({400, 300});
    Transform& inner = SceneObject::Create("inner", &panel).GetTransform();
    inner.SetAnchors({0, 0}, {1, 1});
    // Distances from the parent's lower left and upper right corners. The width is 400 - 10 - 30 =
    // 360 and the height 300 - 20 - 40 = 240. In x it runs from -190 to 170, so its centre is at
    // -10.
    inner.SetOffsets({10, 20}, {-30, -40});
    EXPECT_EQ(inner.GetSize(), Vector2(360, 240));
    ExpectNear(inner.GetLocalPosition(), {-10, -10});
    Transform& corner = SceneObject::Create("corner", &panel).GetTransform();
    corner.SetAnchors({1, 1});
    corner.SetPivot({1, 1});
    // Anchor and pivot are both upper right corners, so the corner stays 5 units inside the
    // panel's: at 800 by 600 that is {400 - 5, 300 - 5}.
    corner.SetAnchoredPosition({-5, -5});
    panel.GetTransform().SetSize({800, 600});
    EXPECT_EQ(inner.GetSize(), Vector2(760, 540));
    ExpectNear(corner.GetLocalPosition(), {395, 295});
    // A fixed width changes the offsets and leaves the anchors stretched.
    inner.SetWidth(500);
    EXPECT_EQ(inner.GetSize(), Vector2(500, 540));
    EXPECT_EQ(inner.GetAnchorMax(), Vector2(1, 1));
}

TEST_F(TreeTest, TheCanvasFollowsTheScreen) {
    Transform& full = SceneObject::Create("full").GetTransform();
    full.FillParent();
    Screen::Resize({720, 1600});
    Frame();
    // The canvas keeps its width of 1080 units. 720 pixels make a factor of 1.5, and 1600 * 1.5 =
    // 2400.
    ExpectNear(full.GetSize(), {1080, 2400});
}

TEST_F(TreeTest, ACardShowsItsBackWhenTurnedAndItsParentTurnsItBack) {
    SceneObject& holder = SceneObject::Create("holder");
    Transform& card = SceneObject::Create("card", &holder).GetTransform();
    EXPECT_TRUE(card.FacesPlayer());
    card.SetAngles({0, 60, 0});
    // Turned by 60 degrees about the upright axis, x shrinks by the cosine, 0.5.
    ExpectNear(card.ToSpaceOf(holder.GetTransform(), {100, 100}), {50, 100});
    card.SetAngles({0, 180, 0});
    EXPECT_FALSE(card.FacesPlayer());
    ExpectNear(card.ToSpaceOf(holder.GetTransform(), {100, 100}), {-100, 100});
    // Two half turns add up to a full one, so the front shows again.
    holder.GetTransform().SetAngles({0, 180, 0});
    EXPECT_TRUE(card.FacesPlayer());
}
}  // namespace
