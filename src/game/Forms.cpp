#include "game/Forms.h"

#include "engine/scene/Scene.h"
#include "ui/SystemForms.h"
#include "ui/popups/GeneralConfirmPopup.h"
#include "ui/popups/QuitPopups.h"

// One line a form.
void RegisterForms() {
    Scene::Register<GlobalMaskPanel>();
    Scene::Register<FuzzyBoundary>();
    Scene::Register<GeneralConfirmPopup>();
    Scene::Register<GeneralConfirmCancelPopup>();
    Scene::Register<TopSureQuitPanel>();
    Scene::Register<SureQuitPanel>();
    Scene::Register<QuitGameManager>();
    Scene::Register<NetworkLostPanel>();
}
