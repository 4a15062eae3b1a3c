/*
 * Picks one of two fixed sentences in OnInit, then shows it at a world position with a short
 * pop-in.
 */
#include "ui/widgets/prompts/TaskRewardPromptBox.h"

#include "engine/draw/Text.h"
#include "engine/scene/SceneObject.h"
#include "ui/widgets/PopIn.h"

FIELDS_OF(TaskRewardPromptBox, promptText)

void TaskRewardPromptBox::OnInit(bool isGet) {
    promptText->SetText(isGet ? "This reward is already been collected!"
                              : "Destroy more balls to unlock this stage and get this reward!");
}

void TaskRewardPromptBox::OnShow(Vector2 worldPosition) {
    // Placed before it is activated, so it does not flash up at its old position.
    GetTransform().SetPosition(worldPosition);
    GetObject().SetActive(true);
    PopIn(GetTransform(), 0.2f, 0.2f);
}

void TaskRewardPromptBox::OnHide() {
    GetObject().SetActive(false);
}
void TaskRewardPromptBox::OnReset() {
    // Ends a pop-in under way; OnHide leaves it alone.
    Motion::Kill(GetTransform());
}
