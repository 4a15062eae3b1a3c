// The component classes that layouts may name.
#pragma once

// Known once and for all: call it before the first layout is built.
void RegisterComponents();
