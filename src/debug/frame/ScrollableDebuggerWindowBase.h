// A window of the console whose content scrolls as a whole.
#pragma once

#include <cstdint>
#include <string>

#include "debug/frame/IDebuggerWindow.h"

class ScrollableDebuggerWindowBase : public IDebuggerWindow {
public:
    void OnDraw(DebugPage& page) final;
    static std::string GetByteLengthString(std::int64_t bytes);  // "1023 Bytes", "1.50 MB"

protected:
    // False for a window that arranges scroll areas of its own.
    virtual bool UseOuterScrollView() const { return true; }
    virtual void OnDrawScrollableWindow(DebugPage& page) = 0;
};
