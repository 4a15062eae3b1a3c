// What analytics learn of the player and the device when the map is first seen in a run.
#pragma once

namespace StartReports {
void Send();
}  // namespace StartReports
