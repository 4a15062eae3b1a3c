// Small steps that the screens of all passes and packs take.
#pragma once

#include <string>

#include "engine/scene/Component.h"
#include "player/RewardPanelType.h"

class PopupMenuForm;
class SceneObject;

namespace OfferFlow {
// Closes a popup and presents the queued rewards; `presented` and then what waited for the popup run
// when they have been claimed.
void CloseAndPresent(PopupMenuForm& popup,
                     RewardPanelType panel = RewardPanelType::ShopRewardPanel_IAP,
                     bool automatic = false, Action<> presented = {});
// Presents the queued rewards over whatever is open.
void Present(Action<> presented = {}, RewardPanelType panel = RewardPanelType::ShopRewardPanel_IAP,
             bool automatic = false);
// The map, if it is there, looks again which buttons it has.
void RefreshMapButtons();
// A weak hint a little above what was tapped.
void HintAt(const Component& button, const std::string& term);
}  // namespace OfferFlow

// Switches an object on or off; a reference that the layout left empty is skipped.
void SetShown(const Ref<SceneObject>& object, bool isShown);
template <class Widget>
void SetShown(const Ref<Widget>& widget, bool isShown) {
    if (widget) SetShown(Ref<SceneObject>(&widget->GetObject()), isShown);
}
