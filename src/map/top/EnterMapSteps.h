// What may greet the player on the map, as steps of the popup queue: the map's own steps, those of
// the features behind MapFronts.h, and every active MapTopPopupBehaviour.
#pragma once

class MapTopPanelManager;

// Queues them all; the caller starts the queue.
void RegisterEnterMapSteps(MapTopPanelManager& panel);
