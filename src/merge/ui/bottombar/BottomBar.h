#pragma once

// The bottom bar, the bubbles over props and the questions that they ask, as layouts may name them.
void RegisterBottomBar();
