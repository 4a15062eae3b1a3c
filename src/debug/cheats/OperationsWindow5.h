// The tab "Other/BugRepro": tries the lists of an Android phone's Java runtime, some of which fail on
// some phones. The log tells how each fared.
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class OperationsWindow5 : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;
};
