// The air drop: a day of busy play calls three helicopters, which drop props on the board.
#include "events/airdrop/AirDropActivityBehaviours.h"
#include "events/airdrop/AirDropActivityModel.h"
#include "events/airdrop/DTAirDropActivity.h"
#include "events/airdrop/screens/AirDropActivityAirDropMenu.h"
#include "events/airdrop/screens/AirDropActivityMainMenu.h"
#include "events/airdrop/screens/AirDropActivityMainMenuHeliRoot.h"
#include "events/airdrop/screens/AirDropActivityMergeBarUnit.h"
#include "events/airdrop/screens/AirDropMilestoneView.h"
#include "events/airdrop/screens/AirDropScreens.h"
#include "guide/GuideStep.h"
#include "guide/MergeGuide.h"
#include "player/MergeGuideType.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/Feature.h"

namespace {
using namespace Guide;
using enum MergeGuideType;

constexpr float TipBelowBar = -330;

// The guide is two linked steps that count as done together. The first is never stored and asks
// whether the second is finished, so a player who leaves between the two taps gets both again.
// Area and Other are the two focus rects that AirDropActivityMainMenu::ClaimNextMilestone passes
// in when it asks for the first step.
const GuideStep Steps[] = {
    {.id = AirDropActivity_A1_G1_S1,
     .needs =
         [](GuideTargets&) { return !TutorialFront::Get().IsFinished(AirDropActivity_A1_G1_S2); },
     .tip = TapToContinue("UI.AirDropActivity.Guide1", TipBelowBar),
     .shade = Shade::Clear,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .next = AirDropActivity_A1_G1_S2},
    {.id = AirDropActivity_A1_G1_S2,
     .tip = TapToContinue("UI.AirDropActivity.Guide2", TipBelowBar),
     .focus = Over(Area).Radius(44),
     .secondFocus = Over(Other),
     .shade = Shade::Focused,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere},
};
}  // namespace

void AddAirDrop(Feature& airDrop) {
    airDrop.Table<DTAirDropActivity>();
    airDrop.Model<AirDropActivityModel>();
    airDrop.Classes<AirDropActivityMergeBarUnit, AirDropActivityMainMenu, AirDropMilestoneView,
                    AirDropActivityMainMenuHeliRoot, AirDropActivityAirDropMenu,
                    AirDropActivityStartMenu, AirDropActivityEndMenu,
                    AirDropActivityHeliRewardDetailMenu, AirDropActivityHeliMenu>();
    airDrop.Behaviours(AirDropActivityBehaviours::GetCustomContentBehaviour);
    // The model is fetched when the day turns, not at registration, so this line does not need the
    // instance yet.
    airDrop.OnNewDay([] { AirDropActivityModel::Instance().OnNewDay(); });
    // Steps has static storage, so its entries stay valid after this function returns.
    GuideSteps::Add(Steps);
}
