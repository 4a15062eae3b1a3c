// Offers that the board brings up by itself, as long as their features are there.
#pragma once

#include "framework/core/Front.h"

// A spent generator may start the turbo pack.
class TurboPackFront : public Front<TurboPackFront> {
public:
    virtual bool IsOn() const { return false; }
};

// A merge may leave the ad box, which opens a choice of five.
class ChoiceGiftsFront : public Front<ChoiceGiftsFront> {
public:
    virtual bool IsOn() const { return false; }
};
