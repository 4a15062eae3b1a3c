// The farewell of the crayon picture, finished or not. Closing it ends the event.
#pragma once

#include "engine/scene/SceneObject.h"
#include "events/crayon/CrayonActivityModel.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"

class CrayonActivityEndMenu : public Popup {
public:
    Ref<DelayButton> closeButton2;
    Ref<SceneObject> completedStateRoot, notCompletedStateRoot;
    FIELDS_AFTER(CrayonActivityEndMenu, Popup, closeButton2, completedStateRoot,
                 notCompletedStateRoot)

    void OnHide(const Action<>& hidden, const Value& userData) override {
        // Runs on every hide, whichever button caused it. If the main menu has ended the run
        // before, it is no longer held and nothing is credited twice.
        CrayonActivityModel::Instance().EndSchedule();
        Popup::OnHide(hidden, userData);
    }

private:
    void OnOpen(const Value&) override {
        // Must be read while the run is held: EndSchedule sets the stage to -1, and a finished
        // picture would then look unfinished.
        const bool isCompleted = CrayonActivityModel::Instance().IsActivityCompleted();
        completedStateRoot->SetActive(isCompleted);
        notCompletedStateRoot->SetActive(!isCompleted);
        Bind(closeButton2, &CrayonActivityEndMenu::OnCloseClicked);
    }
};
