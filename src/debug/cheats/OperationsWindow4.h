// The tab "Other/WC26": the platform's sign-in, the team ranking and the bingo.
#pragma once

#include "debug/frame/ScrollableDebuggerWindowBase.h"

class OperationsWindow4 : public ScrollableDebuggerWindowBase {
    void OnDrawScrollableWindow(DebugPage& page) override;
};
