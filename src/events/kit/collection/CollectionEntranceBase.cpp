/*
 * Shows a count and a red point on a button and opens a form by name when it is tapped. OnInit
 * connects the button and the event, then draws once; later, an event of the type RefreshTrigger()
 * names draws it again. The numbers, the red point and the form's name come from virtual methods
 * that a derived class can replace.
 */
#include "events/kit/collection/CollectionEntranceBase.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"

FIELDS_OF(CollectionEntranceBase, collectionEntrance, collectionText, collectionRedPoint)

void CollectionEntranceBase::OnInit() {
    collectionEntrance->OnInit(On(this, &CollectionEntranceBase::OnCollectionEntranceClicked));
    GameManager::Event->Subscribe<CommonEventArgs>(
        On(this, &CollectionEntranceBase::OnCommonEvent));
    Refresh();
}

void CollectionEntranceBase::OnRelease() {
    collectionEntrance->OnReset();
    // Names the same object and method as the subscription in OnInit; change the two together.
    GameManager::Event->Unsubscribe<CommonEventArgs>(
        On(this, &CollectionEntranceBase::OnCommonEvent));
}

void CollectionEntranceBase::Refresh() {
    collectionText->SetText(Format("{0}/{1}", GetCurrentCount(), GetTotalCount()));
    collectionRedPoint->SetActive(ShowRedPoint());
}

void CollectionEntranceBase::OnCollectionEntranceClicked() {
    GameManager::UI->ShowUIFormWithGlobalMask(CollectionPanelName(), On(this, [this](UIForm& book) {
                                                  FormChain::CloseWithScreenOf(*this, book);
                                              }));
}

void CollectionEntranceBase::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == RefreshTrigger()) Refresh();
}
