// Gift boxes of the board that turn into one prop of the player's choice.
#include "engine/draw/Text.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapFronts.h"
#include "merge/fronts/BoardOfferFronts.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/ui/PropIcon.h"
#include "offers/kit/OfferFlow.h"
#include "offers/packs/choice/GiftChoice.h"
#include "plugins/Feature.h"
#include "services/language/LocalizedText.h"
#include "tables/props/DTMergePropData.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/Popup.h"

namespace {
// One prop on offer. The menu reads the chosen id back from the image, so OnInit must have filled
// it before the button can be used.
class ChooseOneFromThreeSlot : public Component {
public:
    Ref<DelayButton> button;
    Ref<PropIcon> image;
    Ref<SceneObject> selectedMark, usefulPropMark;
    FIELDS(ChooseOneFromThreeSlot, button, image, selectedMark, usefulPropMark)

    void OnInit(int propID) {
        image->Show(propID);
        SetShown(selectedMark, false);
        // Marks a prop that the board's tasks currently call for as material.
        SetShown(usefulPropMark, PropsManager::Instance->GetTargetPropIDTaskMatchingState(propID) ==
                                     Square::State::Material);
    }
};

// Its user data is the box, which stays on the board until a choice is confirmed.
class ChooseOneFromThreePackMenu : public Popup {
public:
    Ref<PropIcon> operatingPropImage;
    Ref<LocalizedText> propNameLocalize;
    std::vector<Ref<ChooseOneFromThreeSlot>> slots;
    Ref<DelayButton> confirmButton;
    FIELDS_AFTER(ChooseOneFromThreePackMenu, Popup, operatingPropImage, propNameLocalize, slots,
                 confirmButton)

protected:
    // The slots and the final replacement both use the board's props manager, so without one the
    // menu stays shut.
    bool CanOpen() override { return static_cast<bool>(PropsManager::Instance); }

    void OnOpen(const Value& userData) override {
        const auto* box = userData.As<Ref<PropLogic>>();
        // User data of another type gives null, which the check below treats like a missing box.
        operatingPropLogic = box ? *box : nullptr;
        SetShown(confirmButton, false);
        if (!operatingPropLogic) {
            Log::Error("Unexpected ChooseOneFromThreePackMenu OnInit Failed");
            // The close is left to a task without delay and does not run inside OnOpen. Returning
            // here leaves the slots and the confirm button unbound for this showing.
            GameManager::Task->AddDelayTriggerTask(0, On(Showing(), [this] { HideThisForm(); }));
            return;
        }
        operatingPropImage->Show(operatingPropLogic->propId);
        propNameLocalize->SetTerm(operatingPropLogic->propData->PropName);
        // Passes the seed stored with the box and draws no new one, so the choice belongs to this
        // box.
        const std::vector<int> choice = GiftChoice::GetRewardList_V2(
            operatingPropLogic->propId, operatingPropLogic->randomSeed);
        for (std::size_t i = 0; i < slots.size(); ++i) {
            // The layout may have more slots than there are choices: with 5 slots and 3 props, the
            // last two are hidden and keep no new content.
            SetShown(slots[i], i < choice.size());
            if (i >= choice.size()) continue;
            slots[i]->OnInit(choice[i]);
            Bind(slots[i]->button, On(this, [this, i] { Select(*slots[i]); }));
        }
        Bind(confirmButton, &ChooseOneFromThreePackMenu::Confirm);
    }

private:
    void Select(ChooseOneFromThreeSlot& chosen) {
        // Only remembered for now; the board does not change before Confirm, so the player may
        // still pick another slot.
        selectedRewardPropIDCache = chosen.image->GetPropId();
        for (auto& slot : slots) SetShown(slot->selectedMark, slot.Get() == &chosen);
        SetShown(confirmButton, true);
        Transform& picture = chosen.image->GetTransform();
        // A quick second tap would otherwise start from a picture still caught in the middle of
        // the last punch, and leave it at the wrong size.
        Motion::Kill(picture);
        picture.SetScale(1);
        Motion::PunchScale(picture, {0.2f, 0.2f}, 0.3f, 6);
    }

    void Confirm() {
        // Box and id are copied into the callback, because it runs after the popup has closed and
        // must not depend on its fields. The confirm button is hidden until Select has run, so the
        // id is one chosen in this showing.
        HideThisForm(Always([box = operatingPropLogic, propID = selectedRewardPropIDCache] {
            // The box may have vanished or left its square while the popup closed; then nothing is
            // replaced.
            if (!box || !box->GetSquare()) return;
            box->CreateGiftBoxDisappearEffect();
            PropsManager::Instance->ReplaceProp(propID, *box, *box->GetSquare());
        }));
    }

    Ref<PropLogic> operatingPropLogic;
    int selectedRewardPropIDCache = 0;
};

// Needs no code of its own, since the number of slots comes from the layout; the separate class
// gives the larger menu its own name.
class ChooseOneFromFivePackMenu : public ChooseOneFromThreePackMenu {};
}  // namespace

void AddChoiceGifts(Feature& gifts) {
    gifts.Classes<ChooseOneFromThreeSlot, ChooseOneFromThreePackMenu, ChooseOneFromFivePackMenu>();
    gifts.Implements<ChoiceGiftsFront, SwitchedOn<ChoiceGiftsFront>>();
}
