// The air drop's small popups.
#pragma once

#include <vector>

#include "engine/motion/Tween.h"
#include "events/kit/draws/LingeringPopup.h"
#include "ui/popups/Popup.h"

class DelayButton;
class LocalizedText;
class SceneObject;
class Skeleton;
class Transform;

class AirDropActivityStartMenu : public Popup {};

// Says how the window went. Closing it ends a window whose drops are all delivered.
class AirDropActivityEndMenu : public Popup {
public:
    Ref<DelayButton> confirmButton;
    Ref<SceneObject> allClaimedGroup, partialGroup, noneClaimedGroup;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};

// The props that a helicopter may drop. Its user data is the milestone's tier.
class AirDropActivityHeliRewardDetailMenu : public LingeringPopup {
public:
    std::vector<Ref<SceneObject>> heliTitles;  // by tier
    Ref<LocalizedText> levelNumberLocalize;
    Ref<Skeleton> heliSkeleton;
    Ref<DelayButton> confirmButton;
    Ref<SceneObject> itemSlotRoot;  // its first child is the template
    HAS_FIELDS

    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
};

// A helicopter's arrival that closes by itself.
class AirDropActivityHeliMenu : public Popup {
public:
    Ref<Skeleton> effectSkeleton;
    std::vector<Ref<Transform>> introScaleObjects;
    HAS_FIELDS

    void StartForTier(int tier, Action<> onClosed);
    void OnEscapeBtnClicked() override {}

protected:
    // A tier as user data starts it at once.
    void OnOpen(const Value& userData) override { StartForTier(userData.Or(1), {}); }

private:
    Tween intro;
};
