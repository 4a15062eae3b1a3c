// The ladder with its prizes, and the odds of the present layer.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "ui/popups/Popup.h"

class DelayButton;
class GroupAlpha;
class Image;
class ItemRow;
class ItemSlot;
class LocalizedText;
class Particles;
class SceneObject;
class ShineEffect;
class Skeleton;
class Text;
class UIBreatheEffect;

class ClimbingPackRewardItemSlot : public Component {
public:
    Ref<ItemSlot> item;
    Ref<SceneObject> light;  // the marquee is on it
    Ref<SceneObject> upMark, collectedMark;
    // Under the prize that lifts the player: in the layers above, and in the present one.
    Ref<Image> darkRow, highlightRow;
    Ref<Particles> riseCorrectEffect;
    HAS_FIELDS

    void ShowRow(bool dark, bool bright);
    // The player climbs: the bright row goes up and away.
    Tween RiseAndFade();
};

class ClimbingPackLayer : public Component {
public:
    Ref<SceneObject> slotRow;  // its first child is the sample
    Ref<SceneObject> currentLook;
    Ref<Particles> arrivalEffect;
    HAS_FIELDS

    void Show(int layer);
    // The slots of the prizes that are still there, and the place of one of them among these.
    std::vector<Ref<ClimbingPackRewardItemSlot>> UndrawnSlots(int layer, int rewardID,
                                                              int& place) const;
};

class ClimbingPackMainMenu : public Popup {
public:
    std::vector<Ref<ClimbingPackLayer>> layers;  // from the bottom; the last is the chest's
    Ref<DelayButton> BuyAndStartButton, oddsButton;
    Ref<SceneObject> GrayButton;  // in the button's place while a draw runs
    Ref<ShineEffect> buyShine;
    Ref<UIBreatheEffect> buyButtonBreatheEffect;  // around the button
    Ref<LocalizedText> PriceText;
    Ref<Skeleton> lockSkeleton;         // on the chest
    Ref<GroupAlpha> lockedClaimButton;  // takes no touch: an open chest pays by itself
    HAS_FIELDS

    // The places that the light visits among so many slots before it stops on `target`.
    static std::vector<int> MarqueePath(int count, int target);

    void OnPopUpAnimCompleted() override;
    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override;

private:
    bool IsOver() const;
    void Refresh();
    void OnTakeClicked();
    void StartDraw();
    void PlayMarquee(const std::vector<Ref<ClimbingPackRewardItemSlot>>& slots, int target,
                     Action<> stopped);
    void ShowButtonEffects();
    void PlayArrival();  // the present layer sparkles
    void AfterDraw(bool hasRisen);
    void OpenChest();

    bool lastChance = false;
};

class ClimbingPackProbabilityRow : public Component {
public:
    Ref<ItemRow> items;
    Ref<Text> probabilityText;
    Ref<SceneObject> alreadyGotMark;
    HAS_FIELDS
};

class ClimbingPackProbabilityPanel : public Popup {
public:
    Ref<SceneObject> contentRoot;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
};
