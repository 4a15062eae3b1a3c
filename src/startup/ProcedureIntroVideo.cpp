/*
 * Plays the intro film between the splash and the map's preload. The first procedure asks for the
 * form and waits for either answer; the second hides the splash while the film is shown and brings
 * it back on leaving.
 */
#include "startup/ProcedureIntroVideo.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "startup/ProcedureMap.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "ui/GameUIComponent.h"
#include "ui/popups/QuitScreens.h"

namespace {
constexpr const char* Film = "IntroVideoPanel";

void ShowSplash(bool on) {
    if (auto* splash = GameManager::UI->GetUIForm<SplashLoadingMenuManager>())
        splash->GetObject().SetActive(on);
}
}  // namespace

void ProcedureIntroVideoPreload::OnEnter(Fsm&) {
    // Without a film this is true from the start, and the first update moves on.
    filmAnswered = !IntroFilm::Get().IsOn();
    if (filmAnswered) return;
    const auto answered = On(this, [this] { filmAnswered = true; });
    GameManager::UI->ShowUIForm(Film, answered, answered);
}

void ProcedureIntroVideoPreload::OnUpate(Fsm& machine, float, float) {
    if (filmAnswered) machine.ChangeState<ProcedureIntroVideo>();
}

void ProcedureIntroVideo::OnEnter(Fsm&) {
    // If the film did not come, the splash stays visible and the next update leaves.
    if (!GameManager::UI->IsShown(Film)) return;
    ShowSplash(false);
    GameManager::UI->HideUIForm<TopSureQuitPanel>();  // asked on the splash
}

void ProcedureIntroVideo::OnUpate(Fsm& machine, float, float) {
    const auto* film = dynamic_cast<IIntroVideoForm*>(GameManager::UI->GetUIForm(Film));
    // A form that has vanished or was hidden ends the wait too.
    if (!film || film->IsOver() || !GameManager::UI->IsShown(Film))
        machine.ChangeState<ProcedureMapPreload>();
}

void ProcedureIntroVideo::OnLeave(Fsm&, bool isShutdown) {
    if (!isShutdown) ShowSplash(true);
}
