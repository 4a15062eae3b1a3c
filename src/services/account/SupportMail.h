// A mail from the player to support, with what is needed to look into a trouble.
#pragma once

namespace SupportMail {
// Opens the device's mail app; whether the player sends it stays unknown.
void Open();
}  // namespace SupportMail
