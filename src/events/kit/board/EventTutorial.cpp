/*
 * Passes the darkness of the back button's image, if it has one, to Dusk before running closed.
 */
#include "events/kit/board/EventTutorial.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Dusk.h"

void EventTutorial::OnClose() {
    if (const auto* dim = backButton->GetObject().Find<Image>())
        Dusk::Leave(Dusk::DarknessOf(*dim));
    closed();
}
