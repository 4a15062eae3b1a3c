/*
 * Fills one area with its backdrop and objects, and wraps an object's change in a zoom. InitArea
 * puts the objects into their saved state before it asks for the backdrop, whose picture the sides
 * then take over. A first decoration runs as a chain of actions: zoom in, the object's own
 * animation, zoom out, then the caller's action. The zoom functions are static and move and scale
 * whatever view they are given.
 */
#include "map/area/DecorationArea.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "framework/core/Log.h"
#include "map/area/DecorationObject.h"
#include "map/decoration/DecorationModel.h"

FIELDS_OF(DecorationArea, areaId, backdrop, sides, sun | MayBeMissing, season, decorationObjects)

namespace {
constexpr float ZoomInSeconds = 0.5f, ZoomOutSeconds = 0.3f;

void ZoomTo(const Component& view, Vector2 place, float factor, float seconds, Action<> arrived) {
    // Both tweens last equally long, so the action hangs on the scale alone and runs once.
    Motion::MoveLocal(view, place, seconds).Ease(Ease::OutCubic);
    Motion::Scale(view, factor, seconds).Ease(Ease::OutCubic).OnComplete(std::move(arrived));
}
}  // namespace

void DecorationArea::InitArea(Action<> onFinished) {
    season->GetObject().SetLastSibling();
    for (const auto& object : decorationObjects) object->OnInit(areaId);
    const Action<> showSides = On(this, [this] {
        for (const auto& side : sides) side->SetPicture(backdrop->GetPicture());
    });
    backdropPicture.Load(*backdrop, DecorationModel::GetAreaDecorationObjectAssetNameById(areaId),
                         Always([=] {
                             showSides();
                             onFinished();
                         }),
                         false);
}

DecorationObject* DecorationArea::FindObject(int position) const {
    // Callers count from 0 and positionID from 1: position 2 finds the object with positionID 3.
    for (const auto& object : decorationObjects)
        if (object->positionID == position + 1) return object.Get();
    return nullptr;
}

void DecorationArea::FirstTimeDecorate(int position, Action<> played) {
    DecorationObject* object = FindObject(position);
    if (!object) return played();
    const Action<> zoomOut = On(this, [=, this] { ZoomOut(*this, played); });
    ZoomIn(*this, object->scalePositionOffset, object->scaleFactor,
           On(object, [=] { object->ShowUpgradeAnim(DecorationState::Decorated, zoomOut); }));
}

void DecorationArea::PlayExtraDecorateAnim(int position, Action<> played) {
    DecorationObject* object = FindObject(position);
    if (object) {
        object->ShowUpgradeAnim(DecorationState::ChangedAgain, std::move(played));
    } else {
        played();
    }
}

void DecorationArea::FreezeAllSkeletonIfSafe() {
    for (const auto& object : decorationObjects) object->FreezeAllSkeletonIfSafe();
}

Vector2 DecorationArea::ClampZoom(Vector2 wanted, float factor, Vector2 area, Vector2 screen) {
    constexpr float FootMargin = 5;
    // Half of what the enlarged area has beyond the screen is the room to each side. With factor
    // 1.5, area 1000 x 2000 and screen 800 x 1600 this gives 350 and 700, so a wish of (400, -900)
    // ends at (350, -695).
    const float maxX = std::abs(factor * area.x - screen.x) / 2;
    const float maxY = std::abs(factor * area.y - screen.y) / 2;
    if (std::abs(wanted.x) > maxX)
        Log::Warning("seem the offset is too much abs({0}) > maxX {1}", wanted.x, maxX);
    if (std::abs(wanted.y) > maxY)
        Log::Warning("seem the offset is too much targetY abs({0}) > maxY {1}", wanted.y, maxY);
    // The margin lifts the lower bound of y above the upper one when maxY is under 2.5, which
    // std::clamp does not allow. With min outermost, maxY then wins.
    return {std::clamp(wanted.x, -maxX, maxX),
            std::min(std::max(wanted.y, FootMargin - maxY), maxY)};
}

void DecorationArea::ZoomIn(const Component& view, Vector2 wanted, float factor, Action<> arrived,
                            bool isQuick) {
    // Nothing to enlarge and less than one unit to move: the action runs without a wait.
    if (factor == 1 && std::hypot(wanted.x, wanted.y) < 1) return arrived();
    Transform& body = view.GetTransform();
    const Vector2 place =
        ClampZoom(wanted, factor, body.GetSize(), Scene::Root().GetTransform().GetSize());
    if (!isQuick) return ZoomTo(view, place, factor, ZoomInSeconds, std::move(arrived));
    body.SetLocalPosition(place);
    body.SetScale(factor);
    arrived();
}

void DecorationArea::ZoomOut(const Component& view, Action<> arrived) {
    ZoomTo(view, {}, 1, ZoomOutSeconds, std::move(arrived));
}
