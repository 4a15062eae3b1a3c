#include "ui/widgets/Widgets.h"

#include "engine/scene/Scene.h"
#include "ui/widgets/countdown/ClockBar.h"
#include "ui/widgets/countdown/MilliSecondCountdownTimer.h"
#include "ui/widgets/items/UISingleItem.h"
#include "ui/widgets/sliders/EasyProgressBar.h"
#include "ui/widgets/sliders/RectMaskSlider.h"
#include "ui/widgets/sliders/SimpleSlider.h"

void RegisterWidgets() {
    Scene::Register<CountdownTimer, ThreePartCountDownTimer, ClockBar, MilliSecondCountdownTimer>();
    Scene::Register<RectMaskSlider, EasyProgressBar, SimpleSlider>();
    Scene::Register<UISingleItem>();
}
