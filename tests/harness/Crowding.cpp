/*
 * Walks the graphics of the front screen from back to front and writes a line for each sign of too
 * little room. Every text and item picture that can be seen is reduced to an upright rectangle in
 * screen units, then held against the picture that frames it and against those of its kind drawn
 * before it. Larger pictures that cover earlier ones take them out of the comparison, so the
 * drawing order matters.
 */
#include "tests/harness/Crowding.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/RectMask.h"
#include "engine/draw/Text.h"
#include "engine/draw/text/Markup.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "tests/harness/Visitor.h"

namespace {
// All four corners are needed, because a turned or mirrored object may have any of them as its
// lowest or highest. The result is the upright box around them.
Rect Around(const Transform& place, const Rect& local) {
    const Vector2 corners[]{{local.x, local.y},
                            {local.Right(), local.y},
                            {local.x, local.Top()},
                            {local.Right(), local.Top()}};
    Vector2 low{1e9f, 1e9f}, high{-1e9f, -1e9f};
    for (const Vector2 corner : corners) {
        const Vector2 at = place.ToWorld(corner) * Screen::UnitsPerWorldUnit;
        low = {std::min(low.x, at.x), std::min(low.y, at.y)};
        high = {std::max(high.x, at.x), std::max(high.y, at.y)};
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

// Measured against the smaller of the two, so a small text wholly on a large one gives 1. Boxes of
// 100 x 40 and 50 x 40 that share 10 x 40 give 400 / 2000 = 0.2: too much for texts, but not for
// item pictures.
float SharedPart(const Rect& one, const Rect& other) {
    const float width = std::min(one.Right(), other.Right()) - std::max(one.x, other.x);
    const float height = std::min(one.Top(), other.Top()) - std::max(one.y, other.y);
    if (width <= 0 || height <= 0) return 0;
    return width * height / std::min(one.width * one.height, other.width * other.height);
}

bool Covers(const Rect& picture, const Rect& what) {
    return picture.x <= what.x && picture.y <= what.y && picture.Right() >= what.Right() &&
           picture.Top() >= what.Top();
}

// Each alpha is tested by itself, not multiplied with the others. A masked graphic counts as seen
// while its centre lies within every mask above it, even if its edges are cut off.
bool IsSeen(const Graphic& graphic, const Rect& place) {
    if (!graphic.IsActive() || graphic.GetAlpha() < 0.1f) return false;
    for (const SceneObject* each = &graphic.GetObject(); each; each = each->GetParent()) {
        if (const auto* group = each->Find<GroupAlpha>(); group && group->alpha < 0.1f)
            return false;
        if (!each->Find<RectMask>()) continue;
        const Transform& window = each->GetTransform();
        if (!Around(window, window.GetRect()).Contains(place.Center())) return false;
    }
    // Leaves out what has practically no extent, such as a text without letters.
    return place.width > 1;
}

// The letters' height is that of the line; what they cover is about two thirds of it.
Rect LettersOf(const Text& text) {
    Rect all;
    for (const Rect& each : text.GetCharacterBoxes()) {
        // Starts from the first box with a width; joining it to the empty rectangle would draw in
        // the origin.
        if (all.width == 0) all = each;
        const float right = std::max(all.Right(), each.Right()),
                    top = std::max(all.Top(), each.Top());
        all.x = std::min(all.x, each.x), all.y = std::min(all.y, each.y);
        all.width = right - all.x, all.height = top - all.y;
    }
    // Takes a sixth off the bottom and a sixth off the top: y 0 and height 60 become y 10 and
    // height 40.
    all.y += all.height / 6, all.height *= 2 / 3.f;
    return Around(text.GetTransform(), all);
}

// The nearest picture around it that is there for more than this text. A scrolled list has none:
// its window cuts off what stands out.
const SceneObject* FrameOf(const Graphic& graphic, const Rect& what) {
    const SceneObject* each = graphic.GetObject().GetParent();
    for (; each && !each->Find<RectMask>(); each = each->GetParent()) {
        const Rect place = Around(each->GetTransform(), each->GetTransform().GetRect());
        const auto* image = each->Find<Image>();
        // Half as much again in both directions tells a panel from a label's own close background,
        // which is passed over in the search upwards.
        if (image && image->GetAlpha() > 0.1f && place.width > 1.5f * what.width &&
            place.height > 1.5f * what.height && place.Contains(what.Center()))
            return each;
    }
    return nullptr;
}

// Whether the last line is one word, though the line before could spare another.
bool EndsWithLoneWord(const Text& text) {
    const Markup markup(text.GetText());
    const std::vector<Rect> boxes = text.GetCharacterBoxes();
    std::vector<int> blanks;  // between the words of each line
    float y = 0;
    for (std::size_t i = 0; i < boxes.size(); ++i) {
        if (boxes[i].width == 0) continue;  // where a line ends
        // A new line begins where the height changes by more than 1; smaller differences belong to
        // the same line.
        if (blanks.empty() || std::abs(boxes[i].y - y) > 1) blanks.push_back(0);
        y = boxes[i].y;
        blanks.back() += markup.letters[i].code == ' ';
    }
    // "one two / three" gives blanks 1 and 0 and is reported. "one / two" gives 0 and 0 and is
    // not, as the first line has no word to give away.
    return blanks.size() > 1 && blanks.back() == 0 && blanks[blanks.size() - 2] > 0;
}

bool StandsOut(const Rect& letters, const SceneObject& frame) {
    constexpr float Tolerated = 10;
    const Rect place = Around(frame.GetTransform(), frame.GetTransform().GetRect());
    // Only the sides are checked, with 10 units of tolerance; a text that is too high or too low
    // goes unreported.
    return letters.x < place.x - Tolerated || letters.Right() > place.Right() + Tolerated;
}

std::string PathOf(const Component& part) {
    std::string path = part.GetName();
    const SceneObject* each = part.GetObject().GetParent();
    for (int steps = 0; each && steps < 3; each = each->GetParent(), ++steps)
        path = each->GetName() + "/" + path;
    return path;
}

std::string NameOf(const Text& text) {
    return Format("{0} \"{1}\"", PathOf(text), text.GetText());
}
}  // namespace

std::vector<std::string> Crowding::Find() {
    constexpr float MuchSmaller = 0.8f;
    std::vector<std::string> found;
    using Seen = std::vector<std::pair<std::string, Rect>>;
    Seen texts, pictures;
    // The graphic is compared only with those already in `others` and joins them last, so each
    // pair is reported once and nothing is compared with itself.
    const auto look = [&](const Graphic& graphic, const Rect& place, const std::string& name,
                          float muchShared, Seen& others) {
        const SceneObject* frame = FrameOf(graphic, place);
        if (frame && StandsOut(place, *frame))
            found.push_back(Format("beyond {0}: {1}", frame->GetName(), name));
        for (const auto& [other, there] : others)
            if (SharedPart(place, there) > muchShared)
                found.push_back(Format("on one another: {0} and {1}", other, name));
        others.emplace_back(name, place);
    };
    // Without a front form the whole scene is searched.
    const UIForm* front = Visitor::TopForm();
    const SceneObject& root = front ? front->GetObject() : Scene::Root();
    for (const Graphic* graphic : root.FindAllBeneath<Graphic>()) {  // from back to front
        if (const auto* text = dynamic_cast<const Text*>(graphic)) {
            const Rect letters = LettersOf(*text);
            if (text->GetText().empty() || !IsSeen(*text, letters)) continue;
            // A text made for size 40 but shown at 30 gives 0.75 and is reported; at 32 it is just
            // large enough.
            if (const float part = text->GetShownSize() / text->GetFontSize(); part < MuchSmaller)
                found.push_back(Format("small {0:F2} {1}", part, NameOf(*text)));
            if (EndsWithLoneWord(*text)) found.push_back("last word alone: " + NameOf(*text));
            look(*text, letters, NameOf(*text), 0.12f, texts);
        } else if (const auto* image = dynamic_cast<const Image*>(graphic)) {
            const Rect place = Around(image->GetTransform(), image->GetTransform().GetRect());
            if (!image->IsEnabled() || !IsSeen(*image, place)) continue;
            if (image->GetName() == "itemImage") {
                look(*image, place, PathOf(*image), 0.35f, pictures);  // they have margins
                continue;
            }
            // Such as a speech bubble over a panel: nobody reads what lies behind it.
            for (Seen* behind : {&texts, &pictures})
                std::erase_if(*behind, [&](auto& each) { return Covers(place, each.second); });
        }
    }
    return found;
}
