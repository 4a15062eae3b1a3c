// The tutorial, and the hints that point at something useful after a pause.
#include "framework/events/EventComponent.h"
#include "guide/MergeGuide.h"
#include "guide/hints/MergeGuideWeakHintFinger.h"
#include "guide/hints/MergeWeakHintManager.h"
#include "guide/hints/WeakHintMenu.h"
#include "guide/layer/GuideFinger.h"
#include "guide/layer/GuideTipBox.h"
#include "guide/layer/MergeGuideBase.h"
#include "guide/layer/MergeGuideBg.h"
#include "guide/steps/MainSteps.h"
#include "merge/board/BoardEvents.h"
#include "player/fronts/TutorialFront.h"
#include "plugins/Feature.h"

void AddGuide(Feature& guide) {
    guide.Classes<MergeGuideBase, MergeGuideBg, GuideTipBox, GuideFinger>();
    guide.Classes<MergeGuideWeakHintFinger, WeakHintLayer, WeakHintMenu>();
    guide.Implements<TutorialFront, MergeGuide>();
    // These run right here, while the feature is being added, not at map start as the hooks below
    // do.
    for (const auto add : {MainSteps::AddFirstMerges, MainSteps::AddOrders,
                           MainSteps::AddNewGenerators, MainSteps::AddTools, MainSteps::AddStorage,
                           MainSteps::AddStoryCoins, MainSteps::AddLaterFeatures})
        add();

    guide.OnMapStart([] {
        GameManager::Event->Subscribe<PropChangeEventArgs>(
            On(&MergeGuide::Instance(),
               [](const PropChangeEventArgs& event) { MainSteps::OnPropChange(event); }));
    });
    // Lifts a skip that SkipCheck may have left on.
    guide.OnMapStart([] { MergeGuide::Instance().ResumeCheck(); }, "weakHints");
    // The guide goes first: its update may leave a step or resume a postponed one, so the hints
    // and OfferMissedSteps then meet the state of this frame.
    guide.OnTick([](float elapseSeconds) {
        MergeGuide::Instance().Update(elapseSeconds);
        MergeWeakHintManager::Instance().Update(elapseSeconds);
        MainSteps::OfferMissedSteps();
    });
    // The running step, the postponed one and those given up belong to the former save and must
    // not carry over into the new one.
    guide.OnSaveLoaded([] { MergeGuide::Instance().Reset(); });
}
