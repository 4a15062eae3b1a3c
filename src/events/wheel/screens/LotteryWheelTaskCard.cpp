/*
 * Draws a task's state and animates its progress and completion. Show comes first: it sets the
 * target that ShowProgress divides by and the background that Complete chooses its green from.
 * Fill then drives ShowProgress from one number to another, and Complete plays the flash. The
 * banner strings these together between sliding in and sliding out.
 */
#include "events/wheel/screens/LotteryWheelTaskCard.h"

#include <algorithm>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/wheel/LotteryWheelModel.h"
#include "player/TaskPassTaskType.h"
#include "player/behaviour/taskpass/DTTaskPassQuestsPoolV2.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/sliders/EasyProgressBar.h"

FIELDS_OF(LotteryWheelTaskCard, progressBar, taskTextLocale, progressText, taskPassTaskTypeImage,
          bg_HighLevel, completedProgressBarBg, greenBg, greenBg_HighLevel, additiveImg,
          taskTextSimpleColor, taskTextFinishedColor)
FIELDS_OF(LotteryWheelMapTopPopupBanner, card)

void LotteryWheelTaskCard::Show(int taskType, int progress, int requirement) {
    // At least 1, since ShowProgress divides by it. The sentence below still gets the requirement
    // as it came.
    target = std::max(requirement, 1);
    bg_HighLevel->SetActive(LotteryWheelModel::Instance().Data.level > 0);
    // Undoes what Complete leaves behind, so one card can show task after task.
    completedProgressBarBg->SetActive(false);
    greenBg->SetAlpha(0);
    greenBg_HighLevel->SetAlpha(0);
    additiveImg->SetAlpha(0);
    taskTextLocale->SetParameterValue("0", std::to_string(requirement), false);
    taskTextLocale->SetTerm(Format("UI.LotteryWheel.Task.{0:D2}", taskType));
    taskTextLocale->Target().SetColour(taskTextSimpleColor);
    icon.Load(*taskPassTaskTypeImage, Format("UITaskPassTaskTypeImage[{0}]",
                                             GetTaskIcon(static_cast<TaskPassTaskType>(taskType))));
    ShowProgress(static_cast<float>(progress));
}

void LotteryWheelTaskCard::ShowProgress(float progress) {
    // At 3 of 4 the bar stands at 0.75. Fill passes fractions too, which the text turns into whole
    // numbers.
    progressBar->SetValue(progress / static_cast<float>(target));
    progressText->SetText(Format("{0}/{1}", ToInt(progress), target));
}

Tween LotteryWheelTaskCard::Fill(int from, int to) {
    return Motion::Number(*this, static_cast<float>(from), static_cast<float>(to), 0.5f,
                          On(this, &LotteryWheelTaskCard::ShowProgress));
}

Sequence LotteryWheelTaskCard::Complete(float riseSeconds, float fadeSeconds) {
    // Show has switched bg_HighLevel by the level, so its state tells which green lies on the
    // visible background.
    Image& green = bg_HighLevel->IsActiveSelf() ? *greenBg_HighLevel : *greenBg;
    return Sequence(*this)
        .Append(Motion::Fade(green, 1, riseSeconds))
        .Join(Motion::Fade(*additiveImg, 0.6f, riseSeconds))
        .Call(On(this,
                 [this] {
                     completedProgressBarBg->SetActive(true);
                     taskTextLocale->Target().SetColour(taskTextFinishedColor);
                 }))
        .Append(Motion::Fade(*additiveImg, 0, fadeSeconds));
}

// Fills from the earlier progress up to the requirement, so the banner always ends on a completed
// task. Between the two slides it takes 2.2 s.
void LotteryWheelMapTopPopupBanner::OnInit(const Values& taskData) {
    const int start = taskData.at(1).Or(0), requirement = taskData.at(2).Or(1);
    card->Show(taskData.at(0).Or(0), start, requirement);
    Sequence(*this)
        .Append(SlideIn(*card))
        .Wait(0.1f)
        .Append(card->Fill(start, requirement))
        .Wait(0.7f)
        .Append(card->Complete(0.5f, 0.3f))
        .Wait(0.1f)
        .Append(SlideOut(*card))
        .OnComplete(On(this, [this] {
            // The icon is released once the card has slid out, before the base class hears that
            // the banner is done.
            card->OnRelease();
            OnAnimFinish();
        }));
}
