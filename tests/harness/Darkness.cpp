/*
 * Collects what the scene would draw and multiplies the light that each full-screen layer lets
 * through. Only images and the guide's background count as dark; any other graphic takes no light,
 * and one that leaves part of the screen free is skipped.
 */
#include "tests/harness/Darkness.h"

#include <algorithm>

#include "engine/draw/output/DrawList.h"
#include "engine/frame/Screen.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "guide/layer/MergeGuideBg.h"
#include "ui/popups/Dusk.h"

namespace {
bool FillsScreen(const DrawList::Entry& entry) {
    const Rect own = entry.graphic->GetTransform().GetRect();
    // The corners may swap places on the way to the screen, as y is flipped, hence min and max
    // below. A pixel may be missing at each edge, but a clipped graphic never counts.
    const Vector2 from = entry.state.toScreen * Vector2(own.x, own.y);
    const Vector2 to = entry.state.toScreen * Vector2(own.Right(), own.Top());
    const Vector2Int screen = Screen::Pixels();
    return !entry.state.clip && std::min(from.x, to.x) < 1 && std::min(from.y, to.y) < 1 &&
           std::max(from.x, to.x) > static_cast<float>(screen.x) - 1 &&
           std::max(from.y, to.y) > static_cast<float>(screen.y) - 1;
}
}  // namespace

float DarknessOfScreen() {
    DrawList drawn;
    const float scale = Screen::PixelsPerUnit() * Screen::UnitsPerWorldUnit;
    const Vector2Int screen = Screen::Pixels();
    // Puts the scene's origin in the middle of the screen and turns y downwards.
    drawn.Collect(Scene::Root(), {scale, 0, 0, -scale, static_cast<float>(screen.x) / 2,
                                  static_cast<float>(screen.y) / 2});
    float light = 1;
    for (const auto& entry : drawn.All()) {
        if (!FillsScreen(entry)) continue;
        const auto* image = dynamic_cast<const Image*>(entry.graphic);
        const float dark = image ? Dusk::DarknessOf(*image)
                           : dynamic_cast<const MergeGuideBg*>(entry.graphic)
                               ? entry.graphic->GetAlpha()
                               : 0;
        // Layers multiply rather than add: two of 0.5 leave 0.25 of the light, which makes a
        // darkness of 0.75.
        light *= 1 - dark * entry.state.alpha;
    }
    return 1 - light;
}
