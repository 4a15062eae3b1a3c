/*
 * Scales the object to cover the screen, keeping the proportions of its graphic.
 */
#include "ui/widgets/screen/Backdrop.h"

#include "engine/draw/Graphic.h"
#include "engine/frame/Screen.h"
#include "engine/scene/SceneObject.h"

void Backdrop::Refresh() {
    const auto* graphic = GetObject().Find<Graphic>();
    const Vector2 own = graphic ? graphic->GetPreferredSize() : Vector2();
    // Without a size there is nothing to divide by; the next frame tries again.
    if (own.x <= 0 || own.y <= 0) return;
    const Vector2 screen = Screen::Size();
    // A 1000 by 1000 picture on a 1080 by 1920 screen is scaled by 1.92.
    const Vector2 size = own * std::max(screen.x / own.x, screen.y / own.y);
    if (GetTransform().GetSize() != size) GetTransform().SetSize(size);
}
