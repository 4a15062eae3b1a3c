/*
 * Makes the component classes known by name, group by group: the engine's elements first, then the
 * game's own widgets, bars and views, and last the classes that features have listed. It also
 * hands Layout the function that puts a term on a text.
 */
#include "game/Components.h"

#include "engine/assets/Elements.h"
#include "engine/assets/Layout.h"
#include "engine/draw/Text.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "game/Features.h"
#include "game/GameLists.h"
#include "merge/inventory/storage/MergeStorageMenu.h"
#include "merge/orders/cards/OrderCards.h"
#include "merge/props/views/PropViews.h"
#include "merge/ui/board/MergeMainBoard.h"
#include "merge/ui/bottombar/BottomBar.h"
#include "merge/ui/orderbar/BasicMergeBarUnitBehaviours.h"
#include "merge/ui/routes/Routes.h"
#include "rewards/Rewards.h"
#include "services/language/LocalizedText.h"
#include "ui/bars/Bars.h"
#include "ui/effects/Effects.h"
#include "ui/flights/Flights.h"
#include "ui/widgets/Widgets.h"

namespace {
void ShowTerm(Text& text, const std::string& term) {
    // FindOrAdd keeps a text at one LocalizedText, so a second term replaces the first instead of
    // adding a rival component.
    text.GetObject().FindOrAdd<LocalizedText>().SetTerm(term);
}
}  // namespace

void RegisterComponents() {
    RegisterEngineElements();
    Layout::ShowTermsWith(&ShowTerm);
    RegisterWidgets();
    RegisterFlights();
    RegisterBars();
    RegisterEffects();
    RegisterRewards();
    RegisterBottomBar();
    RegisterRoutes();
    RegisterOrderBar();
    RegisterPropViews();
    RegisterStorage();
    RegisterOrderCards();
    RegisterMainBoard();
    // Feature::Class lists a class without asking isAwake, so the classes of a sleeping feature
    // are registered, too, and layouts that name them can still be built.
    for (const GameLists::Class& each : Features::Lists().classes) Scene::Register(*each.kind);
}
