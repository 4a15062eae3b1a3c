/*
 * Hands the effect components to the scene by type, so that layouts can name them. It keeps no
 * state and does nothing else; a further component joins by adding its type to one of the lists
 * and its header above.
 */
#include "ui/effects/Effects.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "ui/effects/ShineEffect.h"
#include "ui/effects/UIEasyAnim.h"
#include "ui/effects/book/Book.h"
#include "ui/effects/entrance/EntranceFlyObject.h"
#include "ui/effects/entrance/StarFlyObject.h"
#include "ui/effects/loops/CounterBloom.h"
#include "ui/effects/loops/LoopingEffects.h"
#include "ui/effects/skeletons/SkeletonEffects.h"
#include "ui/effects/text/ShapedTexts.h"
#include "ui/effects/text/TextAdapterBox.h"

void RegisterEffects() {
    Scene::Register<UIAnimUtil, UIPathRoute>();
    Scene::Register<UIBreatheEffect, ObjectSwitchAnim, ClockAnimControl, ObjectShaker, CounterBloom,
                    ShineEffect>();
    Scene::Register<EntranceFlyObject, NormalEntranceFlyObject, StarFlyObject>();
    Scene::Register<FreezeSkeletonOnLowPerformance, SkeletonGraphicControl, BoneWorldScaleFollower,
                    SlotColorFollower>();
    Scene::Register<CircleTextMesh, TextOnACircleCurve, CustomItalicText, TextAdapterBox>();
    // AutoFlip drives a Book and looks for one from its own object when the layout names none.
    Scene::Register<Book, AutoFlip>();
}
