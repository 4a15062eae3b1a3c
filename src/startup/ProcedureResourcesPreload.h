// Loads the tables, begins the outside services one after another, and downloads what the map
// lacks, while the splash's bar shows how far it is. Without the two assets of the present area
// there is no map: the player is then asked to try again.
#pragma once

#include "framework/core/states/ProcedureComponent.h"
#include "framework/steps/TaskPool.h"
#include "startup/TableLoading.h"
#include "startup/downloads/AreaDownload.h"

class ProcedureResourcesPreload : public ProcedureBase {
public:
    void OnEnter(Fsm& machine) override;
    void OnUpate(Fsm& machine, float elapseSeconds, float realElapseSeconds) override;
    void OnLeave(Fsm& machine, bool isShutdown) override;

private:
    void LoadTables();
    void AddServices();
    void AddAreaDownload();
    void OnTaskComplete();
    void ShowProgress();

    bool CheckCriticalResources();
    void DownloadCriticalResource(const std::string& asset);

    TaskPool tasks{1};
    TableLoading tables;
    AreaDownload areas;
    int totalTaskCount = 0;
    int finishedTaskCount = 0;
    bool isBusy = false;  // the player is asked about an asset, or it is being downloaded
};
