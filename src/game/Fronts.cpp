/*
 * Runs the installers that features handed in; before Features::Wake these are the ground's alone.
 */
#include "game/Fronts.h"

#include "game/Features.h"
#include "game/GameLists.h"

void InstallFronts() {
    for (const auto install : Features::Lists().frontInstallers) install();
}
