/*
 * Builds a dark cover with a panel of texts and buttons out of scene objects, and closes it by
 * destroying the cover. Open makes the whole tree and returns the sheet, to which callers then add
 * buttons and perhaps a countdown. Buttons close the sheet before they run their action. EachFrame
 * handles the back key and the countdown, so neither acts before the next frame.
 */
#include "engine/services/local/Sheet.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"

namespace {
constexpr Vector2 PanelSize{820, 760};
constexpr Colour Ink = Colour::Hex(0x5a3a26);

// Falls back to a plain colour where the picture is missing, so a sheet can be read without the
// atlas.
Image& AddImage(SceneObject& object, const std::string& sprite, Colour plain) {
    auto& image = object.Add<Image>();
    if (Pictures::Has(sprite)) {
        image.SetPicture(Pictures::Find(sprite));
    } else {
        image.SetColour(plain);
    }
    return image;
}
}  // namespace

Sheet& Sheet::Open(const std::string& title, const std::string& text) {
    auto& cover = SceneObject::Create("Sheet");
    cover.GetTransform().FillParent();
    // A high order draws the sheet above the game's own screens.
    cover.Add<DrawOrder>().order = 32'000;
    cover.Add<Image>().SetColour(Colour::Hex(0x2c1a10, 0.7f));
    auto& sheet = cover.Add<Sheet>();
    auto& panel = SceneObject::Create("panel", &cover);
    panel.GetTransform().SetSize(PanelSize);
    AddImage(panel, "GeneralAtlas[panel]", Colour::Hex(0xfff3dc));
    // Must be set before the first Write, which hangs its text on the panel.
    sheet.panel = &panel;
    // Buttons get a parent of their own, so that AddButton can count them without the texts.
    sheet.buttons = &SceneObject::Create("buttons", &panel);
    sheet.Write(title, 280, 60);
    sheet.words = &sheet.Write(text, 130, 44);
    sheet.clock = &sheet.Write("", 10, 80);
    return sheet;
}

std::string Sheet::Translate(const std::string& english) {
    return translate ? translate(english) : english;
}

// The box is 700 wide and three times the font size high: 132 for a size of 44.
Text& Sheet::Write(const std::string& text, float y, float size) {
    auto& object = SceneObject::Create("text", panel.Get());
    object.GetTransform().SetSize({PanelSize.x - 120, size * 3});
    object.GetTransform().SetLocalPosition({0, y});
    auto& shown = object.Add<Text>();
    shown.SetFontSize(size);
    shown.SetText(Translate(text));
    shown.SetColour(Ink);
    // Lets touches through to what lies beneath the text.
    shown.takesTouches = false;
    return shown;
}

void Sheet::SetText(const std::string& text) {
    words->SetText(Translate(text));
}

void Sheet::AddButton(const std::string& label, Action<> pressed) {
    // The number of buttons so far decides the place. They stack upwards from the bottom: -270,
    // -150, -30, each 100 high with a gap of 20.
    const int place = buttons->ChildCount();
    auto& object = SceneObject::Create(label, buttons.Get());
    object.GetTransform().SetSize({PanelSize.x - 200, 100});
    object.GetTransform().SetLocalPosition({0, static_cast<float>(-270 + 120 * place)});
    AddImage(object, "GeneralAtlas[button-plate]", Colour::Hex(0xf2dcb4));
    auto& words = SceneObject::Create("label", &object);
    words.GetTransform().FillParent();
    auto& text = words.Add<Text>();
    text.SetText(Translate(label));
    text.SetColour(Ink);
    text.takesTouches = false;
    object.Add<Button>().Bind(On(this, [=, this] {
        // Closing first lets the action open another sheet without this one lying over it.
        Close();
        pressed();
    }));
}

void Sheet::AddWayOut(const std::string& label, Action<> pressed) {
    AddButton(label, std::move(pressed));
    // The button just added is the last child. A second way out takes the back key over from the
    // first.
    wayOut = &buttons->GetChild(buttons->ChildCount() - 1);
}

// Takes the first child until none is left, so each Destroy must lower the count at once for the
// loop to end.
void Sheet::RemoveButtons() {
    while (buttons->ChildCount() > 0) buttons->GetChild(0).Destroy();
}

void Sheet::CountDown(float seconds, Action<> then) {
    atEnd = std::move(then);
    // Unscaled time runs on while the game is paused or slowed.
    endsAt = Clock::UnscaledTime() + seconds;
}

void Sheet::EachFrame() {
    // The press closes the sheet, so nothing more is done in this frame; the back key thus wins
    // over a countdown that ends in the same one.
    if (wayOut && Input::BackKeyDown()) return wayOut->Find<Button>()->Press();
    if (!atEnd) return;
    const double left = endsAt - Clock::UnscaledTime();
    // Rounded up: 4.2 seconds show as "5", and "1" stands until the end.
    clock->SetText(left > 0 ? std::to_string(static_cast<int>(std::ceil(left))) : "");
    // `atEnd` is emptied before the action runs, so it runs once, and may itself start a new
    // countdown.
    if (left <= 0) std::exchange(atEnd, nullptr)();
}

void Sheet::Close() {
    GetObject().Destroy();
}
