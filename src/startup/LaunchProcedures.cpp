/*
 * Prepares the device and the player's settings in one go, then holds the game on the splash. The
 * launch procedure runs its table of steps on entering and moves on at its first update. The menu
 * procedure then waits for two things that run side by side: the splash it asked for, and the
 * server time requested by the launch steps.
 */
#include "startup/LaunchProcedures.h"

#include "engine/frame/Device.h"
#include "engine/frame/Input.h"
#include "framework/core/Hooks.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "player/PlayerDataComponent.h"
#include "services/device/SystemInfoManager.h"
#include "services/experiments/ABTestManager.h"
#include "services/language/LocalizationComponent.h"
#include "startup/ProcedureResourcesPreload.h"
#include "startup/loading/SplashArt.h"
#include "startup/loading/SplashLoadingMenuManager.h"
#include "ui/GameUIComponent.h"

namespace {
// Longer than pictures and the time service may take.
constexpr float LongestMenu = 15;

// The steps look up their managers when they run, not when this table is built, so it can be built
// before those exist. ProcedureMenu waits for the time request begun here.
const Hooks<> launchSteps = {
    {"screen", [] { Device::KeepAwake(true); }},
    {"frame rate", [] { SystemInfoManager::SetToNormalFrameRate(); }},
    {"touches", [] { Input::SetMultiTouch(false); }},
    {"server time", [] { TimeUtil::RequestServerTime(); }},
    {"language", [] { GameManager::Localization->FollowPlayer(); }},
    {"sound",
     [] {
         SoundExtension::MuteMusic(GameManager::PlayerData->GetMusicMuted());
         SoundExtension::MuteAudio(GameManager::PlayerData->GetAudioMuted());
     }},
    {"texts", [] { GameManager::Localization->Init(); }},
    {"screens", [] { GameManager::UI->OnInit(); }},
    {"splash pictures", [] { SplashArt::EnsureStarted(); }},
    {"experiments", [] { ABTestManager::VeryFirstInit(); }},
};
}  // namespace

void ProcedureLaunch::OnEnter(Fsm& machine) {
    RunHooks(launchSteps);
    machine.SetData("LauncherToMap", true);
    machine.SetData("NextSceneName", "map");
}

void ProcedureLaunch::OnUpate(Fsm& machine, float, float) {
    machine.ChangeState<ProcedureMenu>();
}

void ProcedureMenu::OnEnter(Fsm&) {
    // Reset on each entry, or an answer from an earlier visit would count for the new splash.
    splashAnswered = false;
    const auto answered = On(this, [this] { splashAnswered = true; });
    GameManager::UI->ShowUIForm<SplashLoadingMenuManager>(answered, answered);
}

void ProcedureMenu::OnUpate(Fsm& machine, float, float) {
    const auto* splash = GameManager::UI->GetUIForm<SplashLoadingMenuManager>();
    // A splash that is missing after the answer counts as seen, since there is no logo to wait
    // for. Before the answer it may merely not be there yet, which is why the flag is asked first.
    const bool isSeen = splashAnswered && (!splash || splash->LogoShowAnimComplete());
    // Past 15 seconds the game goes on whatever is still open, so a stuck logo or time request
    // cannot hold the start.
    if ((isSeen && TimeUtil::RequestFinished()) || machine.CurrentStateTime() > LongestMenu)
        machine.ChangeState<ProcedureResourcesPreload>();
}
