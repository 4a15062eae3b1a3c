#include "events/kit/orderbar/TokenBarUnitBehaviour.h"
#include "events/kit/orderbar/TokenMergeHook.h"
#include "events/kit/orderbar/TokenOrderHook.h"
#include "events/park/AmusementParkManager.h"
#include "events/park/screens/AmusementParkEntrances.h"
#include "events/park/screens/AmusementParkFinalRewardPanel.h"
#include "events/park/screens/AmusementParkMainMenu.h"
#include "events/park/screens/AmusementParkPath.h"
#include "events/park/screens/AmusementParkScreens.h"
#include "guide/GuideStep.h"
#include "merge/orders/MergeTaskData.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/Feature.h"
#include "plugins/IMapTopPanel.h"
#include "plugins/entrances/GeneralMapTopEntranceBehaviour.h"
#include "plugins/popups/GeneralBoardPopupBehaviours.h"
#include "plugins/popups/GeneralMapPopupBehaviours.h"

namespace {
using Closing = AmusementParkManager::Closing;
constexpr const char* MainMenu = AmusementParkManager::MainMenu;
constexpr const char* EndMenu = "AmusementParkEndMenu";
constexpr const char* BarUnit = "AmusementParkBarUnit";

AmusementParkManager& Park() {
    return AmusementParkManager::Instance();
}

MergeItemData Tokens(int count) {
    return {1, MergeItemData::AMUSEMENTPARK_TOKEN_ID, count};
}

// Ends the park. False for a player who never chose a way through it, and needs no farewell.
bool EndAfterAVisit() {
    Park().EndActivity();
    return Park().lastVisit.allRides > 0;
}

// Lets a decided stage be played out after the end, and then ends the park. After two days that
// is no news any more.
class AmusementParkEndPopupBehaviour : public GeneralMapTopPopupBehaviour {
public:
    using GeneralMapTopPopupBehaviour::GeneralMapTopPopupBehaviour;

    void MapTopPopup(IMapTopPanel& panel) override {
        constexpr int newsSeconds = 2 * 86'400;
        StepLease step = PopupStep::Begin(row.type);
        const Closing closing = Park().DueClosing();
        if (closing == Closing::NotDue || !IsReadyOrOnItsWay(MainMenu, row.remote)) return;
        if (closing == Closing::End) {
            const std::int64_t end = Park().RecentScheduleData()->EndMomentTimeStamp();
            if (!EndAfterAVisit() || Contests::Now() - end > newsSeconds) return;
        }
        PopupStep::Show(std::move(step), closing == Closing::End ? EndMenu : MainMenu);
        ++panel.processPopUpTimes;
    }
};

// The same on the board, where it also reminds of a stage that waits.
class AmusementParkMainBoardPopupBehaviour : public GeneralMainBoardPopupBehaviour {
public:
    using GeneralMainBoardPopupBehaviour::GeneralMainBoardPopupBehaviour;

    void MainBoardPopup() override {
        StepLease step = PopupStep::Begin(row.type);
        const Closing closing = Park().DueClosing();
        if (closing == Closing::NotDue && !Park().ShouldRemind()) return;
        if (!IsReadyOrOnItsWay(MainMenu, row.remote)) return;
        if (closing == Closing::End && !EndAfterAVisit()) return;
        PopupStep::Show(std::move(step), closing == Closing::End ? EndMenu : MainMenu);
    }
};

void AddPopups(CustomContentBehaviourCollection& content) {
    using enum ProcessType;
    const auto onMap = [&](ProcessType type, int priority, const char* form, Filter isDue) {
        content.Add<GeneralMapTopPopupBehaviour>(PopupRow{.type = type,
                                                          .priority = priority,
                                                          .panelName = form,
                                                          .remote = true,
                                                          .maxPackPopupLimit = 2,
                                                          .maxPopupLimit = 2,
                                                          .filters = {std::move(isDue)}});
    };
    onMap(AmusementParkPreviewPopup, 1140, "AmusementParkPreviewMenu",
          [] { return Park().ShouldShowPreview(); });
    onMap(AmusementParkStartPopup, 1141, "AmusementParkChooseDifficultyMenu",
          [] { return Park().ShouldAskForDifficulty(); });
    onMap(AmusementParkMainPopup_CauseNotStarted, 1142, MainMenu,
          [] { return Park().ShouldRemind(); });
    content.Add<AmusementParkEndPopupBehaviour>(PopupRow{
        .type = AmusementParkEndPopup, .priority = 1812, .panelName = EndMenu, .remote = true});
    content.Add<AmusementParkMainBoardPopupBehaviour>(
        PopupRow{.type = AmusementParkMainBoardEndPopup,
                 .priority = 30,
                 .panelName = EndMenu,
                 .remote = true});
    content.Add<AfterTaskFinishPopupBehaviour>(
        PopupRow{.type = MainBoard_AmusementPark_FinishTask,
                 .priority = 70,
                 .panelName = MainMenu,
                 .remote = true,
                 .filters = {[] {
                     return Park().ShowEntrance() && (Park().IsDecided() || Park().ShouldRemind());
                 }}});
}

void ShowWinningMerge() {
    constexpr int toTheMiddle = 2;
    MergeTopBar* bar = MergeTopBar::Find();
    if (Park().CheckPopUpWinBanner() && bar)
        bar->ScrollToSpecificGameBarUnit(BarUnit, {}, toTheMiddle);
}

void AddBehaviours(CustomContentBehaviourCollection& content) {
    constexpr auto stateChange = CommonEventType::TaskUnitExtraActivityStateChange;
    content.Add<GeneralMapTopEntranceBehaviour>(
        MapEntranceRow{.position = CustomContentMapTopEntrancePosition::Left,
                       .assetName = "AmusementParkEntrance",
                       .remote = true,
                       .commonEventTypeToListen = {stateChange},
                       .filters = {[] { return Park().ShowEntrance(); }}});
    AddPopups(content);

    const Filter collects = [] { return Park().CanGetToken(); };
    auto& unit = content.Add<TokenBarUnitBehaviour>(
        TokenBarUnitRow{.assetName = BarUnit,
                        .statusEvent = stateChange,
                        .isToken = &MergeItemData::IsAmusementParkToken,
                        .filters = {[] { return Park().ShowEntrance() && Park().HasStarted(); }}});
    content.Add<TokenMergeHook>(TokenMergeRow{.type = ProcessType::AmusementParkOnMerge,
                                              .priority = 102,
                                              .isActive = collects,
                                              .tokens = Tokens,
                                              .onCredited = [](int) { ShowWinningMerge(); },
                                              .unit = &unit});
    content.Add<TokenOrderHook>(
        collects, [](const MergeTaskData& order) { return std::optional(Tokens(order.Score2)); });
}

// The main menu offers the first step: `at` is the player's stage, `area` the free places.
const GuideStep Steps[] = {
    {.id = MergeGuideType::AmusementPark_A1_G1_S1,
     .delay = 0.1f,
     .tip = Guide::TapToContinue("Guide.AmusementPark.g1s1", 200),
     .focus = Guide::Over(Guide::At).Radius(44),
     .shade = Guide::Shade::Focused,
     .waits = Guide::Waits::Input,
     .ends = Guide::Ends::OnTapAnywhere,
     .next = MergeGuideType::AmusementPark_A1_G1_S2},
    {.id = MergeGuideType::AmusementPark_A1_G1_S2,
     .tip = Guide::TapToContinue("Guide.AmusementPark.g1s2", 200),
     .focus = Guide::Over(Guide::Area, 16, 16).Radius(44),
     .shade = Guide::Shade::Focused,
     .waits = Guide::Waits::Input,
     .ends = Guide::Ends::OnTapAnywhere},
};
}  // namespace

// The funfair: from ride to ride against the clock, while the seats are taken one by one.
void AddPark(Feature& park) {
    park.Table<DTAmusementPark>();
    park.Model<AmusementParkModel>();
    park.Classes<AmusementParkMainMenu, AmusementParkPath, AmusementParkMainMenuStageProp,
                 AmusementParkHeadPortrait, AmusementParkChooseDifficultyMenu,
                 AmusementParkPreviewMenu, AmusementParkRoundSuccessMenu,
                 AmusementParkRoundFailureMenu, AmusementParkEndMenu, AmusementParkTutorial,
                 AmusementParkFinalRewardPanel, AmusementParkEntrance, AmusementParkMergeBarUnit,
                 AmusementParkPopupBanner>();
    park.Behaviours(AddBehaviours);
    park.Credits([](const MergeItemData& item) { return item.IsAmusementParkToken(); },
                 [](const MergeItemData& item, const std::string&, bool) {
                     Park().AddTokens(item.itemNum);
                 });
    park.OnTick([](float elapseSeconds) { Park().Update(elapseSeconds); });
    park.OnScheduleRepair([] { Park().TryFixStaleScheduleAfterUnifiedScheduleTable(); });
    GuideSteps::Add(Steps);
}
