// The effects, as layouts may name them.
#pragma once

void RegisterEffects();
