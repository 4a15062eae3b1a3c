// The base of the contests' popups. They come in chains (start, round, rewards, end) that share one
// step of the popup queue, and they take no button while they play a result.
#pragma once

#include <vector>

#include "events/kit/contest/Contests.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/TaskComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/prompts/PromptBox.h"

class ItemPromptBox;

class ContestPopup : public Popup {
public:
    Ref<ItemPromptBox> m_ItemPromptBox;  // any touch closes it
    Ref<SceneObject> lastChanceGO;       // in place of the countdown, while GetPhase says so
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    // While true, the close button, the back key and the question mark do nothing.
    virtual bool IsBusy() const { return false; }
    virtual bool CanShowInfo() const { return !IsBusy(); }
    void OnCloseClicked() override;
    virtual ContestPhase GetPhase() const { return ContestPhase::Open; }
    // The popup stays, and its countdown says that time is up.
    void OnTimeOver() override {}

    // Runs after so many seconds of game time, unless the popup is hidden before.
    template <class Step>
    void After(float seconds, Step step) {
        GameManager::Task->AddDelayTriggerTask(seconds, On(Showing(), std::move(step)));
    }

    // Hides the popup, then gives the end of its queue step to `next`. ReplacePopup is enough where
    // another form simply follows. The screen stays dark until `next` darkens it, if it does.
    void Leave(Action<const HandOver&> next, bool isNextDark = true);

    void ShowItems(const std::vector<MergeItemData>& items, PromptBoxShowDirection direction,
                   const Transform& at);
    void HideItemPromptBox();

private:
    void RefreshPhase();
};
