/*
 * Starts the game, either by way of the splash or with the services alone. Start first settles
 * which features are awake, since the tickers and the fronts are read from their lists. Then it
 * registers the components, has GameManager build them, and adds the handlers that need them. The
 * two beginnings part ways twice: in the procedures they hand over, and in the language and UI
 * calls at the end.
 */
#include "game/Game.h"

#include "ads/AdsComponent.h"
#include "engine/assets/FailedReceivers.h"
#include "framework/assets/ResourceComponent.h"
#include "framework/assets/SceneComponent.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/core/ActivityComponent.h"
#include "framework/core/DataNodeComponent.h"
#include "framework/core/InputComponent.h"
#include "framework/core/states/FsmComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "game/Components.h"
#include "game/Fronts.h"
#include "game/GameLists.h"
#include "merge/board/MergeComponent.h"
#include "merge/orders/MergeTaskComponent.h"
#include "player/PlayerDataComponent.h"
#include "player/energy/MergeEnergyComponent.h"
#include "player/energy/MergePlayerDataComponent.h"
#include "services/device/SystemInfoManager.h"
#include "services/language/LocalizationComponent.h"
#include "services/notifications/NotificationComponent.h"
#include "services/remote/AppsFlyerComponent.h"
#include "services/remote/FirebaseComponent.h"
#include "startup/LaunchProcedures.h"
#include "startup/ProcedureIntroVideo.h"
#include "startup/ProcedureMap.h"
#include "startup/ProcedureResourcesPreload.h"
#include "tables/DataTableComponent.h"
#include "ui/GameUIComponent.h"

namespace {
// The fold over the comma keeps the order of Classes, so the first class named is the first entry.
// A braced list would not do, because it copies its elements and a unique_ptr cannot be copied.
template <class... Classes>
Fsm::States Make() {
    Fsm::States procedures;
    (procedures.push_back(std::make_unique<Classes>()), ...);
    return procedures;
}

// From the start of the program to the map.
Fsm::States MakeProcedures() {
    return Make<ProcedureLaunch, ProcedureMenu, ProcedureResourcesPreload,
                ProcedureIntroVideoPreload, ProcedureIntroVideo, ProcedureMapPreload,
                ProcedureMap>();
}
}  // namespace

void Game::Start(Begin at, const Features::Choice& features) {
    Features::Wake(features);
    // Tickers is static and outlasts a game, so without the clearing a second Start would add each
    // tick again. It gets copies in the order of ArrangeHooks; a later Wake alone does not change
    // them.
    ActivityComponent::Tickers.clear();
    for (const auto& tick : Features::Lists().tick) ActivityComponent::Tickers.push_back(tick.run);
    InstallFronts();
    RegisterComponents();
    // Set before Build, which is given the kind of ProcedureComponent. Begin::Screens writes a
    // null, which also removes what an earlier start by the splash left here.
    ProcedureComponent::MakeProcedures = at == Begin::Splash ? &MakeProcedures : nullptr;
    GameManager::Build({&KindOf<EventComponent>(),        &KindOf<TaskComponent>(),
                        &KindOf<ProcessComponent>(),      &KindOf<GameUIComponent>(),
                        &KindOf<DataTableComponent>(),    &KindOf<DataNodeComponent>(),
                        &KindOf<LocalizationComponent>(), &KindOf<ResourceComponent>(),
                        &KindOf<DownloadComponent>(),     &KindOf<ObjectPoolComponent>(),
                        &KindOf<SoundComponent>(),        &KindOf<SceneComponent>(),
                        &KindOf<FirebaseComponent>(),     &KindOf<AppsFlyerComponent>(),
                        &KindOf<AdsComponent>(),          &KindOf<NotificationComponent>(),
                        &KindOf<PlayerDataComponent>(),   &KindOf<MergePlayerDataComponent>(),
                        &KindOf<MergeEnergyComponent>(),  &KindOf<MergeComponent>(),
                        &KindOf<MergeTaskComponent>(),    &KindOf<ActivityComponent>(),
                        &KindOf<InputComponent>(),        &KindOf<FsmComponent>(),
                        &KindOf<ProcedureComponent>()});
    GameManager::LowMemoryReported.Add([] { SystemInfoManager::ReportLowMemory(); });
    // Takes the Firebase component itself, so this has to follow Build.
    assetReceiverFailed.Add(On(GameManager::Firebase.Get(), [](const std::string& address) {
        GameManager::Firebase->RecordMessageByEvent("LoadAsset_CompleteError",
                                                    {{"assetAddress", address}});
    }));
    // Both beginnings run these hooks, and they come after Build so that features find the
    // components in place.
    RunHooks(Features::Lists().gameStart);
    // The rest is for Begin::Screens, which has no procedures: Start itself makes the language and
    // the UI ready.
    if (at == Begin::Splash) return;
    GameManager::Localization->FollowPlayer();
    GameManager::Localization->Init();
    GameManager::UI->OnInit();
}
