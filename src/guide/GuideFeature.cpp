// The tutorial, and the hints that point at something useful after a pause.
#include "guide/MergeGuide.h"
#include "guide/hints/MergeGuideWeakHintFinger.h"
#include "guide/hints/WeakHintMenu.h"
#include "plugins/Feature.h"

void AddGuide(Feature& guide) {
    guide.Classes<MergeGuideBase, MergeGuideBg, GuideTipBox, GuideFinger>();
    guide.Classes<MergeGuideWeakHintFinger, WeakHintMenu>();
    guide.Implements<TutorialFront, MergeGuide>();
    guide.OnTick([](float elapseSeconds) { MergeGuide::Instance().Update(elapseSeconds); });
    guide.OnSaveLoaded([] { MergeGuide::Instance().Reset(); });
}
