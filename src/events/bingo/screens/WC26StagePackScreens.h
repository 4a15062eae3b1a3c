// The offer of a stage's pack. The reward menu lists what the pack pays at once; a player who closes
// it is asked by the confirm menu whether to give the pack up or to look again.
#pragma once

#include "ui/popups/Popup.h"

class SimpleItemSlot;
class Text;

enum class WC26StagePackMenuMode {
    Manual,             // closing just hides the menu
    StageCompleteGate,  // the player must decide
    ScheduleEnd         // the same, without the back key; the decision ends the schedule
};

// Travels from one menu to the other.
struct WC26StagePackMenuUserData {
    WC26StagePackMenuMode Mode = WC26StagePackMenuMode::Manual;
    Action<> OnClosed;  // runs once, after the decision
};

class WC26StagePackMenu : public Popup {
public:
    void OnEscapeBtnClicked() override;

protected:
    void OnOpen(const Value& userData) override;
    // Hides this menu as soon as the other one stands.
    void SwitchTo(const char* otherMenu);
    // The player has decided: tells the caller and hides.
    void Finish();

    WC26StagePackMenuUserData request;
};

class WC26StagePackRewardMenu : public WC26StagePackMenu {
public:
    static constexpr const char* FormName = "WC26StagePackRewardMenu";

    Ref<DelayButton> buyButton;
    Ref<Text> priceText;
    Ref<SimpleItemSlot> itemSlotTemplate;
    Ref<SceneObject> itemSlotRoot;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;
    void Take();

    bool isTaken = false;
};

class WC26StagePackConfirmMenu : public WC26StagePackMenu {
public:
    static constexpr const char* FormName = "WC26StagePackConfirmMenu";

    Ref<DelayButton> giveUpButton, confirmButton;
    HAS_FIELDS

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override { SwitchTo(WC26StagePackRewardMenu::FormName); }
    void Decline();
};
