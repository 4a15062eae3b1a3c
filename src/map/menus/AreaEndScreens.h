// The end of an area: a celebration, its chest, and the way on to the next one. A step of the popup
// queue that opened the first menu stays open until the last has gone.
#pragma once

#include "ui/effects/TimedEffect.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
class Skeleton;

// Both show the name and the picture of an area.
class AreaMenu : public Popup {
public:
    Ref<LocalizedText> titleLocalize;
    Ref<Image> backgroundImage;
    HAS_FIELDS

    void OnRelease() override;

protected:
    void ShowArea(int areaId, const char* look);

private:
    ImageSlot picture;
};

class DecorationAreaCompleteMenu : public AreaMenu {
public:
    Ref<DelayButton> fullScreenButtonInCongratulationRoot;
    Ref<Skeleton> skeletonAnim;
    Ref<SceneObject> tapToContinueGO, completeInfoTypeWriter, crackParticle, fireCrackParticle;
    HAS_FIELDS

    void OnShowInit() override;

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

    TimedEffect burst;
};

class DecorationNewAreaMenu : public AreaMenu {
public:
    Ref<DelayButton> unlockButton;
    Ref<Skeleton> lockSkeleton;
    HAS_FIELDS

    void OnShowInit() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    // The only way out leads on.
    void OnCloseClicked() override { OnUnlockButtonClicked(); }
    void OnUnlockButtonClicked();
    void DriveToNextArea();
};
