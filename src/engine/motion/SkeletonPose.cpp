// How a figure stands at a moment, and how that is drawn.
#include <numbers>

#include "engine/draw/Painter.h"
#include "engine/motion/SkeletonPlay.h"
#include "engine/scene/Transform.h"

namespace {
// A part's place as its clips leave it, still seen from the part that it hangs on.
struct Stance {
    Vector2 place, scale;
    float turn, alpha;
    int picture;
};

Stance AtRest(const SkeletonData::Part& part) {
    return {part.place, part.scale, part.turn, part.colour.a, part.picture};
}

// Values build on the rest, not on what a lower track left: moves of 10 and then 5 end at rest
// plus 5. Alpha and picture replace the rest outright.
void Apply(const SkeletonData::Channel& channel, float time, const SkeletonData::Part& rest,
           Stance& to) {
    const Vector2 value = channel.At(time);
    switch (channel.change) {
        case SkeletonData::Change::Move:
            to.place = rest.place + value;
            break;
        case SkeletonData::Change::Turn:
            to.turn = rest.turn + value.x;
            break;
        case SkeletonData::Change::Scale:
            to.scale = rest.scale * value;
            break;
        case SkeletonData::Change::Alpha:
            to.alpha = value.x;
            break;
        case SkeletonData::Change::Picture:
            to.picture = static_cast<int>(value.x);
            break;
    }
}

Matrix ToMatrix(const Stance& stance) {
    // Turns are in degrees. The scale applies before the turn; at 90 degrees and scale 1 the first
    // four numbers are about 0, 1, -1, 0.
    const float angle = stance.turn * std::numbers::pi_v<float> / 180;
    const float cosine = std::cos(angle), sine = std::sin(angle);
    return {cosine * stance.scale.x, sine * stance.scale.x, -sine * stance.scale.y,
            cosine * stance.scale.y, stance.place.x,        stance.place.y};
}
}  // namespace

// Starts from the rest, puts on the skin, then applies the tracks from the lowest up, so a clip's
// picture beats the skin's. The result has one entry for each part of the data at the same index,
// which FindPart and Draw depend on.
void Skeleton::Pose(bool atRest) {
    parts.clear();
    if (!data) return;
    // All figures share this list, so two poses must not be worked out at the same time.
    static std::vector<Stance> stances;  // kept for its memory
    stances.clear();
    for (auto& part : data->parts) stances.push_back(AtRest(part));
    if (const auto* worn = data->FindSkin(skin)) {
        for (auto [part, picture] : worn->pictures)
            stances[static_cast<std::size_t>(part)].picture = picture;
    }
    for (auto& track : tracks) {
        if (atRest || !track.now || !track.now->data) continue;
        for (auto& channel : track.now->data->channels) {
            const auto part = static_cast<std::size_t>(channel.part);
            Apply(channel, static_cast<float>(track.now->time), data->parts[part], stances[part]);
        }
    }
    // A parent stands before its children, so its finished place and alpha are ready when they
    // need it.
    for (std::size_t i = 0; i < stances.size(); ++i) {
        const SkeletonData::Part& rest = data->parts[i];
        // An ease that overshoots can take alpha below 0. Unclamped, -0.1 on a parent and -0.2 on
        // its child would multiply to a visible 0.02.
        Part part{ToMatrix(stances[i]), rest.colour.WithAlpha(std::max(stances[i].alpha, 0.0f)),
                  stances[i].picture};
        if (rest.parent >= 0) {
            const Part& above = parts[static_cast<std::size_t>(rest.parent)];
            part.place = above.place * part.place;
            part.colour.a *= above.colour.a;
        }
        parts.push_back(part);
    }
}

void Skeleton::ResetPose() {
    Pose(true);
}

// The pointer leads into the list that Pose rebuilds, so it must not be kept beyond the next pose.
const Skeleton::Part* Skeleton::FindPart(std::string_view name) const {
    const int index = data ? data->FindPart(name) : -1;
    return index >= 0 ? &parts[static_cast<std::size_t>(index)] : nullptr;
}

Vector2 Skeleton::GetPreferredSize() const {
    return data ? data->size : Vector2();
}

void Skeleton::Draw(Painter& painter, const PaintState& state) {
    if (!data) return;
    const Rect rect = GetTransform().GetRect();
    const bool hasRoom = rect.width > 0 && rect.height > 0;
    // The smaller ratio keeps the proportions: 300x260 in a place of 600x260 gives min(2, 1) = 1.
    // An empty place draws the figure at its own size.
    const float fit = hasRoom ? std::min(rect.width / data->size.x, rect.height / data->size.y) : 1;
    const Matrix toRect{fit, 0, 0, fit, rect.Center().x, rect.Center().y};
    for (std::size_t i = 0; i < parts.size(); ++i) {
        const Part& part = parts[i];
        if (part.picture < 0 || part.colour.a <= 0) continue;
        const Picture& picture = *data->GetPicture(part.picture);
        const SkeletonData::Part& rest = data->parts[i];
        // The width alone decides whether the part has its own size.
        const Vector2 size = rest.size.x > 0 ? rest.size : picture.size;
        PaintState placed = state;
        // Read from the right: from the part to the figure, into the rectangle, to the screen.
        placed.toScreen = state.toScreen * toRect * part.place;
        // Puts the pivot at the part's origin, about which it turns: pivot 0.5,0 with size 100x40
        // starts at -50,0.
        painter.Quad(placed, {-rest.pivot.x * size.x, -rest.pivot.y * size.y, size.x, size.y},
                     picture.texture, picture.part, GetColour() * part.colour);
    }
}
