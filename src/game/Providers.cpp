// What features plug into shared screens and rules. Within a kind this is the order in which they
// are asked. Their order: order bar (first part), energy challenge, parrot, more energy, turbo
// pack, cards, rock party, climbing pack, pack challenge, time-limited orders, merge masters, extra
// card for diamonds, race, weekly pass, gate board, jungle, excavation, order bar (second part),
// guaranteed cards, piggy bank, seven-day challenge, wish, energy-empty pack, one-plus-two packs,
// returning player, Black Friday, cake, small-board pass, fever mode, prize wheel, second prize
// wheel, multi-energy, amusement park, bubble sale, jigsaw, endless treasure of the second kind,
// stage competition, air drop, order waves, storage mail, special storage page, generator storage,
// cat rescue, petal, crayon, farm, Christmas, frozen props, recycling tasks, cooking, double card
// packs, timed order, streak contest, order-wave pack, matrix pack, spire pack, royal pass, penguin
// contest, seven-day challenge's unit, rebate, colossal, combo of five, stacked pack, small-board
// boost.
#include "merge/inventory/storage/StorageBehaviours.h"
#include "merge/ui/orderbar/BasicMergeBarUnitBehaviours.h"
#include "offers/passes/royal/RoyalPassBehaviours.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/popups/CheckSingleWaveBehaviours.h"

const Hooks<CustomContentBehaviourCollection&>& ContentProviders() {
    static const Hooks<CustomContentBehaviourCollection&> providers = {
        {"order bar, first part", BasicMergeBarUnitBehaviours::GetFirstPartCustomContentBehaviour},
        {"order bar, second part",
         BasicMergeBarUnitBehaviours::GetSecondPartCustomContentBehaviour},
        {"CheckSingleWaveBehaviours", CheckSingleWaveBehaviours::GetCustomContentBehaviour},
        {"MergeStorageSpecialPageBehaviours",
         MergeStorageSpecialPageBehaviours::GetCustomContentBehaviour},
        {"MergeGeneratorStorageSettlementBehaviour",
         MergeGeneratorStorageSettlementBehaviour::GetCustomContentBehaviour},
        {"royal pass", RoyalPassBehaviours::GetCustomContentBehaviour},
    };
    return providers;
}
