// The chain pack of the fireworks night in 2025. No plug-in brings it up any more.
#include "offers/kit/OfferEntrance.h"
#include "offers/packs/chain/ChainPackMainPanelBase.h"
#include "plugins/Feature.h"

namespace {
class Hanabi2025ChainPackMainPanel : public ChainPackMainPanelBase {};
class Hanabi2025ChainPackEntrance : public OfferEntrance {};
}  // namespace

void AddChainPack(Feature& pack) {
    pack.Classes<ChainPackStage, Hanabi2025ChainPackMainPanel, Hanabi2025ChainPackEntrance>();
}
