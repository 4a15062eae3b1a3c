/*
 * Places a bubble at a world position and ties its panel and pointer to one of four sides. Showing
 * hides the box first, sets it up at scale 0, pops it in and refreshes it now and once more after
 * a short delay. The kinds of box that size their panel do so in their own Refresh and then call
 * the base one, which needs the final width to keep the panel on the screen.
 */
#include "ui/widgets/prompts/PromptBox.h"

#include "engine/draw/Text.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/screen/ScreenPositionUtil.h"
#include "services/language/LocalizedText.h"
#include "ui/buttons/DelayButton.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(PromptBox, body, box, triangleUp, triangleDown, showDirection, forbidShow, centerOffset,
          triangelOffset, boxMinWidth, boxMinHeight, boxMaxWidth, boxMaxHeight,
          boxHorizontalPadding, boxVerticalPadding)
FIELDS_OF_AFTER(TextPromptBox, PromptBox, promptText, textMaxWidth, textMaxHeight)
FIELDS_OF_AFTER(ButtonPromptBox, PromptBox, kickButton)

namespace {
constexpr float ScreenWidth = 1080;    // of the column that all screens keep to
constexpr float RefreshDelay = 0.02f;  // by then the content is measured

// How a box stands beside its target: which way the body moves, which edge of the panel is tied to
// it, and how the pointer lies.
struct Side {
    Vector2 away, pivot;
    bool pointsDown;
    float pointerX, pointerRotation;
};
// Indexed by the value of PromptBoxShowDirection, so the order must match that enum. Each pivot is
// the panel edge that faces the target: for Up the middle of the lower edge, for Left the middle
// of the right one.
constexpr Side Sides[] = {
    {{0, 1}, {0.5f, 0}, true, 0, 0},      // Up
    {{0, -1}, {0.5f, 1}, false, 0, 0},    // Down
    {{-1, 0}, {1, 0.5f}, false, 5, -90},  // Left
    {{1, 0}, {0, 0.5f}, false, -4, 90},   // Right
};
const Side& SideOf(PromptBoxShowDirection direction) {
    return Sides[static_cast<int>(direction)];
}
}  // namespace

void PromptBox::ShowPromptBox(PromptBoxShowDirection direction, Vector2 target) {
    if (!BeginShow(direction, target)) return;
    PopIn(GetTransform());
    Refresh();
    // Without a task component the first refresh is the last one.
    if (GameManager::Task)
        GameManager::Task->AddDelayTriggerTask(RefreshDelay, On(this, [this] { Refresh(); }));
}

bool PromptBox::BeginShow(PromptBoxShowDirection direction, Vector2 target) {
    // Hidden before forbidShow is asked, so a forbidden call still closes a box that is open.
    HidePromptBox();
    if (forbidShow) return false;
    showDirection = direction;
    GetTransform().SetPosition(target);
    // Scale 0 comes before activation, so the box is not seen at full size ahead of its pop-in.
    GetTransform().SetScale(0);
    GetObject().SetActive(true);
    return true;
}

void PromptBox::HidePromptBox() {
    Motion::Kill(GetTransform());
    GetObject().SetActive(false);
}

void PromptBox::EachFrame() {
    // Only the frame in which a press begins counts. A touch on the panel itself, beside its
    // buttons, closes the box as well.
    if (!Input::PressBegan()) return;
    const auto isTouched = [](const Button* button) {
        return ScreenPositionUtil::IsOver(button->GetObject(), Input::PointerPosition());
    };
    if (std::ranges::none_of(GetObject().FindAllBeneath<Button>(), isTouched)) HidePromptBox();
}

// A screen that closes takes its hint along, or would open with it the next time.
void PromptBox::WhenDisabled() {
    HidePromptBox();
}

void PromptBox::Refresh() {
    const Side& side = SideOf(showDirection);
    const bool beside = side.away.x != 0;
    body->SetLocalPosition(side.away * centerOffset);
    box->SetPivot(side.pivot);
    // Beside the target the panel slides up or down by triangelOffset as it is; above or below it
    // slides sideways, within the screen. The pointer is not moved along, so it stays on the
    // target.
    box->SetLocalPosition(beside ? Vector2(0, triangelOffset) : Vector2(OffsetInsideScreen(), 0));
    triangleDown->GetObject().SetActive(side.pointsDown);
    triangleUp->GetObject().SetActive(!side.pointsDown);
    // Left and Right use triangleUp, turned by a quarter.
    Transform& pointer = side.pointsDown ? *triangleDown : *triangleUp;
    pointer.SetLocalPosition({side.pointerX, 0});
    pointer.SetRotation(side.pointerRotation);
}

void PromptBox::SetTriangleOffsetToMakeBoxInsideScreen(int padding) {
    // Takes effect at the next Refresh. When this is called right after ShowPromptBox, the delayed
    // refresh applies it; the value also stays for later shows.
    screenPadding = padding;
}

// Asked again at each refresh, since the panel may get its real width after it is shown.
float PromptBox::OffsetInsideScreen() const {
    const float x = GetTransform().GetPosition().x * Screen::UnitsPerWorldUnit;
    const float room = ScreenWidth / 2 - box->GetWidth() / 2 - static_cast<float>(screenPadding);
    // A panel too wide for the column would make the room negative and turn the bounds of the
    // clamp around; with 0 it is centred on the screen.
    const float farthest = std::max(room, 0.0f);
    // With a panel 600 wide and a padding of 40 the room is 540 - 300 - 40 = 200. A target at x
    // 400 gives 200 - 400 = -200, so the panel moves 200 to the left.
    return std::clamp(x + triangelOffset, -farthest, farthest) - x;
}

void TextPromptBox::SetText(const std::string& term) {
    promptText->SetTerm(term);
}

void TextPromptBox::SetParamValue(const std::string& value) {
    promptText->SetParameterValue("0", value);
}

void TextPromptBox::Refresh() {
    const Text& text = promptText->Target();
    const float width = std::min(text.GetPreferredSize().x, textMaxWidth);
    // The height depends on where the lines break, so the width must be settled first.
    const float height = std::min(text.GetPreferredHeight(width), textMaxHeight);
    text.GetTransform().SetSize({width, height});
    // The minimum is applied last and wins over the maximum. With the default sizes a text 300
    // wide and 100 high gets a panel of 600 by 190.
    box->SetSize({std::max(std::min(width + boxHorizontalPadding, boxMaxWidth), boxMinWidth),
                  std::max(std::min(height + boxVerticalPadding, boxMaxHeight), boxMinHeight)});
    PromptBox::Refresh();
}

void ButtonPromptBox::Init(Action<> action) {
    // Clearing first keeps the action of an earlier Init from running beside the new one.
    kickButton->onClick.Clear();
    kickButton->Bind(std::move(action));
}
