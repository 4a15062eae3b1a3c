// Bars for downloads that the player waits for.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/Slider.h"
#include "ui/popups/PopupMenuForm.h"

class DelayButton;
class Slider;
class Text;
struct DownloadFailureEventArgs;
struct DownloadSuccessEventArgs;
struct DownloadUpdateEventArgs;

// Both hear of downloads while they are shown.
class DownloadMenu : public PopupMenuForm {
public:
    Ref<Slider> progressSlider;
    Ref<Text> progressText;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

protected:
    void ShowProgress(float part);
    virtual void OnDownloadUpdate(const DownloadUpdateEventArgs& event) = 0;
    virtual void OnDownloadSuccess(const DownloadSuccessEventArgs& event) = 0;
    virtual void OnDownloadFailure(const DownloadFailureEventArgs& event) = 0;
};

// For a list of addresses, its user data. Any failure ends it in DownloadFailedPopup.
class DownloadProgressMenu : public DownloadMenu {
public:
    Ref<DelayButton> cancelButton;
    HAS_FIELDS

    void RegisterOnDownloadSuccess(Action<> action) { onDownloadSuccessCache = std::move(action); }
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void Cancel();
    void End();
    void OnDownloadUpdate(const DownloadUpdateEventArgs& event) override;
    void OnDownloadSuccess(const DownloadSuccessEventArgs& event) override;
    void OnDownloadFailure(const DownloadFailureEventArgs& event) override;

    std::map<std::string, float> key2PercentageDic;  // 0 to 1, of those that were missing
    int waitingCount = 0;
    Action<> onDownloadSuccessCache;
};

// For the one asset, its user data, without which the game cannot start. The player can only wait.
class CriticalResourceDownloadProgressMenu : public DownloadMenu, public ICustomOnEscapeBtnClicked {
public:
    HAS_FIELDS
    // One of the two runs at the end.
    void RegisterOnDownloadSuccessOrFail(Action<> success, Action<> fail);
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnEscapeBtnClicked() override {}

private:
    void Begin();
    void End(const Action<>& outcome);
    void OnDownloadUpdate(const DownloadUpdateEventArgs& event) override;
    void OnDownloadSuccess(const DownloadSuccessEventArgs& event) override;
    void OnDownloadFailure(const DownloadFailureEventArgs& event) override;

    std::string downloadKeyCache;
    int downloadSerialID = 0;
    Action<> onDownloadSuccessCache, onDownloadFailCache;
    float accumulatedTimeForCheckResource = 0;
};
