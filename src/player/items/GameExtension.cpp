/*
 * Writes item counts, prices and badge numbers into labels, and moves or scales scene objects
 * along one axis. The position and scale functions all go through two helpers, which take a getter
 * and setter pair and a pointer to the coordinate, x or y. Nothing is kept between calls: the
 * results live in the Text or Transform that is passed in.
 */
#include "player/items/GameExtension.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "player/fronts/PackageRecords.h"
#include "services/language/LocalizedText.h"
#include "tables/items/MergeItemData.h"

namespace {
// Pairs the getter and setter of one Transform value, so that the same helpers serve positions,
// local positions and scales. Both pointers must name the same value, or a change would read one
// and overwrite another.
struct Property {
    Vector2 (Transform::*get)() const;
    void (Transform::*set)(Vector2);
};
constexpr Property Position{&Transform::GetPosition, &Transform::SetPosition};
constexpr Property LocalPosition{&Transform::GetLocalPosition, &Transform::SetLocalPosition};
constexpr Property LocalScale{&Transform::GetScale, &Transform::SetScale};

// The setters take a whole vector, so the other coordinate is read first and written back
// unchanged: setting x to 5 on (2, 3) writes (5, 3).
void Set(SceneObject& object, const Property& property, float Vector2::*coordinate, float to) {
    Transform& place = object.GetTransform();
    Vector2 value = (place.*property.get)();
    value.*coordinate = to;
    (place.*property.set)(value);
}

void Add(SceneObject& object, const Property& property, float Vector2::*coordinate, float by) {
    const Vector2 value = (object.GetTransform().*property.get)();
    Set(object, property, coordinate, value.*coordinate + by);
}
}  // namespace

void GameExtension::SetItemText(Text& text, const MergeItemData& item, bool tight) {
    text.SetText(Format(tight ? "x{0}" : "x {0}", item.itemNum));
}

void GameExtension::SetItemAddText(Text& text, const MergeItemData& item, bool tight) {
    text.SetText(Format(tight ? "+{0}" : "+ {0}", item.itemNum));
}

void GameExtension::SetRedNumSignText(Text& text, int number) {
    text.SetFontSize(number < 10 ? 54 : 44);
    text.SetText(std::to_string(number));
}

void GameExtension::SetPriceFromProduct(Text& text, ProductNameType product) {
    const std::string price = PackageRecords::Get().GetPriceText(product);
    // Returning before the term is cleared is what leaves the label whole when there is no price.
    if (price.empty()) return;
    if (auto* localized = text.GetObject().Find<LocalizedText>()) localized->ClearTerm();
    text.SetText(price);
}

void GameExtension::SetPositionX(SceneObject& object, float to) {
    Set(object, Position, &Vector2::x, to);
}
void GameExtension::SetPositionY(SceneObject& object, float to) {
    Set(object, Position, &Vector2::y, to);
}
void GameExtension::AddPositionX(SceneObject& object, float by) {
    Add(object, Position, &Vector2::x, by);
}
void GameExtension::AddPositionY(SceneObject& object, float by) {
    Add(object, Position, &Vector2::y, by);
}
void GameExtension::SetLocalPositionX(SceneObject& object, float to) {
    Set(object, LocalPosition, &Vector2::x, to);
}
void GameExtension::SetLocalPositionY(SceneObject& object, float to) {
    Set(object, LocalPosition, &Vector2::y, to);
}
void GameExtension::AddLocalPositionX(SceneObject& object, float by) {
    Add(object, LocalPosition, &Vector2::x, by);
}
void GameExtension::AddLocalPositionY(SceneObject& object, float by) {
    Add(object, LocalPosition, &Vector2::y, by);
}
void GameExtension::SetLocalScaleX(SceneObject& object, float to) {
    Set(object, LocalScale, &Vector2::x, to);
}
void GameExtension::SetLocalScaleY(SceneObject& object, float to) {
    Set(object, LocalScale, &Vector2::y, to);
}
// The step is added, not multiplied: 0.2 on a scale of 1 gives 1.2, and once more gives 1.4.
void GameExtension::AddLocalScaleX(SceneObject& object, float by) {
    Add(object, LocalScale, &Vector2::x, by);
}
void GameExtension::AddLocalScaleY(SceneObject& object, float by) {
    Add(object, LocalScale, &Vector2::y, by);
}
