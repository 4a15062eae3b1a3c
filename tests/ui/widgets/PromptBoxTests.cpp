/*
 * Checks hint boxes that open beside a point: where the panel stands, what closes it, and how it
 * grows with its text or its items. Positions are given in layout units from the middle of the
 * screen and turned into world units for the boxes, while touches are fed in pixels. Most tests
 * show a box, let its opening animation run and then measure the panel or the scale. Boxes with
 * items have to wait for their slots first, so their tests also cover slots that are late, reused
 * or never come. The info card at the end is tested for touches on its button, on its owner and
 * elsewhere.
 */
#include "engine/draw/Image.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "services/language/LocalizedText.h"
#include "tests/ui/widgets/WidgetsTest.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/prompts/InfoPromptBox.h"
#include "ui/widgets/prompts/ItemPromptBox.h"

namespace {
using Side = PromptBoxShowDirection;
constexpr Vector2 InWorldUnits(float x, float y) {
    return Vector2(x, y) / Screen::UnitsPerWorldUnit;
}

struct PromptBoxTest : WidgetsTest {
    // Where the panel is on the screen, in layout units from its middle.
    static Rect PanelOf(const PromptBox& box) {
        // Corner 0 is the lower left and corner 2 the upper right, which is all an upright
        // rectangle needs.
        Vector2 corners[4];
        box.box->GetWorldCorners(corners);
        const Vector2 low = corners[0] * Screen::UnitsPerWorldUnit;
        const Vector2 high = corners[2] * Screen::UnitsPerWorldUnit;
        return {low.x, low.y, high.x - low.x, high.y - low.y};
    }
};

// One case: the side and x at which a box opens, always at y 100, and where its panel must then
// be. The panel keeps a gap of 220 to the point: opened upwards it begins at 100 + 220 = 320, and
// downwards it ends at -120, so its lower edge is at -120 - 190 = -310. To the right of -500 it
// begins at -280. Sideways it is centred on the point's height, from 5 to 195.
struct Place {
    Side side;
    float x;
    float left, right, lower;  // of a panel of 600 by 190
};
class PanelPlaces : public PromptBoxTest, public testing::WithParamInterface<Place> {};
TEST_P(PanelPlaces, StayInsideTheScreen) {
    auto& box = Make<TextPromptBox>("<Node name='body'><Node name='box'/></Node>");
    box.ShowPromptBox(GetParam().side, InWorldUnits(GetParam().x, 100));
    // Keeps 40 free at the screen's edge. The screen reaches from -540 to 540, so a panel centred
    // on 400, which would end at 700, is moved back to end at 500. One centred on 200 ends at
    // exactly 500 and stays put.
    box.SetTriangleOffsetToMakeBoxInsideScreen(40);
    Pass(0.5);
    EXPECT_NEAR(PanelOf(box).x, GetParam().left, 0.5);
    EXPECT_NEAR(PanelOf(box).Right(), GetParam().right, 0.5);
    EXPECT_NEAR(PanelOf(box).y, GetParam().lower, 0.5);
}
INSTANTIATE_TEST_SUITE_P(, PanelPlaces,
                         testing::Values(Place{Side::Up, 0, -300, 300, 320},
                                         Place{Side::Up, 400, -100, 500, 320},
                                         Place{Side::Down, -500, -500, 100, -310},
                                         Place{Side::Down, 200, -100, 500, -310},
                                         Place{Side::Right, -500, -280, 320, 5},
                                         Place{Side::Left, 500, -320, 280, 5}));

TEST_F(PromptBoxTest, ABoxStaysOnTheScreenAlsoWhenNobodyAsksForIt) {
    auto& box = Make<TextPromptBox>("<Node name='body'><Node name='box'/></Node>");
    box.triangelOffset = 80;
    box.ShowPromptBox(Side::Up, InWorldUnits(500, 100));
    Pass(0.5);
    // Without a margin asked for, 10 units stay free: 540 - 10 = 530. Centred on its point, the
    // panel would have ended at 800.
    EXPECT_NEAR(PanelOf(box).Right(), 530, 0.5);
}

TEST_F(PromptBoxTest, ABoxThatHadToGiveWayStandsInTheMiddleWhereThereIsRoom) {
    auto& box = Make<TextPromptBox>("<Node name='body'><Node name='box'/></Node>");
    // The first show pushes the panel aside; the second has room, so nothing of that shift may be
    // left over.
    for (const float x : {400.0f, 0.0f}) {
        box.ShowPromptBox(Side::Up, InWorldUnits(x, 100));
        box.SetTriangleOffsetToMakeBoxInsideScreen(40);
        Pass(0.5);
    }
    EXPECT_NEAR(PanelOf(box).x, -300, 0.5);
}

TEST_F(PromptBoxTest, AnyTouchClosesItButOneOfItsOwnButton) {
    auto& box = Make<TextPromptBox>();
    auto& button = SceneObject::Create("button", &box.box->GetObject()).Add<DelayButton>();
    button.GetTransform().SetSize({80, 80});
    auto& reach = SceneObject::Create("reach", &button.GetObject()).Add<Image>();
    // The image is larger than its button, reaching 80 from the middle where the button reaches
    // 40. The touch 60 to the side therefore hits only the image, and still counts as the button's
    // because the image is its child.
    reach.GetTransform().SetSize({160, 160});
    const auto staysAfterTouch = [&](Vector2 place) {
        Input::FeedPress(0, place);
        Frame();
        Input::FeedRelease(0, place);
        Frame();
        return box.GetObject().IsActive();
    };
    box.ShowPromptBox(Side::Up, {0, 0});
    Pass(0.5);
    const Vector2 middle = Screen::FromWorld(button.GetTransform().GetPosition());
    EXPECT_TRUE(staysAfterTouch(middle));
    EXPECT_TRUE(staysAfterTouch(middle + Vector2(60, 0)));
    EXPECT_FALSE(staysAfterTouch({5, 5}));
}

TEST_F(PromptBoxTest, ThePanelGrowsWithItsText) {
    auto& box = Make<TextPromptBox>();
    box.ShowPromptBox(Side::Up, {0, 0});
    EXPECT_EQ(box.box->GetSize(), Vector2(600, 190));
    std::string words;
    for (int i = 0; i < 100; ++i) words += "long ";
    box.SetText(words);
    Pass(0.1);
    EXPECT_GT(box.box->GetHeight(), 190);
    // Growth has a limit: even 500 characters must not take the panel past 1000.
    EXPECT_LE(box.box->GetHeight(), 1000);
}

TEST_F(PromptBoxTest, EachShowStartsAnewAndAForbiddenOneDoesNot) {
    auto& box = Make<TextPromptBox>();
    box.ShowPromptBox(Side::Up, {0, 0});
    Pass(0.4);
    EXPECT_EQ(box.GetTransform().GetScale().x, 1);
    box.ShowPromptBox(Side::Down, {0, 0});
    // Read without a frame in between: a second show resets the scale at once instead of going on
    // from the open state.
    EXPECT_EQ(box.GetTransform().GetScale().x, 0);
    // A box below its point has its triangle on the upper edge, pointing back up.
    EXPECT_TRUE(box.triangleUp->GetObject().IsActive());
    EXPECT_FALSE(box.triangleDown->GetObject().IsActive());
    box.forbidShow = true;
    box.ShowPromptBox(Side::Up, {0, 0});
    // A forbidden show also hides the box that was still open from the call before.
    EXPECT_FALSE(box.GetObject().IsActive());
}

// A number of items and a cell size, with the grid expected in a box 1000 wide. Seven cells of 200
// fill rows of five, which leaves 5 and 2; balanced, the same two rows become 4 and 3. Cells wider
// than the box still get one column, a cell size of 0 puts all items in one row, and no items give
// a grid of 1 by 1.
struct GridCase {
    int count;
    float cell;
    bool balanced;
    int columns, rows;
};
class ItemGrids : public testing::TestWithParam<GridCase> {};
TEST_P(ItemGrids, AreAsWideAsTheBoxAllows) {
    const GridCase& with = GetParam();
    const ItemGrid grid = ItemGrid::Of(with.count, with.cell, 1000, with.balanced);
    EXPECT_EQ(grid.columns, with.columns);
    EXPECT_EQ(grid.rows, with.rows);
}
INSTANTIATE_TEST_SUITE_P(, ItemGrids,
                         testing::Values(GridCase{7, 200, false, 5, 2},
                                         GridCase{7, 200, true, 4, 2}, GridCase{1, 200, true, 1, 1},
                                         GridCase{10, 300, true, 3, 4},
                                         GridCase{3, 1200, false, 1, 3},  // wider than the box
                                         GridCase{3, 0, false, 3, 1},
                                         GridCase{0, 200, true, 1, 1}));

TEST_F(PromptBoxTest, ItemsAppearTogetherAndSlotsAreKept) {
    auto& box = Make<ItemPromptBox>();
    box.boxMaxWidth = 1000;
    const auto slots = [&] { return box.box->GetObject().FindAllBeneath<ItemSlot>(); };
    std::vector<MergeItemData> items(5, MergeItemData::CointItemData(7));
    box.Init(items);
    box.ShowPromptBox(Side::Up, InWorldUnits(500, 0));
    // Asked for before the slots have arrived, so the margin must be remembered and applied once
    // the width is known.
    box.SetTriangleOffsetToMakeBoxInsideScreen(40);
    // The box stays at scale 0 until its slots are there, so that items do not pop up one by one.
    EXPECT_EQ(box.GetTransform().GetScale().x, 0);
    Pass(1);
    EXPECT_EQ(box.GetTransform().GetScale().x, 1);
    EXPECT_EQ(slots().size(), 5u);
    EXPECT_NEAR(PanelOf(box).Right(), 500, 0.5)
        << "though its width was not known when it was asked";

    items.resize(3);
    box.Init(items);
    EXPECT_EQ(slots().size(), 3u);
    // The search that includes inactive objects still finds five: the two slots not needed are
    // hidden and kept for the next use.
    EXPECT_EQ(box.box->GetObject().FindAllBeneath<ItemSlot>(true).size(), 5u);
    items.resize(8);
    box.Init(items);
    // Slots that arrive after the release must not be left in the box, neither shown nor hidden.
    box.OnRelease();  // while a slot is on its way
    Pass(1);
    EXPECT_TRUE(box.box->GetObject().FindAllBeneath<ItemSlot>(true).empty());
}

TEST_F(PromptBoxTest, AnEmptyBoxAndAMissingSlotShowWhatThereIs) {
    auto& box = Make<ItemPromptBox>();
    box.Init({});
    box.ShowPromptBox(Side::Up, {0, 0});
    Pass(0.5);
    EXPECT_EQ(box.GetTransform().GetScale().x, 1);
    // A slot that cannot be found must not keep the box waiting for ever; it opens all the same.
    box.itemSlotAddressableName = "NoSuchSlot";
    box.Init({MergeItemData::CointItemData(7)});
    box.ShowPromptBox(Side::Up, {0, 0});
    Pass(0.5);
    EXPECT_EQ(box.GetTransform().GetScale().x, 1);
}

TEST_F(PromptBoxTest, ABoxOfItemsThatIsShownInAClosedFormStaysHidden) {
    auto& box = Make<ItemPromptBox>();
    SceneObject& form = SceneObject::Create("form");
    box.GetObject().SetParent(&form);
    form.SetActive(false);
    box.Init({});
    // Shown while its parent is inactive, the box must not appear late when the form opens again.
    box.ShowPromptBox(Side::Up, {0, 0});
    form.SetActive(true);
    Pass(0.5);
    EXPECT_FALSE(box.GetObject().IsActive());
}

TEST_F(PromptBoxTest, AScreenThatClosesTakesItsHintAlong) {
    SceneObject& screen = SceneObject::Create("screen");
    auto& box = Make<TextPromptBox>();
    box.GetObject().SetParent(&screen);
    box.ShowPromptBox(Side::Up, {0, 0});
    Pass(0.1);
    screen.SetActive(false);
    // Closing the screen ends the hint for good. Opening it again must neither bring the hint back
    // nor resume its animation.
    screen.SetActive(true);
    Pass(0.5);
    EXPECT_FALSE(box.GetObject().IsActive());
}

// Adds to the card the parts a layout would bring. The button's image child reaches 100 from the
// middle, and the text takes no touches, so that it cannot catch taps meant for the button
// beneath.
struct InfoPromptBoxTest : PromptBoxTest {
    InfoPromptBox& card = Make<InfoPromptBox>();
    int infos = 0;
    InfoPromptBoxTest() {
        auto& object = SceneObject::Create("infoButton", &card.GetObject());
        object.Add<Image>();
        card.infoButton = &object.Add<DelayButton>();
        SceneObject::Create("reach", &object).Add<Image>().GetTransform().SetSize({200, 200});
        card.progressText = &SceneObject::Create("text", &card.GetObject()).Add<Text>();
        card.progressText->takesTouches = false;
        card.BindInfoButton(On(&hearer, [this] { ++infos; }));
    }
    void Tap(Vector2 pixel) {
        Input::FeedPress(0, pixel);
        Frame();
        Input::FeedRelease(0, pixel);
        Pass(0.2);
    }
    bool IsShown() const { return card.GetObject().IsActive(); }
};

TEST_F(InfoPromptBoxTest, ATouchElsewhereClosesItButNotTheOneThatOpenedIt) {
    card.ShowPromptBox({0, 0});
    // No time has passed since the show, so this press stands for the touch that opened the card
    // and must not close it.
    Input::FeedPress(0, {10, 10});
    Frame();
    EXPECT_TRUE(IsShown());
    Input::FeedRelease(0, {10, 10});
    Pass(0.4);
    // The board is blocked only under an open card: not beside it, and nowhere once it has closed.
    EXPECT_TRUE(InfoPromptBox::ShouldBlockBoardInput({540, 960}));
    EXPECT_FALSE(InfoPromptBox::ShouldBlockBoardInput({10, 10}));

    // The second tap, 80 to the side, still falls on the button's larger image.
    for (const float beside : {0, 80}) Tap({540 + beside, 960});  // the info button
    EXPECT_EQ(infos, 2);
    EXPECT_TRUE(IsShown());
    // Touches on the owner leave the card open; here the owner is everything left of pixel 100.
    card.IsPointerOverOwner = [](Vector2 point) { return point.x < 100; };
    Tap({10, 10});
    EXPECT_TRUE(IsShown());
    Tap({200, 10});
    EXPECT_FALSE(IsShown());
    EXPECT_FALSE(InfoPromptBox::ShouldBlockBoardInput({540, 960}));
}

struct Count {
    int current, need;
    const char* text;  // empty: hidden
};
TEST_F(InfoPromptBoxTest, CountsOfNothingAreHidden) {
    // A negative need is shown as 0. The text is hidden only when both numbers are 0, so 0 of 5
    // can still be seen.
    for (const Count& each : {Count{0, 5, "0/5"}, Count{3, -2, "3/0"}, Count{0, 0, ""}}) {
        card.SetCount(each.current, each.need);
        const bool isShown = card.progressText->GetObject().IsActive();
        EXPECT_EQ(isShown ? card.progressText->GetText() : "", each.text);
    }
}
}  // namespace
