#include "game/Game.h"

#include "game/Components.h"
#include "game/Fronts.h"
#include "game/LivingScene.h"

void Game::Start() {
    InstallFronts();
    RegisterComponents();
    LivingScene::Open();
}
