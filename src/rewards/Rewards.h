// The reward panels, their areas and the counters above all screens, as layouts may name them.
#pragma once

void RegisterRewards();
