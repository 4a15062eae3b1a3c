// Opens every form that a feature has handed in, by its name and without data, and hides it again.
// A form that has nothing to show may drop the show; none may fail, block or miss content.
#include "game/GameLists.h"
#include "tests/harness/ExpectedErrors.h"
#include "tests/harness/MissingContent.h"
#include "tests/harness/Screens.h"
#include "tests/lives/LifeRun.h"

namespace {
// They are there all the time, or come before the map; the start of the game shows them.
const std::set<std::string> Permanent = {"SplashLoadingMenuManager", "GlobalMaskPanel",
                                         "FuzzyBoundary", "MapDecorationBGPanel",
                                         "MapTopPanelManager"};

// They name the account, so they need a player who is signed in; the account's tests open them.
const std::set<std::string> OfTheAccount = {"ConnectAccountPanel", "SaveYourDataPanel",
                                            "SuccessSaveDataPanel"};

// Their layouts are not called like their classes.
const std::map<std::string, std::string> Assets = {{"Christmas2026PopUp", "Christams2026PopUp"}};

struct Forms : testing::TestWithParam<std::string> {};

TEST_P(Forms, OpenAndCloseWithoutATrace) {
    const MissingContent missing;
    AllowErrors("ChooseOneFromThreePackMenu OnInit Failed");  // it is opened without its box
    AllowErrors("userDatas is null");                         // as the jumble sale's reward panel
    AllowErrors("userdata missing");                          // and the cellar's congratulation
    const Life plain{.feature = GetParam()};
    const Life* life = Life::Find(GetParam());
    LifeRun run(life ? *life : plain);
    if (life) run.Play(life->stations.front().play);

    for (const std::string& name : LifeRun::FormsOf({GetParam()})) {
        if (Permanent.contains(name) || OfTheAccount.contains(name)) continue;
        SCOPED_TRACE(name);
        run.visitor.Settle();
        const std::string& asset = Assets.contains(name) ? Assets.at(name) : name;
        GameManager::UI->ShowUIFormWithGlobalMask(asset);
        run.game.Pass(1);
        GameManager::UI->HideUIForm(asset);
        ASSERT_NO_THROW(run.visitor.Settle());
    }
    EXPECT_THAT(missing.Lines(), testing::IsEmpty());
}

std::set<std::string> FeaturesWithClasses() {
    std::set<std::string> names;
    for (const GameLists::Class& each : Features::Lists().classes) names.insert(each.feature);
    return names;
}
INSTANTIATE_TEST_SUITE_P(Of, Forms, testing::ValuesIn(FeaturesWithClasses()),
                         [](auto& info) { return info.param; });
}  // namespace
