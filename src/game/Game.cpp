#include "game/Game.h"

#include "framework/events/EventComponent.h"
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
                        &KindOf<LocalizationComponent>()});
    GameManager::Localization->Init();
    GameManager::UI->OnInit();
}
