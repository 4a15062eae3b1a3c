// The popups that announce and explain the multiplier, and the tip where energy is sold.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"
#include "ui/tutorials/ActivityTutorialBase.h"

class LocalizedText;
class MultiEnergyButton;
class Skeleton;

// A free period has begun. It closes when the period ends.
class MultiEnergyTempStartMenu : public Popup {
public:
    std::vector<Ref<SceneObject>> skinPacks;  // what differs for 2, 4 and 8
    Ref<Skeleton> skeleton;
    Ref<LocalizedText> descLocale;
    Ref<DelayButton> greatButton;
    Ref<MultiEnergyButton> fakeBtn;  // works like the board's
    HAS_FIELDS

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;

private:
    void OnOpen(const Value& userData) override;
};

// How the multiplier works, told with the one that a period would lend.
class MultiEnergyTutorial : public ActivityTutorialBase {
public:
    std::vector<Ref<SceneObject>> pic1, pic2, pic3;  // each for 2, 4 and 8
    Ref<LocalizedText> locale1, locale3;
    HAS_FIELDS

    Action<> onClosed;
    void ShowFor(int multiplier);

private:
    void OnClose() override { onClosed(); }
};

class MultiEnergyTutorialMenu : public UIForm, public ICustomOnEscapeBtnClicked {
public:
    Ref<MultiEnergyTutorial> tutorial;
    HAS_FIELDS

    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override { tutorial->Close(); }
};

// Says that bought energy comes with a multiplier for a while. It looks after itself: a screen that
// sells energy only names it in its layout.
class MultiEnergyShopTip : public Component {
public:
    Ref<SceneObject> body;
    std::vector<Ref<SceneObject>> marks;  // for 2, 4 and 8
    Ref<DelayButton> infoButton;
    HAS_FIELDS

    void WhenEnabled() override;
};
