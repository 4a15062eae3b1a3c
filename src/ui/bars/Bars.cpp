/*
 * Registers the counters, the portrait and the loading bar manager with Scene, so that layouts can
 * name them.
 */
#include "ui/bars/Bars.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "ui/bars/CurrencyBars.h"
#include "ui/bars/EnergyBar.h"
#include "ui/bars/HeadPortrait.h"
#include "ui/bars/MenuLoadingBarManager.h"
#include "ui/bars/PlayerLevelBarManager.h"
#include "ui/buttons/DelayButton.h"

void RegisterBars() {
    // CountUpBar is abstract, so its concrete subclasses stand here instead.
    Scene::Register<CoinBarManager, DiamondBarManager, EnergyBar, MurmelCoinBarManager>();
    Scene::Register<AccelerateCardBarManager, PlayerLevelBarManager, HeadPortrait>();
    Scene::Register<MenuLoadingBarManager>();
}
