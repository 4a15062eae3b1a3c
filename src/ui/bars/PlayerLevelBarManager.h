// The player's level and the way to the next one; it pulses while a level's reward can be claimed.
// A tap opens the rewards of the levels.
#pragma once

#include "engine/motion/Tween.h"
#include "ui/flights/IItemFlyReceiver.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class Image;
class Particles;
class Text;

class PlayerLevelBarManager : public UIForm, public IItemFlyReceiver {
public:
    Ref<SceneObject> canClaimEffect;
    Ref<DelayButton> showPlayerLevelBPBtn;
    Ref<Text> playerLevelText;
    Ref<Particles> punchEffect;
    Ref<Image> playerEXPFillImage;
    bool registerAsDefaultReceiver = false;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnRelease() override;
    void WhenDisabled() override;

    // The lowest level whose reward waits; else the player's own. The bar shows it, full or as far as
    // it has come, and the page of the levels' rewards begins with it.
    static int FindShownLevel();
    void RefreshPlayerLevelAndExp(bool skipAnim);
    // On the screen, where a tutorial step can point at it.
    bool IsVisibleForLevelBarGuide() const { return IsActive(); }

    ::ReceiverType ReceiverType() const override { return ::ReceiverType::Exp; }
    SceneObject& GetReceiverObject() override { return GetObject(); }
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;

private:
    void ShowCanClaim(bool canClaim);
    void Punch();
    void GuideToReward(int level);
    void OnShowPlayerLevelBPButtonClicked();

    Living use;  // from OnInit to OnRelease
    PunchGate punchGate{0.15f, PunchGate::Shape::Swing};
    PunchGate soundGate{1};
    Tween sequence;  // the pulse
    Tween filling;
};
