#include "engine/frame/Engine.h"

#include <chrono>
#include <thread>

#include "engine/assets/Assets.h"
#include "engine/draw/Renderer.h"
#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"
#include "engine/frame/Input.h"
#include "engine/frame/Screen.h"
#include "engine/frame/SystemEvents.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Pointer.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
