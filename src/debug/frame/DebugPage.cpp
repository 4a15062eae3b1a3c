/*
 * Draws through the virtual DrawRow, DrawTitle and Entry, then acts on a reported press within the
 * same pass.
 */
#include "debug/frame/DebugPage.h"

#include "engine/base/Guard.h"
#include "engine/frame/Device.h"

void DebugPage::Row(const std::vector<DebugButton>& buttons) {
    const int pressed = DrawRow(buttons);
    if (pressed < 0) return;
    const DebugButton& button = buttons[pressed];
    // A button without an action can be pressed too; nothing happens then.
    if (button.action) Safely(button.label, [&] { button.action(); });
}

void DebugPage::Item(const std::string& title, const std::string& value) {
    DrawTitle(title);
    if (Entry(value, false)) Device::SetClipboard(value);
}
