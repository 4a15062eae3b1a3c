// What the prop book's list is made of.
#pragma once

#include "engine/data/Fields.h"
#include "engine/scene/Component.h"
#include "merge/ui/book/PropBook.h"
#include "ui/effects/DisappearEffect.h"

class DelayButton;
class LocalizedText;
class PropIcon;
class Skeleton;

// A question mark, a gift that a tap opens, or the prop, whose page a tap opens.
class MergePropIllustrationSlot : public Component {
public:
    Ref<DelayButton> clickButton;
    Ref<SceneObject> unknownBg, normalBg, notCollectedRoot, notCollectedBox, arrowImage;
    Ref<Skeleton> notCollectedSpine;
    Ref<PropIcon> propImage;
    HAS_FIELDS

    void OnSpawn(int id, bool isShowArrow);
    int GetPropId() const { return propId; }
    void PlayDisappearEffect(Action<> onFullyCovered, Action<> onFinished) {
        disappearEffect.Play(GetObject(), std::move(onFullyCovered), std::move(onFinished));
    }

private:
    void OnClickToClaimReward();
    void OnClickToViewDetail();

    int propId = 0;
    DisappearEffect disappearEffect;
};

class MergePropIllustrationSeriesArea : public Component {
public:
    Ref<LocalizedText> seriesNameLocalize;
    Ref<SceneObject> illustrationSlotRoot;
    Ref<MergePropIllustrationSlot> illustrationSlotTemplate;
    HAS_FIELDS

    void Init(const PropBook::Area& area);
};
