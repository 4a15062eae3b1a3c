// The counters at the top of screens, as layouts may name them.
#pragma once

void RegisterBars();
