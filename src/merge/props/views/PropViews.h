// The views of props, their marks and effects, as layouts may name them.
#pragma once

void RegisterPropViews();
