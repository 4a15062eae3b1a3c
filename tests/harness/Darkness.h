// How dark the whole screen is just now.
#pragma once

// 0 to 1: what backgrounds and masks that fill the screen take of the light.
float DarknessOfScreen();
