// The tab "Other/ABTest": each button moves the player to the next arm of an experiment. Below them
// stands the state that limits the player's ads.
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class OperationsWindow2 : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;
    void DrawAdsState(DebugPage& page);
    void EnterAdsState();

    std::string adsStateString = "0";
};
