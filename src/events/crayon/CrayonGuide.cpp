/*
 * Lays out the crayon menu's tutorial as a constant table of four steps chained through `next`,
 * and hands it out as a span. The steps that focus on something first ask the open menu for the
 * rectangle to point at, and report failure when there is no such menu. Input waits during each
 * tip, and a tap anywhere ends it.
 */
#include "events/crayon/CrayonGuide.h"

#include "engine/scene/Transform.h"
#include "events/crayon/CrayonActivityMainMenu.h"
#include "guide/GuideStep.h"
#include "ui/GameUIComponent.h"

namespace {
using namespace Guide;
using enum MergeGuideType;

CrayonActivityMainMenu* Menu() {
    return GameManager::UI->GetUIForm<CrayonActivityMainMenu>();
}

// Serves as a step's `needs`. The member pointer is a template argument, so each rectangle gets a
// plain function of its own; without a menu `targets` stays untouched.
template <Ref<Transform> CrayonActivityMainMenu::*place>
bool PointAt(GuideTargets& targets) {
    if (Menu()) targets.area = Menu()->*place;
    return Menu() != nullptr;
}

constexpr float TipHeight = 200, TipBelowPicture = -330;
const Hole Focus = Over(Area).Radius(44);

// S2 opens the token prompt on entry and closes it on finishing, so a change to one needs the
// other. S4 is not stored under its own id either: it stores S1, the head of the chain.
const GuideStep Steps[] = {
    {.id = CrayonActivity_A1_G1_S1,
     .tip = TapToContinue("Guide.Crayon.A1_G1_S1", TipBelowPicture),
     .shade = Shade::Clear,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .next = CrayonActivity_A1_G1_S2},
    {.id = CrayonActivity_A1_G1_S2,
     .needs = PointAt<&CrayonActivityMainMenu::crayonGuideTokenInfoFocusRect>,
     .onEnter = [](MergeGuide&, GuideTargets&) { Menu()->OpenTokenInfoPrompt(true); },
     .delay = 0.05f,
     .tip = TapToContinue("Guide.Crayon.A1_G1_S2", TipHeight),
     .focus = Focus,
     .shade = Shade::Focused,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .onFinish = [](const GuideTargets&) { Menu()->CloseTokenInfoPrompt(); },
     .next = CrayonActivity_A1_G1_S3},
    {.id = CrayonActivity_A1_G1_S3,
     .needs = PointAt<&CrayonActivityMainMenu::crayonGuideFinalRewardFocusRect>,
     .tip = TapToContinue("Guide.Crayon.A1_G1_S3", TipHeight),
     .focus = Focus,
     .shade = Shade::Focused,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .next = CrayonActivity_A1_G1_S4},
    {.id = CrayonActivity_A1_G1_S4,
     .needs = PointAt<&CrayonActivityMainMenu::crayonGuideFullIllustrationFocusRect>,
     .tip = TapToContinue("Guide.Crayon.A1_G1_S4", TipBelowPicture),
     .focus = Focus,
     .shade = Shade::Focused,
     .waits = Waits::Input,
     .ends = Ends::OnTapAnywhere,
     .stored = Stored::Never,
     .alsoStores = {CrayonActivity_A1_G1_S1}},
};
}  // namespace

std::span<const GuideStep> CrayonGuideSteps() {
    return Steps;
}
