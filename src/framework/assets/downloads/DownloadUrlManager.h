// Which of the two content networks downloads come from. A run keeps its network; when a download
// at the start does not come through, the next run takes the other one.
#pragma once

#include <string>

namespace DownloadUrlManager {
const std::string& DownloadUrl();  // the base address in use
void ChangeToGoogleStorage();      // the first network
void ChangeToAliCloud();           // the second server; without one the first stays in use

void ChooseForThisRun();
void SwitchForNextRun();
bool ThisRunUsesSecond();  // reports of the start name the network
}  // namespace DownloadUrlManager
