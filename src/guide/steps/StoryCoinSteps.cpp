// The story coins and the dress-up screen. No screen offers these steps at present.
#include "guide/steps/MainSteps.h"

#include "framework/steps/ProcessComponent.h"
#include "framework/steps/ProcessType.h"
#include "guide/GuideStep.h"
#include "player/MergeGuideType.h"
#include "player/PlayerDataComponent.h"

using namespace Guide;
using enum MergeGuideType;

namespace {
// Introduces the story coins: from displayed level 8 on, a text that grants 10 coins when it ends,
// then a silent step and two buttons to press.
constexpr int FirstLevel = 8, WelcomeCoins = 10;

const GuideStep Steps[] = {
    {.id = MergeGuide_48_1,
     .needs = [](GuideTargets&) { return GameManager::PlayerData->GetAnimLevel() >= FirstLevel; },
     .tip = TapToContinue("UI.Murmel.Guide.Guide_1", 0),
     .ends = Ends::OnTapAnywhere,
     .onFinish = [](const GuideTargets&) { GameManager::PlayerData->AddMurmelCoin(WelcomeCoins); }},
    MainSteps::DoneAtOnce(MergeGuide_48_2),
    MainSteps::Press(MergeGuide_48_3, {"UI.Murmel.Guide.Guide_3", -100}),
    MainSteps::Press(MergeGuide_48_4).Shaded(Shade::Unfocused).Finishing([](const GuideTargets&) {
        // The step has to end this process itself. IsBoardAtRest asks for a process count of 0, so
        // one left open would hold back missed steps.
        GameManager::Process->EndProcess(ProcessType::MapTopPanelCheckGuide);
    }),
};
}  // namespace

void MainSteps::AddStoryCoins() {
    GuideSteps::Add(Steps);
}
