/*
 * Builds screens from XML text and checks which nodes, components and bound members come out of
 * it, and which faults are reported. An element names a component class or a plain Node, and the
 * members listed in FIELDS are tied to the nodes that carry their names. Build makes the objects,
 * while Check goes through the same text and returns its faults. Classes have to be registered
 * before either of them runs, which the fixture does. Styles and the reader for other layouts
 * outlast a single build, so the fixture resets the styles, and a test that sets a reader takes it
 * away at its end.
 */
#include "engine/assets/Layout.h"

#include "engine/assets/Elements.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/Toggle.h"
#include "tests/engine/scene/SceneTest.h"
#include "tests/harness/ExpectedErrors.h"

namespace {
class RewardSlot : public Component {
public:
    Ref<Text> countText;
    Ref<Image> icon;
    FIELDS(RewardSlot, countText, icon)
};

class GiftPopUp : public Component {
public:
    Ref<Text> countText;
    Ref<Button> claimButton, closeButton;
    Ref<Transform> box;
    std::vector<Ref<RewardSlot>> slots;
    Ref<SceneObject> hint;
    float delay = 1;
    Colour glow;
    // Tells whether members were bound by the time the hook ran, since code in WhenCreated relies
    // on them.
    bool boundWhenCreated = false;
    void WhenCreated() override { boundWhenCreated = claimButton && countText; }
    // Without MayBeMissing, a layout that has no node for the hint would be reported as lacking
    // it.
    FIELDS(GiftPopUp, countText, claimButton, closeButton, box, slots, hint | MayBeMissing, delay,
           glow)
};

class LayoutTest : public SceneTest {
protected:
    LayoutTest() {
        RegisterEngineElements();
        Scene::Register(KindOf<RewardSlot>());
        Scene::Register(KindOf<GiftPopUp>());
    }
    // Styles are shared by all layouts, so one test's styles would otherwise change the next
    // test's screens.
    ~LayoutTest() override { Layout::SetStyles("<styles/>", "styles.xml"); }

    // The root element has to be a GiftPopUp, because its component is used without a check for
    // null.
    GiftPopUp& Build(std::string_view text) {
        SceneObject* root = Layout::Build(text, "GiftPopUp.xml", nullptr);
        return *root->Find<GiftPopUp>();
    }
    static std::vector<std::string> Check(std::string_view text) {
        std::vector<std::string> lines;
        for (auto& each : Layout::Check(text, "Gift.xml"))
            lines.push_back(Format("{0}:{1}: {2}", each.file, each.line, each.text));
        return lines;
    }
};
using Lines = std::vector<std::string>;

TEST_F(LayoutTest, BindsMembersToTheNodesOfTheirNames) {
    GiftPopUp& popup = Build(R"(
        <GiftPopUp size="900 1180" delay="0.5" glow="#ff800080">
          <RewardSlot name="slots"><Text name="countText" text="x3"/><Image name="icon" x="12" y="-4"/></RewardSlot>
          <RewardSlot name="slots" binds="box" active="false"/>
          <Text name="countText" text="12 &amp; more" font="50" align="Left" colour="#102030"/>
          <Button name="claimButton" anchor="bottom" y="80" interactable="false"/>
          <Button name="closeButton"/>
        </GiftPopUp>)");
    EXPECT_TRUE(popup.boundWhenCreated);
    EXPECT_EQ(popup.GetTransform().GetSize(), Vector2(900, 1180));
    EXPECT_EQ(popup.delay, 0.5f);
    // The last two digits are the alpha: hexadecimal 80 is 128 of 255.
    EXPECT_EQ(popup.glow, Colour::Hex(0xff8000, 128 / 255.0f));
    EXPECT_EQ(popup.countText->GetText(), "12 & more") << "the slot's own text belongs to the slot";
    EXPECT_EQ(popup.countText->align, TextAlign::Left);
    // Nodes that share a name fill the vector in the order of the text, the inactive one included.
    ASSERT_EQ(popup.slots.size(), 2u);
    EXPECT_EQ(popup.slots[0]->countText->GetText(), "x3");
    EXPECT_EQ(popup.slots[0]->icon->GetTransform().GetAnchoredPosition(), Vector2(12, -4));
    // "binds" ties a node to a further member, so the second slot is in slots and is the box as
    // well.
    EXPECT_EQ(popup.box, &popup.slots[1]->GetTransform());
    // The panel is 1180 high and measured from its middle, so its lower edge is at -590, and 80
    // above that is -510.
    EXPECT_EQ(popup.claimButton->GetTransform().GetLocalPosition().y, -510);
    EXPECT_FALSE(popup.claimButton->interactable);
    EXPECT_EQ(log, Lines());
}

TEST_F(LayoutTest, WhatALayoutLacksExistsOutOfSight) {
    GiftPopUp& popup = Build("<GiftPopUp><Text name='countText'/></GiftPopUp>");
    ASSERT_TRUE(popup.claimButton);
    EXPECT_TRUE(popup.claimButton->IsActive());
    // A member without a node gets one anyway, so code can use it without asking for null. It is
    // active but stands beneath a group with alpha 0, so it does not show.
    EXPECT_EQ(popup.claimButton->GetObject().FindAbove<GroupAlpha>()->alpha, 0);
    EXPECT_FALSE(popup.hint);
    EXPECT_EQ(
        Check("<GiftPopUp><Text name='countText'/>\n<Button name='claimButton'/></GiftPopUp>"),
        (Lines{"Gift.xml:1: GiftPopUp lacks closeButton, box"}));
}

TEST_F(LayoutTest, StylesBringAttributesAndChildrenAndElementsAddTheirOwn) {
    // A style named like an element applies to each such element, and others are asked for by
    // name. "from" takes over another style, "texts" gives a style to the texts within, and
    // children of a style become nodes of the element that uses it.
    Layout::SetStyles(R"(
        <styles>
          <Text font="30"/>
          <Button><Text name="label" text="plain"/></Button>
          <big font="60" colour="#ff0000"/>
          <key size="200 100" texts="big"><Text name="label" style="big"/></key>
          <wide-key from="key" size="400 100"/>
          <panel><Text name="title"/></panel>
        </styles>)",
                      "styles.xml");
    SceneObject* root = Layout::Build(R"(
        <GiftPopUp style="panel" title="Gifts">
          <Button name="claimButton" style="wide-key" text="Take"><Text name="price"/></Button>
          <Text name="countText"/>
          <Button name="closeButton" style="key" size="90 90"/>
          <Node name="box"/>
        </GiftPopUp>)",
                                      "GiftPopUp.xml", nullptr);
    EXPECT_EQ(root->FindNamed("title")->Find<Text>()->GetText(), "Gifts");
    // The element's own text goes to the label that came with the style, and the title above
    // reaches its node in the same way.
    EXPECT_EQ(root->FindChild("claimButton/label")->Find<Text>()->GetText(), "Take");
    // The price is written in the layout and not in the style, yet "texts" of key, taken over by
    // wide-key, gives it 60 and not the 30 of plain texts.
    EXPECT_EQ(root->FindChild("claimButton/price")->Find<Text>()->GetFontSize(), 60);
    EXPECT_EQ(root->FindChild("claimButton")->GetTransform().GetWidth(), 400);
    // An attribute on the element wins over its style, here 90 against 200.
    EXPECT_EQ(root->FindChild("closeButton")->GetTransform().GetWidth(), 90);
    EXPECT_EQ(root->FindChild("countText")->Find<Text>()->GetFontSize(), 30);
    EXPECT_EQ(log, Lines());
}

TEST_F(LayoutTest, ParticlesHaveTheirFirstColourFromAStyleOrTheirOwn) {
    // "from" has two meanings: in a style it can name another style, but for particles it is their
    // first colour. No style is called "#ff0000", so it has to arrive as the colour.
    Layout::SetStyles("<styles><dust speed='90' from='#ff0000'/></styles>", "styles.xml");
    const SceneObject* root = Layout::Build(
        "<Node><Particles name='red' style='dust'/><Particles name='blue' style='dust' "
        "from='#0000ff'/></Node>",
        "effect.xml", nullptr);
    EXPECT_EQ(root->FindChild("red")->Find<Particles>()->from, Colour::Hex(0xff0000));
    EXPECT_EQ(root->FindChild("blue")->Find<Particles>()->from, Colour::Hex(0x0000ff));
    EXPECT_EQ(log, Lines());
}

TEST_F(LayoutTest, AWidgetBringsItsOwnLayoutIntoAnother) {
    Layout::ReadOthersWith([](const std::string& name) -> std::string {
        // An empty answer means that there is no layout of that name.
        if (name != "RewardSlot") return "";
        // The widget holds another of its own kind. That inner one must not bring the layout in
        // again, or building would not come to an end.
        return "<RewardSlot size='200 240'><Text name='countText' text='x1'/><RewardSlot "
               "name='inner'/></RewardSlot>";
    });
    SceneObject* root = Layout::Build(
        "<Node><RewardSlot name='a' x='10'/><RewardSlot name='b' size='90 90'/></Node>", "menu.xml",
        nullptr);
    EXPECT_EQ(root->FindChild("a/countText")->Find<Text>()->GetText(), "x1");
    EXPECT_EQ(root->FindChild("a")->GetTransform().GetHeight(), 240);
    // The size given where the widget is used wins over 240, the height in its own layout.
    EXPECT_EQ(root->FindChild("b")->GetTransform().GetHeight(), 90);
    SceneObject* alone = Layout::Build("<RewardSlot><Text name='countText'/></RewardSlot>",
                                       "RewardSlot.xml", nullptr);
    // Built from its own file, the widget is not filled from the reader as well, or there would be
    // a second text.
    EXPECT_EQ(alone->FindAllBeneath<Text>().size(), 1u);
    Layout::ReadOthersWith(nullptr);
}

TEST_F(LayoutTest, ADamagedWidgetIsNamedOnceByTheScreenThatUsesIt) {
    ExpectError("RewardSlot.xml");
    // Static, so the reader below can use it without a capture.
    static constexpr const char* damaged = "<RewardSlot>\n<<Text name='countText'/></RewardSlot>";
    Layout::ReadOthersWith(
        [](const std::string& name) -> std::string { return name == "RewardSlot" ? damaged : ""; });
    const char* menu = "<Node><RewardSlot name='a'/><RewardSlot name='b'/></Node>";
    EXPECT_TRUE(Layout::Build(menu, "menu.xml", nullptr)->FindBeneath<RewardSlot>()->countText);
    // The menu uses the damaged widget twice, but the fault is logged once. The text after the
    // fault is bound nonetheless.
    ASSERT_EQ(log.size(), 1u);
    EXPECT_TRUE(log[0].starts_with("RewardSlot.xml:2: damaged")) << log[0];
    EXPECT_EQ(Check(menu).size(), 0u) << "a check comes to the widget's own file";
    EXPECT_EQ(Check(damaged).size(), 1u);
    Layout::ReadOthersWith(nullptr);
}

TEST_F(LayoutTest, AttributesReachFurtherComponentsAndPointAtNodes) {
    SceneObject* root = Layout::Build(R"(
        <Node name="menu">
          <ToggleGroup name="tabs"/>
          <Toggle name="first" group="tabs" also="SizeFitter HorizontalGroup" SizeFitter.width="false" spacing="7"/>
        </Node>)",
                                      "menu.xml", nullptr);
    SceneObject& first = *root->FindChild("first");
    EXPECT_EQ(first.Find<Toggle>()->group, root->FindChild("tabs")->Find<ToggleGroup>());
    EXPECT_FALSE(first.Find<SizeFitter>()->width);
    EXPECT_EQ(first.Find<RowGroup>()->spacing, 7);
    EXPECT_EQ(log, Lines());
}

struct Fault {
    const char* name;
    const char* text;
    const char* line;
};
// GoogleTest prints a parameter through this function, so a failure shows the case's name and not
// raw bytes.
void PrintTo(const Fault& each, std::ostream* out) {
    *out << each.name;
}
class LayoutFaultTest : public LayoutTest, public ::testing::WithParamInterface<Fault> {};

TEST_P(LayoutFaultTest, IsNamedWithFileAndLineAndTheRestIsBuilt) {
    // Each case logs some of these, so they are allowed for all and the exact line is checked
    // further down.
    AllowErrors("Text has no");
    AllowErrors("damaged: Error parsing element attribute");
    AllowErrors("is not possible here");
    AllowErrors("there is no component");
    AllowErrors("there is no style");
    AllowErrors("names none");
    // Makes a style whose name is one letter away from the one misspelt in the style case.
    Layout::SetStyles("<styles><panel/></styles>", "styles.xml");
    const auto lines = Check(GetParam().text);
    ASSERT_FALSE(lines.empty());
    // The fault itself has to come first. Further lines may follow it, since one mistake can cause
    // another.
    EXPECT_EQ(lines[0], GetParam().line);
    SceneObject* root = Layout::Build(GetParam().text, "Gift.xml", nullptr);
    ASSERT_TRUE(root);
    // Each case has a node of this name at or near the fault, so finding it shows that the build
    // carried on.
    EXPECT_TRUE(root->FindNamed("sound"));
    EXPECT_TRUE(LogSays(GetParam().line));
}
INSTANTIATE_TEST_SUITE_P(
    Cases, LayoutFaultTest,
    ::testing::Values(Fault{"element", "<Node>\n<Txt name='sound'/></Node>",
                            "Gift.xml:2: there is no component \"Txt\""},
                      Fault{"attribute", "<Node>\n\n<Text name='sound' colr='#123456'/></Node>",
                            "Gift.xml:3: Text has no \"colr\""},
                      Fault{"value", "<Node>\n<Text name='sound' align='Lefft'/></Node>",
                            "Gift.xml:2: align=\"Lefft\" is not possible here"},
                      Fault{"number", "<Node>\n<Text name='sound' size='12 x'/></Node>",
                            "Gift.xml:2: size=\"12 x\" is not possible here"},
                      Fault{"style",
                            "<Node name='sound2'>\n<Node name='sound' style='pannel'/></Node>",
                            "Gift.xml:2: there is no style \"pannel\""},
                      Fault{"reference", "<Node>\n<Toggle name='sound' group='tabs'/></Node>",
                            "Gift.xml:2: group=\"tabs\" is not possible here"},
                      Fault{"ungrouped",
                            "<Node>\n<Node also='ToggleGroup'><Toggle name='sound'/></Node></Node>",
                            "Gift.xml:1: the toggle sound stands in a group, but names none"},
                      Fault{"syntax", "<Node>\n<Text name='sound'/>\n<Text name=</Node>",
                            "Gift.xml:3: damaged: Error parsing element attribute"}),
    [](auto& info) { return info.param.name; });

TEST_F(LayoutTest, ACheckRunsNoHookAndLeavesNothingBehind) {
    const int before = Scene::Root().ChildCount();
    // Static because a local class cannot use ordinary local variables. It keeps its value when
    // the test is repeated in one process, hence the reset below.
    static int hooksRun;
    class Loud : public Component {
        void WhenCreated() override { ++hooksRun; }
    };
    hooksRun = 0;
    Scene::Register(KindOf<Loud>());
    Check("<Loud/>");
    EXPECT_EQ(hooksRun, 0);
    EXPECT_EQ(Scene::Root().ChildCount(), before);
}

TEST_F(LayoutTest, AClassWithoutALayoutGetsATidyScreenWithAllItsMembers) {
    GiftPopUp& popup = *Layout::Generate(KindOf<GiftPopUp>(), nullptr)->Find<GiftPopUp>();
    EXPECT_EQ(popup.GetObject().FindNamed("missing"), nullptr);
    // No text tells how many slots there are, so a generated screen fills a vector with three,
    // each complete with its own members.
    EXPECT_EQ(popup.slots.size(), 3u);
    EXPECT_TRUE(popup.slots[2]->icon);
    const Rect panel = popup.GetTransform().GetRect();
    const float foot = popup.claimButton->GetTransform().ToSpaceOf(popup.GetTransform(), {}).y;
    const float text = popup.countText->GetTransform().ToSpaceOf(popup.GetTransform(), {}).y;
    // Heights grow upwards and both are measured in the popup's own space: the button stands below
    // the text, yet above the panel's lower edge.
    EXPECT_LT(foot, text);
    EXPECT_GT(foot, panel.y);
}

TEST_F(LayoutTest, ADamagedFileWithoutAnyElementStillGivesItsClassAScreen) {
    ExpectError("GiftPopUp.xml");
    ExpectError("damaged: No document element found");
    // The text has no element to name a class, so the file's name does, and the screen is
    // generated from that class.
    SceneObject* root = Layout::Build("<<<", "GiftPopUp.xml", nullptr);
    ASSERT_TRUE(root);
    EXPECT_TRUE(root->Find<GiftPopUp>()->claimButton);
    // No class has this name either, so there is nothing to build, and a caller has to expect
    // null.
    EXPECT_EQ(Layout::Build("", "Nobody.xml", nullptr), nullptr);
}
}  // namespace
