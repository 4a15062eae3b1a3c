// Open-ended dice, for trying out chances: a 6 counts as 5 and is rolled again.
#pragma once

#include "engine/scene/Component.h"

class DRNGenerator : public Component {
public:
    static int drn();
    static int DRN() { return drn() + drn(); }
    // Logs the share of each sum in a million throws of two dice.
    static void PrintResult();
};
