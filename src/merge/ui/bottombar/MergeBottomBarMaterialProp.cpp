/*
 * Draws one material slot and reports taps on it with the prop and kind shown at that moment, so
 * one Init serves however often ApplyInfo changes the content.
 */
#include "merge/ui/bottombar/MergeBottomBarMaterialProp.h"

#include "engine/scene/SceneObject.h"
#include "merge/ui/PropIcon.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MergeBottomBarMaterialProp, propImage, takeOutButton, materialBackImg,
          hintNotExistBackImg, hintExistBackImg, takeOutVisual, putInVisual)

void MergeBottomBarMaterialProp::Init(Action<int, Kind> tapped) {
    onTap = std::move(tapped);
    takeOutButton->OnInit(On(this, [this] { onTap(propImage->GetPropId(), shownKind); }));
}

void MergeBottomBarMaterialProp::ApplyInfo(int propId, Kind kind) {
    shownKind = kind;
    propImage->Show(propId);
    propImage->SetAlpha(kind == Kind::Held ? 1 : 0.5f);
    materialBackImg->SetActive(kind == Kind::Held);
    hintNotExistBackImg->SetActive(kind == Kind::Missing);
    hintExistBackImg->SetActive(kind == Kind::AtHand);
    // Without a handler neither sign appears and the button is disabled. A missing material shows
    // no sign either, yet it can be tapped.
    takeOutVisual->SetActive(onTap && kind == Kind::Held);
    putInVisual->SetActive(onTap && kind == Kind::AtHand);
    takeOutButton->interactable = static_cast<bool>(onTap);
}
