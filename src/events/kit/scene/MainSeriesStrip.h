// The event's main series as a row of pictures, with shadows for the levels that the player has not
// reached. A prop that is made for the first time flies into its place, and the row slides to show
// it in the middle.
#pragma once

#include <deque>
#include <optional>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/base/Ref.h"
#include "engine/data/Fields.h"
#include "events/kit/scene/BoardPiece.h"
#include "ui/widgets/ImageSlot.h"

class Image;
class Particles;
class SceneObject;
class Transform;

class MainSeriesStrip : public BoardPiece {
public:
    Ref<Transform> propProgressBarTrans;  // slides within its parent, from its left edge
    Ref<Transform> progressBarRect;       // filled up to the highest level
    Ref<SceneObject> levelRoot;           // its first child is the sample of a level
    Ref<Particles> hitSE;
    float spacing = 130;
    HAS_FIELDS

    // Flies the prop in from its square, or from `start`. Returns the seconds until it has landed.
    virtual float OnNewMainSeriesPropGot(int propID, std::optional<Vector2> start = {});
    // The world origin for props of other series.
    Vector2 GetPropImagePos(int propID) const;
    int DisplayedLevel() const { return displayedLevel; }
    // A copy of the prop flies into its place.
    void FlyToLevel(int propID, Vector2 from, Action<> landed);
    void PropProgressBarMoveTo(int level, bool immediate, bool allowReverse);

    void OnInit() override;
    void OnRelease() override { pictures.clear(); }
    bool IsPlaying() const override { return flights > 0; }

protected:
    // `isNewBest`: the bar has grown.
    virtual void OnLanded(int /*level*/, bool /*isNewBest*/) {}

    void UpgradePropProgressBar(int level);

private:
    float PlaceOf(int level) const { return spacing * (static_cast<float>(level) - 0.5f); }
    Transform* SlotOf(int level) const;

    std::vector<Ref<Image>> propImages;
    std::deque<ImageSlot> pictures;
    int currentLevelCache = 0;  // the level in the middle
    int displayedLevel = 0;
    int flights = 0;
};
