/*
 * Registers the engine's component classes with Scene, which is what lets a layout name them as
 * elements. Assets::Open calls this before it reads the styles and before any layout is built from
 * the opened folders; a new engine component has to be added to one of these lists.
 */
#include "engine/assets/Elements.h"

#include "engine/draw/DrawOrder.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/draw/RectMask.h"
#include "engine/draw/Text.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/Collider.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Scene.h"
#include "engine/ui/Button.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"

void RegisterEngineElements() {
    Scene::Register<Image, Text, Skeleton, Particles>();
    Scene::Register<GroupAlpha, RectMask, DrawOrder, Collider, PointerRelay>();
    Scene::Register<Button, Toggle, ToggleGroup, Slider, TextField, ScrollView, RecyclingList>();
    Scene::Register<HorizontalGroup, VerticalGroup, GridGroup, LayoutElement, SizeFitter>();
}
