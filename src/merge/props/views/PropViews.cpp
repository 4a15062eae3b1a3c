/*
 * Registers the component classes of props, bubbles, marks, timers and effects with Scene, so that
 * a layout can name them. RegisterPropViews is one run of Register calls grouped by kind, and has
 * to come before such a layout is built.
 */
#include "merge/props/views/PropViews.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"
#include "merge/inventory/attachments/PropAttachment.h"
#include "merge/props/views/DefaultProp.h"
#include "merge/props/views/bubbles/PropInBubble.h"
#include "merge/props/views/bubbles/SmallBoardBubbleV2.h"
#include "merge/props/views/collecting/CollectableProp.h"
#include "merge/props/views/effects/PropEffects.h"
#include "merge/props/views/effects/SquareCloud.h"
#include "merge/props/views/marks/GeneratorMark.h"
#include "merge/props/views/marks/LockMark.h"
#include "merge/props/views/marks/LockedChestPropGuide.h"
#include "merge/props/views/marks/MergeCookingMark.h"
#include "merge/props/views/marks/MineralPropProgressBar.h"
#include "merge/props/views/marks/PropTimer.h"
#include "merge/props/views/special/BatteryProp.h"
#include "merge/props/views/special/GateProp.h"
#include "merge/props/views/special/GeneratorProp.h"
#include "merge/props/views/special/RewardHolderProps.h"
#include "merge/props/views/special/ToolProps.h"

void RegisterPropViews() {
    // A new view class needs a place in one of these lists and its header among the includes
    // above.
    Scene::Register<DefaultProp, FrozenProp, ScissorProp, RestorationPotionProp, CollectableProp>();
    Scene::Register<PropInBubble, SmallBoardBubbleV2>();
    Scene::Register<WildCardProp, AnimalAcceleratorProp, CameraProp, HourglassProp,
                    MagicWandProp>();
    Scene::Register<GeneratorProp, BatteryProp, GateProp, LockedChestProp, MineralProp>();
    // Prop's Create methods look for these marks in the layouts they load.
    Scene::Register<GeneratorMark, LockMark, MergeTaskMark, MergeMaxLevelMark, MergeCookingMark>();
    // Two entries for one timer, since the ring and its speed-up effect come from separate assets.
    Scene::Register<PropTimer, PropTimerAccelerateEffect>();
    Scene::Register<LockedChestPropGuide, CommonLockedChestPropGuide, MineralPropProgressBar>();
    // SquareCloud is what Prop::LoadMark looks for when it puts the cloud back on top.
    Scene::Register<PropAttachment, SquareCloud>();
    Scene::Register<PropCanMergeIndicatingEffect, MagicWandPropEffect, DestroySelfAfterTime>();
}
