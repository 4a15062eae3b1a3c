#include "game/Game.h"

#include "framework/assets/ResourceComponent.h"
#include "framework/assets/SceneComponent.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundComponent.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "game/Components.h"
#include "game/Fronts.h"
#include "game/LivingScene.h"
#include "services/language/LocalizationComponent.h"
#include "ui/GameUIComponent.h"

void Game::Start() {
    InstallFronts();
    RegisterComponents();
    LivingScene::Open();
    GameManager::Build({&KindOf<EventComponent>(), &KindOf<TaskComponent>(),
                        &KindOf<ProcessComponent>(), &KindOf<GameUIComponent>(),
                        &KindOf<LocalizationComponent>(), &KindOf<ResourceComponent>(),
                        &KindOf<DownloadComponent>(), &KindOf<ObjectPoolComponent>(),
                        &KindOf<SoundComponent>(), &KindOf<SceneComponent>()});
    GameManager::Localization->Init();
    GameManager::UI->OnInit();
}
