// The buttons that lead into a feature, on the map and in the order bar, follow at once what the
// player does behind them: after each station of its life they look like new ones.
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/LayoutGroups.h"
#include "map/MapTopPanelManager.h"
#include "merge/orders/cards/MergeTaskPreviewUnit.h"
#include "merge/orders/cards/MergeTaskUnit.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/OrderBehaviours.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/lives/LifeRun.h"
#include "ui/popups/QuitScreens.h"
#include "ui/widgets/countdown/CountdownTimer.h"

namespace {
// The names and texts of the buttons are written down, the buttons are made or refreshed anew, and
// both descriptions must agree; a difference shows that a button was not told of a change. Where
// there is an order bar its units are taken away and created again, otherwise the map refreshes
// its entrances. This many seconds pass before each look, so that nothing is read in mid-movement.
constexpr double UntilAllStands = 4;

using Looks = std::map<std::string, std::string>;  // what is seen of a button, by its name

// Goes down depth first: a "Badge" holding a text "Num" of 3 gives "Badge Num=3 ". Something
// inactive or with particles is left out together with all beneath it.
void Describe(const SceneObject& object, std::string& seen) {
    if (!object.IsActiveSelf() || object.Find<Particles>()) return;
    seen += object.GetName();
    if (const auto* text = object.Find<Text>()) seen += "=" + text->GetText();
    seen += " ";
    for (const SceneObject* child : object.GetChildren()) Describe(*child, seen);
}

// The time left may change at any moment.
std::string WhatIsSeenOf(const SceneObject& button) {
    std::string seen;
    std::vector<std::pair<Text*, std::string>> times;
    for (const auto* timer : button.FindAllBeneath<CountdownTimer>())
        if (timer->timeText) times.emplace_back(timer->timeText.Get(), timer->timeText->GetText());
    // The labels are blanked only while they are read and get their words back below. Their names
    // stay in the description, so a clock that appears or vanishes is still noticed.
    for (auto& [text, words] : times) text->SetText("");
    Describe(button, seen);
    for (auto& [text, words] : times) text->SetText(words);
    return seen;
}

Looks OnMap(const MapTopPanelManager& map) {
    Looks looks;
    for (auto& column : {map.Left_Root, map.Right_Root, map.Bottom_Root})
        for (const SceneObject* entrance : column->GetChildren())
            if (entrance->IsActiveSelf()) looks[entrance->GetName()] = WhatIsSeenOf(*entrance);
    return looks;
}

// The cards of orders and their previews are bar units as well, but lead into no feature, so they
// are sorted out by their type.
std::vector<MergeBarUnit*> UnitsOf(const MergeTopBar& bar) {
    std::vector<MergeBarUnit*> units = bar.content->GetObject().FindAllBeneath<MergeBarUnit>();
    std::erase_if(units, [](MergeBarUnit* unit) {
        return dynamic_cast<MergeTaskUnit*>(unit) || dynamic_cast<MergeTaskPreviewUnit*>(unit);
    });
    return units;
}

Looks InOrderBar(const MergeTopBar& bar) {
    Looks looks;
    for (const MergeBarUnit* unit : UnitsOf(bar))
        looks[unit->GetObject().GetName()] = WhatIsSeenOf(unit->GetObject());
    return looks;
}

void MakeUnitsAnew(MergeTopBar& bar) {
    // The units are held by Ref and tested before each removal, because taking one away may take
    // another along.
    for (const Ref<MergeBarUnit> unit : UnitsOf(bar))
        if (unit) bar.UnspawnGameBarUnit(unit->GetLogic());
    auto& registry = CustomContentBehaviourCollection::Instance();
    // Each plug-in decides again whether its unit belongs in the bar. The layout follows later, so
    // the caller must let time pass before it looks.
    for (auto* plugIn : registry.GetBehaviours<MergeBarUnitBehaviour>())
        plugIn->TryInitMergeBarUnit(bar);
    bar.DeferRefreshLayout();
}

// Some stations end with a gift that no button was told of.
void CloseAMenu(LifeRun& run) {
    run.visitor.Settle();
    GameManager::UI->ShowUIForm<TopSureQuitPanel>();
    run.game.Pass(1);
    run.visitor.Settle();
}

// The menu is closed first, so that gifts no button was told of do not count as a difference. The
// first look must be taken before anything is renewed. With neither a bar nor a map in sight
// nothing is compared.
void ExpectButtonsToLookLikeNewOnes(LifeRun& run) {
    CloseAMenu(run);
    run.game.Pass(UntilAllStands);
    if (MergeTopBar* bar = MergeTopBar::Find()) {
        const Looks before = InOrderBar(*bar);
        MakeUnitsAnew(*bar);
        run.game.Pass(UntilAllStands);
        EXPECT_EQ(before, InOrderBar(*bar));
    } else if (MapTopPanelManager* map = MapTopPanelManager::Find()) {
        const Looks before = OnMap(*map);
        map->UpdateButtonState();
        run.game.Pass(UntilAllStands);
        EXPECT_EQ(before, OnMap(*map));
    }
}

struct Buttons : testing::TestWithParam<std::string> {};

TEST_P(Buttons, FollowWhatThePlayerDoesBehindThem) {
    const Life& life = *Life::Find(GetParam());
    LifeRun run(life);
    for (const Life::Station& station : life.stations) {
        SCOPED_TRACE(station.name);
        // All stations share one run, so the renewed buttons are also the ones that the next
        // station meets.
        run.Play(station.play);
        ExpectButtonsToLookLikeNewOnes(run);
    }
}

INSTANTIATE_TEST_SUITE_P(Of, Buttons, testing::ValuesIn(Life::Names()),
                         [](auto& info) { return info.param; });
}  // namespace
