// One day of the calendar: its reward under a sheet that is torn off when the day has come.
#pragma once

#include "engine/base/Action.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class Image;
class Skeleton;
class Text;
class UISingleItem;

class DailySignInCalendarProp : public Component {
public:
    Ref<UISingleItem> item;
    Ref<Image> checkMark;
    Ref<Skeleton> skeleton;
    Ref<SceneObject> dayTextRoot;
    Ref<Text> dayText;
    HAS_FIELDS

    // Today's sheet is gone already with `skipAnimation`; otherwise it waits for the tear.
    void Init(int index, int todayIndex, bool skipAnimation);
    void PlayTearCalendarAnim(Action<> done);
    void PlayGreenCheckAnim();
    void OnRelease();
};
