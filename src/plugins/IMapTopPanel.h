// What plug-ins use of the map's top panel, MapTopPanelManager.
#pragma once

class IMapTopPanel {
public:
    virtual ~IMapTopPanel() = default;
    // Shown since the player last came back from the board; of them, those that offer a pack. A
    // returning player begins with 99, and so sees only popups without a limit.
    int processPopUpTimes = 0;
    int popPackTimes = 0;
    virtual void ResetProcessPopTimes() { processPopUpTimes = popPackTimes = 0; }
    // An entrance begins or ends to load. Columns are put in order only when none loads.
    virtual void AddLoading() {}
    virtual void RemoveLoading() {}
    // The player has arrived in another area.
    virtual void CheckGuideAfterChangeArea() {}
};
