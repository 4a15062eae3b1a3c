// Makes the picture or figure on its object as large as it takes to fill the screen, whatever the
// shape of either; what is too much hangs over the edges.
#pragma once

#include "engine/scene/Component.h"

class Backdrop : public Component {
public:
    void WhenStarted() override { Refresh(); }
    void EachFrame() override { Refresh(); }

private:
    void Refresh();
};
