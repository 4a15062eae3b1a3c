// Five tabs, the chosen day's offer, and a lift that rises to the final prize with each day that is taken.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "ui/popups/Popup.h"

class CountdownTimer;
class DelayButton;
class Image;
class ItemRow;
class LocalizedText;
class Particles;
class SceneObject;
class SimpleSlider;
class Skeleton;
class Text;
class Transform;

class ComboDayToggle : public Component {
public:
    Ref<DelayButton> button;
    Ref<SceneObject> selectedBack, takenMark;
    Ref<Skeleton> lockSpine;
    Ref<LocalizedText> dayText;
    HAS_FIELDS
};

class ComboPackMainMenu : public Popup {
public:
    std::vector<Ref<ComboDayToggle>> dayToggles;
    Ref<ItemRow> items, prizeItems;
    Ref<DelayButton> buyButton;
    Ref<Text> priceText;
    Ref<SceneObject> boughtObj, lockedObj;
    Ref<CountdownTimer> unlockTimer;
    Ref<SimpleSlider> lift;
    std::vector<Ref<Image>> progressYes;  // along the lift, one for each day that was taken
    Ref<Skeleton> tagSpine, pipeLinesSpine;
    Ref<Transform> prizeRoot, fixedLeft, fixedRight;  // the prize behind its two clamps
    Ref<DelayButton> prizeInfoButton;
    Ref<Particles> Effect_duang, Effect_uping, Effect_Firewaorks;
    HAS_FIELDS

    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;

private:
    void ShowContents(int dayID);
    void PlayDayUnlocks();
    void OnBuyClicked();
    bool ClaimDayWithKey();
    void AfterClaim();
    void ShowTakenDays();
    void RefreshMarks(bool animate);
    void PlayEndSequence();
    void ShowFinalPrize();

    int currentDayID = 1;
};
