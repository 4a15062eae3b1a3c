#pragma once

// Puts features in the places that lower floors keep for them.
void InstallFronts();
