// Asks the player to rate the game, once in a lifetime. Five stars lead to the platform's own
// rating sheet, fewer to an offer to write to support.
#pragma once

#include "ui/popups/PopupMenuForm.h"

class DelayButton;

class EvaluationMenu : public PopupMenuForm {
public:
    Ref<DelayButton> Close_Btn, rateButton;
    std::vector<Ref<DelayButton>> Star_Btns = std::vector<Ref<DelayButton>>(5);
    std::vector<Ref<Transform>> Stars = std::vector<Ref<Transform>>(5);  // filled ones
    Ref<Transform> starAnim;                                             // invites to choose
    // False: where the rating sheet cannot be shown, the store's page opens instead.
    bool USE_IN_APP_REVIEW = true;
    HAS_FIELDS

    void WhenCreated() override;
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;

private:
    void Choose(int stars);
    void Rate();
    void ReviewInApp();
    void ReviewOrOpenStore();
    int starNum = 0;
};

class EvaluationContactUsMenu : public PopupMenuForm {
public:
    Ref<DelayButton> closeButton, contactUsButton;
    HAS_FIELDS
    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
};
