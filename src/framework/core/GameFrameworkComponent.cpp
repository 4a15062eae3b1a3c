/*
 * Enters a component in GameManager's registry when it is created.
 */
#include "framework/core/GameFrameworkComponent.h"

#include "framework/core/GameManager.h"

void GameFrameworkComponent::WhenCreated() {
    GameManager::RegisterComponent(this);
}
