/*
 * Pops a one-sentence hint up at a given place, lets it rise, and then has its form hidden.
 * SetHintText must run before ShowHint, since it works out the start position that ShowHint uses.
 * The plate's width follows the words, and is fitted again once a picture has loaded.
 */
#include "guide/hints/WeakHintMenu.h"

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(WeakHintMenu, UIForm, root, weakHintText)

namespace {
constexpr float ColumnWidth = 1080;
constexpr float PlateRoom = 72;  // beside the words, both sides together
constexpr float LargestScale = 1.1f, PopTime = 0.15f;
constexpr float RiseHeight = 80, RiseTime = 1.2f;
}  // namespace

void WeakHintMenu::SetHintText(const std::string& content, Vector2 position,
                               const std::vector<std::string>& args) {
    weakHintText->ClearParameters();
    weakHintText->SetTerm(content);
    for (std::size_t i = 0; i < args.size(); ++i)
        weakHintText->SetParameterValue("{" + std::to_string(i) + "}", args[i]);
    weakHintText->OnLocalize(true);
    FitPlate();

    // The plate is measured at its largest scale, inside a column 1080 wide at the screen's
    // middle. A plate 600 wide counts as 660, so its position may lie up to 210 from the middle.
    // The `min` keeps the leeway from turning negative, which std::clamp does not allow.
    const Transform& plate = root->GetTransform();
    const float half = std::min(plate.GetWidth() * LargestScale, ColumnWidth) / 2;
    const float middle = Screen::Size().x / 2, leeway = ColumnWidth / 2 - half;
    const float highest = Screen::Size().y - plate.GetHeight() - RiseHeight;
    newStartPos = {std::clamp(position.x, middle - leeway, middle + leeway),
                   std::min(position.y, highest)};
}

void WeakHintMenu::FitPlate() {
    const float wanted = weakHintText->Target().GetPreferredSize().x + PlateRoom;
    // The cap is about 982, so that the pop to 1.1 stays within the column.
    root->GetTransform().SetWidth(std::min(wanted, ColumnWidth / LargestScale));
}

void WeakHintMenu::SetWeakHintSpriteExtra(const std::string& spriteAddress) {
    // An empty address only clears the former picture, which is how OnRelease lets the handle go.
    spriteHandle.Release();
    weakHintText->Target().SetSprites({});
    if (spriteAddress.empty()) return;
    spriteHandle =
        Assets::Load(AssetKind::Picture, spriteAddress, On(this, [this](AssetRequest icon) {
                         if (!icon.Succeeded()) return;
                         weakHintText->Target().SetSprites({icon.GetPicture()});
                         FitPlate();
                     }));
}

void WeakHintMenu::ShowHint() {
    Motion::Kill(root->GetObject());
    root->alpha = 1;
    root->GetTransform().SetAnchoredPosition(newStartPos);
    root->GetTransform().SetScale(0);
    Motion::Scale(*root, LargestScale, PopTime).OnComplete(On(this, &WeakHintMenu::Rise));
}

void WeakHintMenu::Rise() {
    Motion::Scale(*root, 1, PopTime);
    Motion::Fade(*root, 0, 0.5f).Delay(0.9f);
    Motion::MoveAnchored(*root, newStartPos + Vector2(0, RiseHeight), RiseTime)
        .OnComplete(On(this, [this] { GameManager::UI->HideUIForm(this); }));
}

void WeakHintMenu::OnRelease() {
    // The end of Rise would otherwise still ask to hide a form that is already released.
    Motion::Kill(root->GetObject());
    SetWeakHintSpriteExtra("");
    UIForm::OnRelease();
}
