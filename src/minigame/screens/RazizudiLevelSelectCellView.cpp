/*
 * Fills one card of the level list from the state that the manager gives for its level. Bind sets
 * the texts and the click handlers and ends in Refresh, which shows the card at rest. For a level
 * just won, PrepareForCompleteTransition brings back the unfinished look, and
 * PlayLevelCompletedTransition turns the card, fills the check and comes back to Refresh.
 */
#include "minigame/screens/RazizudiLevelSelectCellView.h"

#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "minigame/banks/RazizudiCampaign.h"
#include "services/language/LocalizedText.h"
#include "ui/UIExtension.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(RazizudiLevelSelectCellView, completedCardObject, uncompletedCardObject,
          greenCheckMarkImage, levelNumLocalize, reachLevelNumLocalize, playButton, replayButton,
          finishPreviousLevelButton, reachLevelButton)

using Mode = RazizudiLevelSelectButtonMode;

namespace {
constexpr float CompleteTransitionDelay = 0.12f, CheckFillDuration = 0.35f;
}

void RazizudiLevelSelectCellView::Bind(int level, Action<int> onLevelSelected) {
    campaignLevel = level;
    const std::string neededLevel = std::to_string(RazizudiCampaign::GetUnlockAnimLevel(level));
    levelNumLocalize->SetParameterValue("{0}", std::to_string(level));
    reachLevelNumLocalize->SetParameterValue("{0}", neededLevel);

    // The buttons only report the level; the receiver decides whether it may be played.
    for (const auto& button : {playButton, replayButton})
        button->OnInit(Always([=] { onLevelSelected(level); }));
    reachLevelButton->OnInit(On(this, [this, neededLevel] {
        UIExtension::ShowWeakHint("UI.MDK.LevelSelect.ReachLevel{0}",
                                  reachLevelButton->GetTransform().GetPosition(), {neededLevel});
    }));
    finishPreviousLevelButton->OnInit(On(this, [this] {
        UIExtension::ShowWeakHint("UI.MDK.LevelSelect.FinishPreviousLevelFirst",
                                  finishPreviousLevelButton->GetTransform().GetPosition());
    }));
    Refresh();
}

void RazizudiLevelSelectCellView::Refresh() {
    // A card can be bound to another level while its check is still being drawn. The old motion
    // would then turn the wrong card.
    transition.Kill();
    const auto state = RazizudiManager::Instance().GetLevelSelectState(campaignLevel);
    Show(state.IsLevelCompleted, state.ButtonMode);
    greenCheckMarkImage->SetFill(state.IsLevelCompleted ? 1 : 0);
}

// At most one button is on, as each asks for a different mode. Hidden matches none of them and
// switches off all four.
void RazizudiLevelSelectCellView::Show(bool isCompleted, Mode mode) {
    completedCardObject->SetActive(isCompleted);
    uncompletedCardObject->SetActive(!isCompleted);
    playButton->GetObject().SetActive(mode == Mode::Play);
    replayButton->GetObject().SetActive(mode == Mode::Replay);
    reachLevelButton->GetObject().SetActive(mode == Mode::ReachAnimLevel);
    finishPreviousLevelButton->GetObject().SetActive(mode == Mode::FinishPreviousLevelFirst);
}

void RazizudiLevelSelectCellView::PrepareForCompleteTransition() {
    transition.Kill();
    Show(false, Mode::Hidden);
    greenCheckMarkImage->SetFill(0);
}

// The card turns after 0.12 s and the check takes another 0.35 s, so Refresh brings the fitting
// button back after 0.47 s. Until then there is nothing to press.
void RazizudiLevelSelectCellView::PlayLevelCompletedTransition() {
    PrepareForCompleteTransition();
    transition = Sequence(*this)
                     .Wait(CompleteTransitionDelay)
                     .Call(On(this, [this] { Show(true, Mode::Hidden); }))
                     .Append(Motion::Fill(*greenCheckMarkImage, 1, CheckFillDuration))
                     .OnComplete(On(this, &RazizudiLevelSelectCellView::Refresh));
}
