// A mail from the player to support, with what is needed to look into a trouble.
#pragma once

#include <string>

namespace SupportMail {
// Whether this installation has a mailbox. Without one, nothing offers to write to support.
bool IsOffered();
// Opens the device's mail app; whether the player sends it stays unknown.
void Open();
// What a mail tells of the player's purchases and ads, enciphered, and the way back for whoever
// reads it with the same settings. Throws CipherError for another text.
std::string GetIAPIAAStatusEncodedString();
std::string DecryptIAPIAAStatusString(const std::string& status);
// Opens the mail program with any other mail.
void Write(const std::string& to, const std::string& subject, const std::string& body);
}  // namespace SupportMail
