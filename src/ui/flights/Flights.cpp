/*
 * Makes the classes of the flying icons, of the small turning ones and of the places where they
 * land known to Scene. A new icon or receiver that layouts name has to join this list.
 */
#include "ui/flights/Flights.h"

#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "ui/flights/CurrencyFlyRewards.h"
#include "ui/flights/PictureFlyRewards.h"
#include "ui/flights/receivers/FlyReceiver.h"

void RegisterFlights() {
    Scene::Register<DefaultFlyReward, OnlyImageFlyReward, SimpleFlyReward>();
    Scene::Register<CoinFlyReward, DiamondFlyReward, DiamondFlyReward_ForIAPDiamond>();
    Scene::Register<EnergyFlyReward, ExpFlyReward>();
    Scene::Register<RotateCoin, RotateDiamond, RotateEnergy, RotateExp>();
    Scene::Register<FlyReceiverWithPunchAndEffect, SimpleFlyReceiver>();
}
