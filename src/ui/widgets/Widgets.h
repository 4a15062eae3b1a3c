// The widgets that layouts may name.
#pragma once

void RegisterWidgets();
