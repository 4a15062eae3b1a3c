/*
 * Runs the listed tickers in order, each under its own guard.
 */
#include "framework/core/ActivityComponent.h"

#include "engine/base/Guard.h"
#include "engine/frame/Clock.h"

void ActivityComponent::EachFrame() {
    for (Ticker tick : Tickers) Safely("event ticker", [&] { tick(Clock::Delta()); });
}
