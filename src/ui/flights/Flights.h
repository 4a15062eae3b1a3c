// The flying icons and the places where they land, as layouts may name them.
#pragma once

void RegisterFlights();
