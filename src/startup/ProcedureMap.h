// The last two procedures: everything that the map needs is made ready, then the game is on the map
// and stays there.
#pragma once

#include <string>
#include <vector>

#include "framework/core/states/ProcedureComponent.h"
#include "startup/PendingWorks.h"

class UIForm;

// Makes the map ready. Entered again when the player's save was replaced by another one.
class ProcedureMapPreload : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(Fsm& machine, bool isShutdown) override;

private:
    // A form of the map, made and initialised before it is seen.
    struct MapForm {
        std::string name;
        Ref<UIForm> form;
        bool IsReady() const;
    };
    void TryCheckForceUpdateGate();
    void PreloadMissingForms();
    void PreloadUIForm(MapForm& of);
    void TryAgain(const std::string& missing);
    void FetchCloudSave();
    void CleanAssetCache();
    void UpdateLoadingBar();
    void ShowMapUI();

    PendingWorks works;
    std::vector<MapForm> forms;  // from the back to the front
    int attempts = 0;            // to make them
    bool forceUpdateGatePassed = false;
    bool isAsking = false;  // whether to try again
};

class ProcedureMap : public ProcedureBase {
public:
    // The player's whole state was replaced: behind a cover all screens go, and the map is made
    // ready anew. Begins with the next frame on the map.
    void BackToLaunch() { backToLaunchNextFrame = true; }

    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;

private:
    void ExecuteBackToLaunch();
    void ReplaceScreens();
    void Leave();

    bool singleTimeInit = false;
    bool backToLaunchNextFrame = false;
    bool isLeaving = false;
    bool mayLeave = false;
};
