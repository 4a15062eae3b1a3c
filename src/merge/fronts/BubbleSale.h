// For some days bubbles cost less. Without the feature: never.
#pragma once

#include "framework/core/Front.h"

class BubbleSale : public Front<BubbleSale> {
public:
    virtual bool IsRunning() const { return false; }
};
