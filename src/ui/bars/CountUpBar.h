// A counter at the top of the screen: the player's amount of something, which counts up when icons
// land on it. What is spent is gone at once.
//
// Bars are nested in a form, which passes its life on to them; the simple top resource bar runs its
// own.
#pragma once

#include <string>

#include "ui/flights/IItemFlyReceiver.h"
#include "ui/flights/receivers/PunchGate.h"
#include "ui/forms/UIForm.h"

class DelayButton;
class Particles;
class Text;
class Transform;

// A number on its way to another one, in half a second of game time.
class CountUp {
public:
    void Set(int number) { shown = target = start = number, progress = 0; }
    void GoTo(int number) { start = shown, target = number, progress = 0; }
    // Whether the shown number changed.
    bool Step(float seconds);
    bool IsRunning() const { return shown != target; }
    int Shown() const { return shown; }
    int Target() const { return target; }

private:
    int shown = 0, target = 0, start = 0;
    float progress = 0;
};

class CountUpBar : public UIForm, public IItemFlyReceiver {
public:
    Ref<Transform> icon;
    Ref<Text> numText;
    Ref<Particles> punchEffect;
    Ref<DelayButton> addButton;              // leads to more of it
    bool registerAsDefaultReceiver = false;  // icons land here when no other bar is on the screen
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void WhenDisabled() override;

    // Reads the player's amount again. Without counting it is shown at once.
    virtual void Refresh(bool isShowNumChangeAnim);
    int GetShownNumber() const { return count.Shown(); }

    SceneObject& GetReceiverObject() override;
    Vector2 GetItemTargetPos(const MergeItemData& item) override;
    void OnFlyHit(const MergeItemData& item) override;
    void OnFlyEnd(const MergeItemData& item) override;
    void RegisterOnFlyEndCallback(Action<> action) override { onFlyEndCache = std::move(action); }

protected:
    explicit CountUpBar(const char* hitSound = "", PunchGate gate = PunchGate())
        : gate(gate), hitSound(hitSound) {}
    virtual int GetAmount() const = 0;
    virtual std::string Write(int number) const;
    // Subscribes to the changes of the amount, as `use`.
    virtual void Listen() = 0;
    virtual bool CanGetMore() const { return true; }  // else the button is hidden
    virtual void OnAddButtonClick() {}
    // The amount changed; the icon nods when it grew.
    virtual void OnNumChange(int changeNum);
    void ShowNumber();

    Living use;  // from OnInit to OnRelease
    CountUp count;
    bool needRefresh = false;  // the amount may have changed while the bar counted up

private:
    PunchGate gate;
    const char* hitSound;
    Action<> onFlyEndCache;
};
