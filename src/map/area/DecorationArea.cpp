#include "map/area/DecorationArea.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Scene.h"
#include "map/area/DecorationObject.h"
#include "map/decoration/DecorationModel.h"

FIELDS_OF(DecorationArea, areaId, backdrop, sides, sun | MayBeMissing, season, decorationObjects)

namespace {
constexpr float ZoomInSeconds = 0.5f, ZoomOutSeconds = 0.3f;
}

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
    for (const auto& object : decorationObjects)
        if (object->positionID == position + 1) return object.Get();
    return nullptr;
}

void DecorationArea::FirstTimeDecorate(int position, Action<> played) {
    DecorationObject* object = FindObject(position);
    if (!object) return played();
    const Action<> zoomOut = On(this, [=, this] { ZoomTo({}, 1, ZoomOutSeconds, played); });
    ZoomIn(*object,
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
    const float maxX = std::abs(factor * area.x - screen.x) / 2;
    const float maxY = std::abs(factor * area.y - screen.y) / 2;
    return {std::clamp(wanted.x, -maxX, maxX),
            std::min(std::max(wanted.y, FootMargin - maxY), maxY)};
}

void DecorationArea::ZoomIn(const DecorationObject& target, Action<> arrived) {
    const Vector2 wanted = target.scalePositionOffset;
    if (target.scaleFactor == 1 && std::hypot(wanted.x, wanted.y) < 1) return arrived();
    const Vector2 place = ClampZoom(wanted, target.scaleFactor, GetTransform().GetSize(),
                                    Scene::Root().GetTransform().GetSize());
    ZoomTo(place, target.scaleFactor, ZoomInSeconds, std::move(arrived));
}

void DecorationArea::ZoomTo(Vector2 place, float factor, float seconds, Action<> arrived) {
    Motion::MoveLocal(*this, place, seconds).Ease(Ease::OutCubic);
    Motion::Scale(*this, factor, seconds).Ease(Ease::OutCubic).OnComplete(std::move(arrived));
}
