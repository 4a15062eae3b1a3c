/*
 * Shows short hints by opening a form by name and filling it through IWeakHintForm. The public
 * functions differ only in the form, the place and the picture they choose; all of them end in
 * Show, which does its work once the form is shown. Places in the world are converted to layout
 * units on the way.
 */
#include "ui/UIExtension.h"

#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "player/items/ItemIcons.h"
#include "ui/GameUIComponent.h"

namespace {
Vector2 ToHintPlace(Vector2 worldPosition) {
    // Dividing by the pixels of one unit gives layout units: a screen point at x = 300 with 2
    // pixels to the unit lands at x = 150.
    return Screen::FromWorld(worldPosition) / Screen::PixelsPerUnit();
}

// Not masked: the hint disturbs nobody, and a form that is shown already begins anew.
void Show(const std::string& formName, const std::string& content, Vector2 place,
          const UIExtension::Texts& args, std::optional<std::string> sprite) {
    GameManager::UI->ShowUIForm(formName, Always([=](UIForm& form) {
                                    auto* hint = form.GetObject().Find<IWeakHintForm>();
                                    if (!hint) return Log::Error("{0} shows no hints", formName);
                                    // Text, place and picture are set before ShowHint, which
                                    // starts the play with them.
                                    hint->SetHintText(content, place, args);
                                    if (sprite) hint->SetWeakHintSpriteExtra(*sprite);
                                    hint->ShowHint();
                                }));
}
}  // namespace

void UIExtension::ShowWeakHint(const std::string& content, const Texts& args) {
    const Vector2 place{Screen::Size().x / 2, 0.15f * Screen::Size().y};
    Show("WeakHintMenu", content, place, args, "");
}

void UIExtension::ShowWeakHint(const std::string& content, Vector2 worldPosition,
                               const Texts& args) {
    ShowWeakHintWithSpriteExtra(content, worldPosition, "", args);
}

void UIExtension::ShowWeakHintWithSpriteExtra(const std::string& content, Vector2 worldPosition,
                                              const std::string& spriteAddress, const Texts& args) {
    Show("WeakHintMenu", content, ToHintPlace(worldPosition), args, spriteAddress);
}

void UIExtension::ShowWeakHintWithSpriteExtra(const std::string& content, Vector2 worldPosition,
                                              const MergeItemData& item, const Texts& args) {
    // The item is reduced to the address of its icon, so both overloads share one path.
    ShowWeakHintWithSpriteExtra(content, worldPosition, GameUtility::GetRewardIcon(item), args);
}

void UIExtension::ShowCustomWeakHint(const std::string& formName, const std::string& content,
                                     Vector2 worldPosition, const Texts& args) {
    // Without a value SetWeakHintSpriteExtra is not called, and the form keeps its own picture.
    Show(formName, content, ToHintPlace(worldPosition), args, std::nullopt);
}
