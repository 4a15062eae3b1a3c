/*
 * Opens the page of a prop from its slot in the book, and fills that page and the one that
 * presents a newly reached prop. Both pages take the prop's id as user data, with the edition's
 * base prop as the fallback. In the dog skin, showing either one also plays a sound for the prop's
 * level.
 */
#include "events/gateboard/GateboardCollectionScreens.h"

#include "engine/scene/SceneObject.h"
#include "events/gateboard/DTGateBoardActivitySchedule.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/inventory/Production.h"
#include "merge/ui/PropIcon.h"
#include "services/language/LocalizedText.h"
#include "tables/DataTableComponent.h"
#include "tables/props/DTMergePropData.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/FormChain.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF_AFTER(GateboardCollectionDetailPanel, Popup, propNameLocale, propDescLocale, propImg)
FIELDS_OF_AFTER(GateboardNewPropMenu, Popup, rewardImage)

namespace {
GateboardActivityManager& Event() {
    return GateboardActivityManager::Instance();
}

// In the skin with dogs each level of the chain has a voice.
void Bark(const MergePropData& prop) {
    // Silent without an edition, and for props outside the edition's main series. The level picks
    // the clip, so level 3 plays merge_bark3.
    const GateboardActivityInfo* edition = Event().Edition();
    if (edition && edition->perfabSuffix == "_Dog" && prop.Series == edition->mainPropSeriesID)
        SoundExtension::PlayAudio(Format("merge_bark{0}", prop.Level));
}
}  // namespace

// ---- The book

void GateBoardCollectionSlot::ShowPage() {
    // PropID() travels as the user data from which the page's OnOpen looks up its prop.
    GameManager::UI->ShowUIFormWithGlobalMask<GateboardCollectionDetailPanel>(
        On(this, [this](UIForm& page) { FormChain::CloseWithScreenOf(*this, page); }), {},
        PropID());
}

// ---- One prop

void GateboardCollectionDetailPanel::OnOpen(const Value& userData) {
    const MergePropData* prop =
        Production::FindProp(userData.Or(Event().Edition() ? Event().Edition()->basePropID : 0));
    // When the lookup gives null, the texts and the picture stay as they are and no bark is
    // played.
    if (!prop) return;
    propNameLocale->SetTerm(prop->PropName);
    propDescLocale->SetTerm(prop->PropDescription);
    propImg->Show(prop->ID);
    Bark(*prop);
}

void GateboardNewPropMenu::OnOpen(const Value& userData) {
    const MergePropData* prop =
        Production::FindProp(userData.Or(Event().Edition() ? Event().Edition()->basePropID : 0));
    if (!prop) return;
    rewardImage->Show(prop->ID);
    PopIn(rewardImage->GetTransform());
    Bark(*prop);
}
