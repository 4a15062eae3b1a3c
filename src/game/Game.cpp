#include "game/Game.h"

#include "game/LivingScene.h"

void Game::Start() { LivingScene::Open(); }
