#pragma once

// The screens that explain props and items, and their parts, as layouts may name them.
void RegisterRoutes();
