#include "game/Game.h"

#include "game/Components.h"
#include "game/LivingScene.h"

void Game::Start() {
    RegisterComponents();
    LivingScene::Open();
}
