// The popups around the masters' ranking.
#pragma once

#include <vector>

#include "ui/popups/Popup.h"

class MergeMastersMainMenu;
class SimpleItemSlot;
class LocalizedText;

// Invites the player, and leads on to the ranking.
class MergeMastersReadyPanel : public Popup {
public:
    Ref<DelayButton> confirmBtn;
    Ref<LocalizedText> invitation;
    HAS_FIELDS

    // A round has begun already: the panel loses its close button and its back key.
    static void InsistOnGo(UIForm& panel);

private:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override { HideThisForm(); }
    void OnGoClicked();
};

// The main line has new orders: the player may leave the round now, or stay in it. Closing the
// panel puts the choice off. Its user data is the ranking, when that opened it.
class MergeMastersForceEndPanel : public Popup {
public:
    Ref<DelayButton> endButton, continueButton;
    Ref<LocalizedText> rankTextLocale;
    HAS_FIELDS

    void OnEndButtonConfirmed();
    void OnContinueButtonConfirmed();

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;
    void OnTimeOver() override;
    void Ask(bool toEnd);

    Ref<MergeMastersMainMenu> mainMenuCache;
};

// Confirms either choice. To leave pays the last rank's reward, which it shows.
class MergeMastersForceEndConfirmMenu : public Popup {
public:
    struct Choice {  // its user data
        Ref<MergeMastersForceEndPanel> panel;
        bool toEnd = false;
    };

    Ref<DelayButton> closeButton2, confirmButton;
    Ref<SceneObject> forceEndRoot, forceContinueRoot;
    std::vector<Ref<SimpleItemSlot>> itemSlots;
    HAS_FIELDS

    void OnRelease() override;

private:
    void OnOpen(const Value& userData) override;
};
