// The royal pass: two columns of rewards, one row for each level of the player.
#include "offers/passes/royal/PlayerLevelPassPurchaseMenu.h"
#include "offers/passes/royal/RoyalPassBehaviours.h"
#include "offers/passes/royal/RoyalPassColumn.h"
#include "offers/passes/royal/RoyalPassMainMenu.h"
#include "plugins/Feature.h"

void AddRoyalPass(Feature& pass) {
    pass.Classes<RoyalPassMainMenu, RoyalPassColumn, PlayerLevelPassPurchaseMenu>();
    pass.Behaviours(RoyalPassBehaviours::GetCustomContentBehaviour);
}
