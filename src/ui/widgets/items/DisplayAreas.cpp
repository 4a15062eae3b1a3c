/*
 * Passes calls on a group down to its slots. The two kinds of area have no common base and hold
 * slots of different types, so they share the release through a template, which passes over empty
 * references.
 */
#include "ui/widgets/items/DisplayAreas.h"

#include "engine/assets/Layout.h"
#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"

FIELDS_OF(DisplayAreaBase, itemSlots, timeAreaText | MayBeMissing)
FIELDS_OF(PackageDisplayArea, itemSlots)

namespace {
template <class Slot>
void ReleaseAll(const std::vector<Ref<Slot>>& slots) {
    for (auto& slot : slots)
        if (slot) slot->OnRelease();
}
}  // namespace

// Hours are cut, not rounded: 59 gives "59min", 60 gives "1h" and 119 still "1h".
void DisplayAreaBase::SetTimeAreaText(int minutes) {
    timeAreaText->SetText(minutes < 60 ? Format("{0}min", minutes) : Format("{0}h", minutes / 60));
}

void DisplayAreaBase::OnRelease() {
    ReleaseAll(itemSlots);
}
void PackageDisplayArea::OnRelease() {
    ReleaseAll(itemSlots);
}

void PackageDisplayArea::SetFontPresetMaterial(MaterialPresetName preset) {
    for (auto& slot : itemSlots) {
        for (Text* text : slot->GetObject().FindAllBeneath<Text>(true))
            Layout::Dress(text->GetObject(), EnumName(preset));
    }
}
