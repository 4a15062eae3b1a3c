// The tutorial, and the hints that point at something useful after a pause.
#include "guide/WeakHintMenu.h"
#include "plugins/Feature.h"

void AddGuide(Feature& guide) {
    guide.Classes<WeakHintMenu>();
}
