// A device whose date was a year wrong for a while: once it is right again, the player meets the same
// events as everybody else.
#include <gmock/gmock.h>

#include "engine/frame/Clock.h"
#include "engine/frame/Device.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "map/MapTopPanelManager.h"
#include "merge/orders/MergeTaskComponent.h"
#include "merge/orders/units/MergeBarUnit.h"
#include "merge/ui/board/RightEntrances.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "tests/harness/EagerPlayer.h"
#include "tests/harness/Visitor.h"

namespace {
constexpr double Year = 365 * 86'400.0;

void AddEntrances(std::set<std::string>& names) {
    const MapTopPanelManager& map = *MapTopPanelManager::Find();
    for (const auto& column : {map.Left_Root, map.Right_Root, map.Bottom_Root})
        for (const SceneObject* entrance : column->GetChildren())
            if (entrance->IsActive()) names.insert(entrance->GetName());
}

// The events beside the board and in its order bar.
void AddBoardEntrances(std::set<std::string>& names) {
    const auto* column = Scene::Root().FindBeneath<MergeMainBoardRightEntranceRoot>();
    for (const SceneObject* entrance : column->entranceRootTrans->GetObject().GetChildren())
        if (entrance->IsActive()) names.insert(entrance->GetName());
    for (const MergeBarUnit* unit : MergeTopBar::Find()->GetObject().FindAllBeneath<MergeBarUnit>())
        if (unit->GetObject().IsActive()) names.insert(unit->GetObject().GetName());
}

// What map and board offer in each of four fortnights of the calendar, from eight weeks after the
// start. Not each week: a piggy bank's weeks are each player's own.
std::vector<std::set<std::string>> OfferedAfterAClock(double wrongBy) {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    with.features = Features::Choice::Everything();
    GameRun game(with);
    Visitor visitor{game};
    visitor.BecomePlayer(34, 90);
    if (wrongBy != 0) {
        game.Sleep(wrongBy);
        for (int visit = 0; visit < 4; ++visit) {  // each shows few of the popups that begin events
            visitor.GoToBoard();
            visitor.GoToMap();
        }
        game.Sleep(-wrongBy);
        visitor.GoToMap();
    }
    for (int day = 0; day < 3; ++day) visitor.ComeBackAt(visitor.Now().AddDays(1));
    std::vector<std::set<std::string>> fortnights(4);
    visitor.ComeBackAt(visitor.Now().AddDays(56));
    for (int day = 0; day < 56; day += 2) {
        visitor.GoToBoard();
        AddBoardEntrances(fortnights[day / 14]);
        visitor.GoToMap();
        AddEntrances(fortnights[day / 14]);
        visitor.ComeBackAt(visitor.Now().AddDays(2));
    }
    return fortnights;
}

TEST(WrongClock, CostsNoEventOnceItIsRightAgain) {
    const auto usual = OfferedAfterAClock(0);
    EXPECT_EQ(OfferedAfterAClock(Year), usual) << "a year ahead";
    // On each of these days other events begin.
    for (const int days : {109, 118, 124, 148})
        EXPECT_EQ(OfferedAfterAClock(days * 86'400.0), usual) << days << " days ahead";
    EXPECT_EQ(OfferedAfterAClock(-Year), usual) << "a year behind";
}

TEST(WrongClock, StopsNobodyInTheMiddleOfTheOrders) {
    GameRun::Settings with;
    with.begin = GameRun::Begin::Map;
    with.assets = Device::AssetFolder();
    with.features = Features::Choice::Everything();
    GameRun game(with);
    Visitor visitor{game};
    visitor.BecomePlayer(34, 5);
    visitor.GoToBoard();
    // It jumps at any moment, also while the player scrolls to a unit that leaves because of that.
    int frames = 0;
    game.afterFrame = [&] {
        if (++frames % 700 == 0) game.GetClock().SetUtc(visitor.Now().AddDays(7305));
    };
    EagerPlayer player(game);
    for (int orders = 0; orders < 12; ++orders)
        player.PlayThrough(std::ranges::min(GameManager::MergeTask->GetCurrentMergeTaskIds()));
}
}  // namespace
