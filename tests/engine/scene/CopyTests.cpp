/*
 * Copies trees of objects and checks that the copy stands on its own. Listed fields are carried
 * over by the engine and the rest by WhenCopied. References that point into the tree are turned to
 * the matching part of the copy, while those that point out of it stay as they are.
 */
#include "engine/data/Fields.h"
#include "tests/engine/scene/SceneTest.h"

namespace {
class Panel : public Component {
public:
    std::string title;
    int price = 0;
    Ref<SceneObject> icon;
    Ref<Transform> outside;
    std::vector<Ref<Panel>> others;
    int secret = 0;  // not listed: carried over by WhenCopied
    std::string seenWhenCreated;
    // Keeps what the title was at this moment, to show that fields are filled in before the hook
    // runs.
    void WhenCreated() override { seenWhenCreated = title; }
    void WhenCopied(const Component& sample) override {
        secret = static_cast<const Panel&>(sample).secret;
    }
    FIELDS(Panel, title, price, icon, outside, others)
};

using CopyTest = SceneTest;

TEST_F(CopyTest, ACopyIsTheSameTreeWithReferencesIntoItself) {
    SceneObject& board = SceneObject::Create("board");
    SceneObject& sample = SceneObject::Create("sample", &board);
    SceneObject& icon = SceneObject::Create("icon", &sample);
    icon.SetActive(false);
    icon.GetTransform().SetLocalPosition({7, 8});
    Panel& panel = sample.Add<Panel>();
    Panel& inner = icon.Add<Panel>();
    panel.title = "Piggy";
    panel.price = 5;
    panel.secret = 9;
    panel.icon = &icon;
    panel.outside = &board.GetTransform();
    // An inner reference within a list, and an empty one, which still counts towards its size.
    panel.others = {&inner, nullptr};
    inner.SetEnabled(false);

    SceneObject& copy = sample.Copy(&board);
    Panel& twin = *copy.Find<Panel>();
    ASSERT_EQ(copy.ChildCount(), 1);
    EXPECT_EQ(twin.title, "Piggy");
    EXPECT_EQ(twin.seenWhenCreated, "Piggy") << "hooks run on the finished copy";
    // The listed 5 and the 9 that WhenCopied brought.
    EXPECT_EQ(twin.price + twin.secret, 14);
    EXPECT_EQ(twin.icon, &copy.GetChild(0));
    EXPECT_EQ(twin.outside, &board.GetTransform());
    ASSERT_EQ(twin.others.size(), 2u);
    EXPECT_EQ(twin.others[0], copy.GetChild(0).Find<Panel>());
    EXPECT_FALSE(twin.others[0]->IsEnabled());
    EXPECT_FALSE(copy.GetChild(0).IsActiveSelf());
    EXPECT_EQ(copy.GetChild(0).GetTransform().GetLocalPosition(), Vector2(7, 8));

    sample.Destroy();
    // Would be empty if it still pointed into the sample.
    EXPECT_TRUE(twin.icon);
}

TEST_F(CopyTest, ATreeMayBeCopiedIntoItself) {
    SceneObject& row = SceneObject::Create("row");
    SceneObject& cell = SceneObject::Create("cell", &row);
    // The copy is hung into the tree it is made from. It must take the tree as it was, or it would
    // have to hold a copy of itself.
    SceneObject& copy = row.Copy(&cell);
    EXPECT_EQ(copy.GetParent(), &cell);
    EXPECT_EQ(copy.GetChild(0).ChildCount(), 0);
}
}  // namespace
