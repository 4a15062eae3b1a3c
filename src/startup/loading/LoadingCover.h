// Base of the covers: they close over the screen, let their opener change what lies beneath, and
// open again when that is ready.
//
//   ui.ShowUIFormWithGlobalMask<MergeLoadingPanel>(On(this, [this](MergeLoadingPanel& cover) {
//       cover.RegisterOnCoverComplete(On(this, &ProcedureMap::ReplaceScreens));
//       cover.RegisterCheckFinishAction(
//           On(this, [this](bool& isReady) { isReady = ...; }));
//   }));
//
// A screen that does not get ready does not keep it closed for ever.
#pragma once

#include "ui/forms/UIForm.h"

class LoadingCover : public UIForm, public ICustomOnEscapeBtnClicked {
public:
    static constexpr float LongestCover = 20;  // seconds

    LoadingCover() { UIType = UIFormType::PopupUI; }
    // Runs once the cover is closed; at once when it is.
    void RegisterOnCoverComplete(Action<> action);
    // Sets its argument when the screen beneath is ready. Asked again and again.
    void RegisterCheckFinishAction(Action<bool&> check) { CheckFinish = std::move(check); }
    void StartToReveal();

    void OnShowInit() override;
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnHide(const Action<>& hidden, const Value& userData) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}

protected:
    virtual void Close() = 0;  // and tells OnClosed
    virtual void Open() = 0;   // and hides the form
    void OnClosed();
    // Opens the cover if the screen beneath is ready; false while it is not.
    bool RevealIfReady();
    // Closed, and waiting for the screen beneath.
    bool IsWaiting() const { return enterAnimIsFinished && !inExitAnim; }
    bool HasCheck() const { return static_cast<bool>(CheckFinish); }

private:
    Action<> OnCoverComplete;
    Action<bool&> CheckFinish;
    bool enterAnimIsFinished = false;
    bool inExitAnim = false;
    float closedTime = 0;
};
