/*
 * Fills the two popups of a frozen prop: one that offers to break the ice and one that explains
 * the prop. The first gets its prop through SetTargetPropLogic after it has opened and renews the
 * countdown on each update; the second takes its prop from the user data and fills everything
 * once, on opening. Both get the remaining time from TimeLeft.
 */
#include "events/frozenprops/FrozenPropScreens.h"

#include "engine/draw/Text.h"
#include "framework/core/TimeUtil.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/ui/PropIcon.h"
#include "player/fronts/TutorialFront.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF_AFTER(FrozenPropInfoMenu, Popup, propImage, countdownText, breakButton, cancelButton)
FIELDS_OF_AFTER(FrozenPropDescMenu, Popup, propImageBeforeUpgrade, propImageAfterUpgrade,
                countDownText)

namespace {
// Stops at zero, so a prop whose time has just run out does not show a negative time.
std::string TimeLeft(const PropLogic& frozen) {
    return TimeUtil::TranslateDeltaTimeToString(std::max<std::int64_t>(
        frozen.frozenPropBreakTimestamp - TimeUtil::GetRecentTimeStampInSeconds(), 0));
}
}  // namespace

void FrozenPropInfoMenu::OnOpen(const Value&) {
    // Forgets the prop of an earlier showing, so SetTargetPropLogic has to be called after this,
    // not before.
    propLogicCache = nullptr;
    Bind(breakButton, &FrozenPropInfoMenu::OnBreakButtonClicked);
    Bind(cancelButton, &FrozenPropInfoMenu::OnCloseClicked);
}

void FrozenPropInfoMenu::SetTargetPropLogic(PropLogic* frozen) {
    propLogicCache = frozen;
    if (!frozen) return;
    propImage->Show(frozen->propId);
    // Whichever way the popup ends, the prop may break again; otherwise its ice would stay on
    // hold.
    Showing().AtEnd(On(frozen, [frozen] { frozen->tempCannotBreak = false; }));
}

void FrozenPropInfoMenu::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    if (propLogicCache) countdownText->SetText(TimeLeft(*propLogicCache));
}

void FrozenPropInfoMenu::OnBreakButtonClicked() {
    // The callback carries its own reference to the prop, so it does not depend on what
    // propLogicCache holds by the time it runs.
    HideThisForm(Always([frozen = propLogicCache] {
        if (frozen) frozen->BreakTheBubble();
    }));
}

void FrozenPropDescMenu::OnOpen(const Value& userData) {
    // Comes before the test for a prop, so the guide step is finished even when the popup has none
    // to show.
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_53_1);
    const auto frozen = userData.Or(Ref<PropLogic>());
    if (!frozen) return;
    for (const auto& picture : propImageBeforeUpgrade) picture->Show(frozen->propId);
    for (const auto& text : countDownText) text->SetText(TimeLeft(*frozen));
    // At the end of a merge chain there is no next prop, and the second picture is hidden instead.
    const int next = GameManager::Merge->GetNextRankPropID(frozen->propId);
    propImageAfterUpgrade->GetObject().SetActive(next > 0);
    if (next > 0) propImageAfterUpgrade->Show(next);
}
