// Announces a board event: it counts down to the start, then to the end, and its go button opens
// the event's board. An event derives its own and lays it out with the style "event-ready".
#pragma once

#include <cstdint>
#include <string>

#include "ui/popups/Popup.h"

class EXCVStyleReadyPanel : public Popup {
public:
    static constexpr int OpeningLevel = 7;

    Ref<DelayButton> waitButton, goButton, waitLevelButton;
    Ref<SceneObject> previewPart, startPart;
    Ref<SceneObject> level7Part, level5Part;  // for players at the opening level, and below it
    Ref<CountdownTimer> timerEnd, timerStart;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    // Of the run that is announced, in Unix seconds.
    virtual std::int64_t StartDayTimeStamp() const { return 0; }
    virtual std::int64_t EndDayTimeStamp() const { return 0; }
    // The form that the go button opens.
    virtual std::string PanelName() const { return {}; }

    void OnOpen(const Value& userData) override;
    // Drops the map's other popups, so that the player comes back to a quiet map.
    virtual void OnGoClicked();
    // Opens the board, which takes over what waits for this panel's end.
    void OpenBoard();

private:
    void SetPreviewMode();
    void SetStartMode();
    void ShowLevelHint();

    std::int64_t previewEndTimestamp = 0;
    std::int64_t activityEndTimestamp = 0;
};
