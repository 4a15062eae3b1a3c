// The tab "Other/CheatCode": a line for Cheats::ParseCheatCode, and ready-made codes.
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class OperationsWindow3 : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;
    Action<> Fills(std::string code);  // the line, without running it

    std::string cheatCode = "additem 2|100001|1";
};
