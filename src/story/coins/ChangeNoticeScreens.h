// The story coins had a former period. Whoever took part is told of its end once, and is paid the
// story orders that were left.
#pragma once

#include "ui/popups/Popup.h"

class CustomContentBehaviourCollection;
class UISingleItem;

namespace MurmelNotifyBehaviours {
// The two popups of the map. No provider of the game calls this: the story coins are dormant.
void GetCustomContentBehaviour(CustomContentBehaviourCollection& content);
// Neither asks whether the player was told already.
bool NeedToPopNotifyPanel();
bool NeedToPopCompensationPanel();
}  // namespace MurmelNotifyBehaviours

class MurmelChangeNotifyPanel : public Popup {
public:
    Ref<DelayButton> confirmButton;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override {}
};

class MurmelLevelNotEnoughPanel : public MurmelChangeNotifyPanel {};

// However it is left, it pays.
class MurmelChangeCompensationPanel : public MurmelChangeNotifyPanel {
public:
    Ref<UISingleItem> compensationItem;
    HAS_FIELDS

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
};
