#include "tests/harness/Crowding.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/RectMask.h"
#include "engine/draw/Text.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "tests/harness/Visitor.h"

namespace {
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

float SharedPart(const Rect& one, const Rect& other) {
    const float width = std::min(one.Right(), other.Right()) - std::max(one.x, other.x);
    const float height = std::min(one.Top(), other.Top()) - std::max(one.y, other.y);
    if (width <= 0 || height <= 0) return 0;
    return width * height / std::min(one.width * one.height, other.width * other.height);
}

bool IsSeen(const Graphic& graphic, const Rect& place) {
    if (!graphic.IsActive() || graphic.GetAlpha() < 0.1f) return false;
    for (const SceneObject* each = &graphic.GetObject(); each; each = each->GetParent()) {
        if (const auto* group = each->Find<GroupAlpha>(); group && group->alpha < 0.1f)
            return false;
        if (!each->Find<RectMask>()) continue;
        const Transform& window = each->GetTransform();
        if (!Around(window, window.GetRect()).Contains(place.Center())) return false;
    }
    return place.width > 1;
}

// The letters' height is that of the line; what they cover is about two thirds of it.
Rect LettersOf(const Text& text) {
    Rect all;
    for (const Rect& each : text.GetCharacterBoxes()) {
        if (all.width == 0) all = each;
        const float right = std::max(all.Right(), each.Right()),
                    top = std::max(all.Top(), each.Top());
        all.x = std::min(all.x, each.x), all.y = std::min(all.y, each.y);
        all.width = right - all.x, all.height = top - all.y;
    }
    all.y += all.height / 6, all.height *= 2 / 3.f;
    return Around(text.GetTransform(), all);
}

// The nearest picture that is large enough to be there for more than this text.
const SceneObject* FrameOf(const Graphic& graphic, const Rect& what) {
    const SceneObject* each = graphic.GetObject().GetParent();
    for (; each; each = each->GetParent()) {
        const Rect place = Around(each->GetTransform(), each->GetTransform().GetRect());
        const auto* image = each->Find<Image>();
        if (image && image->GetAlpha() > 0.1f && place.width > 1.5f * what.width &&
            place.height > 1.5f * what.height)
            return each;
    }
    return nullptr;
}

bool StandsOut(const Rect& letters, const SceneObject& frame) {
    constexpr float Tolerated = 10;
    const Rect place = Around(frame.GetTransform(), frame.GetTransform().GetRect());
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
    std::vector<std::pair<std::string, Rect>> texts, pictures;
    const UIForm* front = Visitor::TopForm();
    const SceneObject& root = front ? front->GetObject() : Scene::Root();
    const auto look = [&](const Graphic& graphic, const Rect& place, const std::string& name,
                          float muchShared, auto& others) {
        const SceneObject* frame = FrameOf(graphic, place);
        if (frame && StandsOut(place, *frame))
            found.push_back(Format("beyond {0}: {1}", frame->GetName(), name));
        for (const auto& [other, there] : others)
            if (SharedPart(place, there) > muchShared)
                found.push_back(Format("on one another: {0} and {1}", other, name));
        others.emplace_back(name, place);
    };
    for (const Text* text : root.FindAllBeneath<Text>()) {
        const Rect letters = LettersOf(*text);
        if (text->GetText().empty() || !IsSeen(*text, letters)) continue;
        if (const float part = text->GetShownSize() / text->GetFontSize(); part < MuchSmaller)
            found.push_back(Format("small {0:F2} {1}", part, NameOf(*text)));
        look(*text, letters, NameOf(*text), 0.12f, texts);
    }
    for (const Image* image : root.FindAllBeneath<Image>()) {
        if (image->GetName() != "itemImage" || !image->IsEnabled()) continue;
        const Rect place = Around(image->GetTransform(), image->GetTransform().GetRect());
        if (IsSeen(*image, place))
            look(*image, place, PathOf(*image), 0.35f, pictures);  // they have margins
    }
    return found;
}
