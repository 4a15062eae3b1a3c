// The two popups of an event that runs in editions.
#pragma once

#include "events/kit/edition/EditionManager.h"
#include "events/kit/panels/EXCVStyleUnclaimedRewardPanel.h"

// Announces an edition, lets the player in, and closes it. Its user data is the OpenEndMenuState
// that it shows, or else the entrance's. Layout style: "edition-menu".
class EditionOpenEndMenu : public Popup {
public:
    Ref<DelayButton> confirmButtonToActivity, confirmButton_WaitForLevel_Gray,
        confirmButton_WaitForTime, confirmButton_ForEnd, confirmButton_ForFinish;
    Ref<SceneObject> previewImg, openingImg, endSuccessImg, endFailedImg;
    Ref<SceneObject> successContent, FinishHighestLevelContent;  // may be missing
    Ref<SceneObject> countDownRoot, timeToStartInfo, timeToEndInfo;
    HAS_FIELDS

protected:
    virtual EditionManager& Event() const = 0;

    bool CanOpen() override { return Event().RecentOrRecordedInfo() != nullptr; }
    void OnOpen(const Value& userData) override;
    // After the edition's end this leads to what it still owes, or ends it.
    void OnCloseClicked() override;

private:
    void ShowFace();
    void OnConfirmButtonToActivityClicked();
    void OnGreyButtonClicked();

    OpenEndMenuState showingVersionCache = OpenEndMenuState::None;
};

// Lists what an edition that is over still owes. However it is closed, it pays that and ends the
// edition.
class EditionRewardMenu : public EXCVStyleUnclaimedRewardPanel {
protected:
    virtual EditionManager& Event() const = 0;

    bool CanOpen() override { return Event().CheckActivityEnd(); }
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    EditionManager::Rewards rewardItemDataListCache;
};
