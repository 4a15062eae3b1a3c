/*
 * Puts a window's content into one scroll area when the window wants it, and writes byte counts in
 * readable units.
 */
#include "debug/frame/ScrollableDebuggerWindowBase.h"

#include "engine/base/Format.h"

void ScrollableDebuggerWindowBase::OnDraw(DebugPage& page) {
    if (!UseOuterScrollView()) return OnDrawScrollableWindow(page);
    page.Scroll(1, DebugPage::Jump::None, On(this, [&] { OnDrawScrollableWindow(page); }));
}

std::string ScrollableDebuggerWindowBase::GetByteLengthString(std::int64_t bytes) {
    constexpr const char* Units[] = {"KB", "MB", "GB", "TB", "PB", "EB"};
    if (bytes < 1024) return Format("{0} Bytes", bytes);
    int unit = 0;
    std::int64_t size = 1024;
    // 1572864 bytes: 1536 KB is still too many, so size becomes 1048576 and the result is "1.50
    // MB".
    for (; bytes / size >= 1024; size *= 1024) ++unit;
    return Format("{0:F2} {1}", static_cast<double>(bytes) / size, Units[unit]);
}
