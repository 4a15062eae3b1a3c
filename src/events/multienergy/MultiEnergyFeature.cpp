#include "events/multienergy/MultiEnergyBehaviours.h"
#include "events/multienergy/MultiEnergyButton.h"
#include "events/multienergy/MultiEnergyManager.h"
#include "events/multienergy/MultiEnergyMenu.h"
#include "events/multienergy/MultiEnergyScreens.h"
#include "events/multienergy/MultiEnergyWeakHintMenu.h"
#include "plugins/Feature.h"

// The energy multiplier: one dearer tap on a generator in place of several taps and merges.
void AddMultiEnergy(Feature& multiEnergy) {
    multiEnergy.Implements<MultiEnergyFront, MultiEnergyManager>();
    multiEnergy.Classes<MultiEnergyButton, MultiEnergyWeakHintMenu, MultiEnergyTempStartMenu,
                        MultiEnergyTutorial, MultiEnergyTutorialMenu, MultiEnergyShopTip,
                        MultiEnergyMenu, MultiEnergyMenuChooseMode>();
    multiEnergy.Behaviours(MultiEnergyBehaviours::GetCustomContentBehaviour);
}
