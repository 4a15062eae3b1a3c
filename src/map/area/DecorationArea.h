// One place of the village, from the layout "DecorationArea_{id}": a backdrop, and before it one
// DecorationObject for each step.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "ui/widgets/ImageSlot.h"

class DecorationObject;

class DecorationArea : public Component {
public:
    int areaId = 0;
    Ref<Image> backdrop;
    std::vector<Ref<Image>> sides;  // go on with the backdrop beyond its edges
    Ref<SceneObject> sun;           // some have none; it goes where a theme brings the night
    Ref<Image> season;              // what the board's theme puts up, in front of all objects
    std::vector<Ref<DecorationObject>> decorationObjects;  // in the order of drawing
    HAS_FIELDS

    // Shows every object in its saved state.
    void InitArea(Action<> onFinished);
    void WhenDestroyed() override { backdropPicture.Release(); }
    DecorationObject* FindObject(int position) const;  // from 0 on; null without one

    // Both play the change of the object at a position, and always run their action.
    void FirstTimeDecorate(int position, Action<> played);  // zooms in and out again
    void PlayExtraDecorateAnim(int position, Action<> played);
    void FreezeAllSkeletonIfSafe();

    // The nearest place to `wanted` at which an area of that size still covers the screen.
    static Vector2 ClampZoom(Vector2 wanted, float factor, Vector2 area, Vector2 screen);
    // Enlarge a view and move it so that a place in it is before the player, and back again.
    static void ZoomIn(const Component& view, Vector2 wanted, float factor, Action<> arrived,
                       bool isQuick = false);
    static void ZoomOut(const Component& view, Action<> arrived);

private:
    ImageSlot backdropPicture;
};
