// Three eggs: the first that the player picks is free and locks the other two, which the offer opens.
// Their state is in the player's behaviour record.
#pragma once

#include <vector>

#include "engine/scene/Component.h"
#include "rewards/RewardPanel.h"
#include "ui/effects/TimedEffect.h"
#include "ui/popups/Popup.h"

class DelayButton;
class ItemRow;
class Particles;
class RewardArea;
class SceneObject;
class Skeleton;
class Text;
class Transform;

namespace EasterEggs {
inline constexpr const char* Source = "EasterEggOptionalGiftPack";
// Marks the egg opened, and credits and queues what it holds.
void Open(int index);
}  // namespace EasterEggs

class EasterEggPackOptionalGift : public Component {
public:
    Ref<DelayButton> button;
    Ref<Skeleton> egg;
    Ref<Transform> rewardBubble;
    Ref<ItemRow> bubbleItems;
    Ref<SceneObject> finishMark, lockMark;
    HAS_FIELDS
};

class EasterEggPackPopupMenu : public Popup {
public:
    std::vector<Ref<EasterEggPackOptionalGift>> giftObects;
    Ref<DelayButton> purchaseButton;
    Ref<Text> priceText, discountText;
    Ref<SceneObject> tapToClaimTextObj;
    Ref<Skeleton> rabbit;
    Ref<SceneObject> petalEffect;
    HAS_FIELDS

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;

private:
    void Refresh();
    void OnEggClicked(int index);
    void Take();

    TimedEffect petals;
};

// The egg flies in from the popup, and four taps crack it.
class EasterEggPackRewardPanel : public RewardPanel {
public:
    Ref<DelayButton> continousClickChecker;
    Ref<Skeleton> mGiftBox;
    Ref<Transform> endPos;
    Ref<Particles> particleClick, particleBoom;
    Ref<SceneObject> crackHint;
    HAS_FIELDS

    void OnShow(RewardArea& rewardArea, Action<> onShowComplete) override;
    void GiftFly(const EasterEggPackOptionalGift& gift);

private:
    void OnTap();

    Ref<RewardArea> area;
    Action<> showComplete;
    int clickTime = 0;
};
