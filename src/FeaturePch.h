// The precompiled header of the features: what nearly every screen and model uses.
#pragma once

#include "Pch.h"
#include "engine/motion/Skeleton.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/EventComponent.h"
#include "framework/steps/TaskComponent.h"
#include "player/saves/BaseModel.h"
#include "tables/DataTableComponent.h"
#include "tables/items/MergeItemData.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/PopupMenuForm.h"
