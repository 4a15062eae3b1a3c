// The engine's own component classes that layouts may name.
#pragma once

void RegisterEngineElements();
