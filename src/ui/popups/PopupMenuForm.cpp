/*
 * Builds a popup's dimmed background and panel, plays its entrance, keeps it out of sight while
 * covered and fades it out on closing. OnShow tells its two calls apart by whether the object is
 * active yet. Closing runs from HideThisForm through the fade to FinishHiding, which asks the
 * manager to hide the form. The flag isHiding marks that stretch; whichever of FinishHiding and
 * OnHide comes first clears it through Restore, so a closing ends only once.
 */
#include "ui/popups/PopupMenuForm.h"

#include <algorithm>

#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Pictures.h"
#include "engine/motion/Particles.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/ProcessComponent.h"
#include "framework/steps/TaskComponent.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"
#include "ui/popups/Dusk.h"

namespace {
constexpr Colour Unseen{1, 1, 1, 0};
constexpr float CloseSeconds = 0.33333334f;

// The popup that it covers comes back, or another one is awaited, perhaps from the queue.
bool DarkFollows(const PopupMenuForm& popup) {
    // Example: of two popups in the group, the closing one in front is active and the covered one
    // is not, so one form counts as active and the answer is yes. With two active it is no, even
    // when another popup is awaited.
    const bool isAwaited =
        Dusk::IsAwaitedAfter(popup) || (GameManager::Process && GameManager::Process->Count() > 1);
    const auto forms = popup.GetUIGroup()->GetAllUIForms();
    if (std::ranges::count_if(forms, &UIForm::IsActive) > 1) return false;
    return isAwaited || (forms.size() > 1 && forms.front() == &popup);
}
}  // namespace

void PopupMenuForm::WhenCreated() {
    UIType = UIFormType::PopupUI;
    if (!cachedTransform) MakeBackground();
    UIForm::WhenCreated();
}

// What the layout gave to the root moves into a panel of the same place, and the root then fills
// the screen. The panel's own scale belongs to its entrance, so the layout's has a node within.
void PopupMenuForm::MakeBackground() {
    SceneObject& root = GetObject();
    Transform& whole = root.GetTransform();
    // Taken before the new nodes are added, or the panel would be among the parts that move into
    // it.
    const auto parts = root.GetChildren();

    bgImage = &SceneObject::Create("bgImage", &root).Add<Image>();
    bgImage->SetPicture(Pictures::Find("GeneralAtlas[dim]"));
    bgImage->GetTransform().FillParent();

    SceneObject& panel = SceneObject::Create("cachedTransform", &root);
    cachedTransform = &panel.GetTransform();
    cachedTransform->SetAnchors(whole.GetAnchorMin(), whole.GetAnchorMax());
    cachedTransform->SetPivot(whole.GetPivot());
    cachedTransform->SetSizeDelta(whole.GetSizeDelta());
    cachedTransform->SetAnchoredPosition(whole.GetAnchoredPosition());

    SceneObject& content = SceneObject::Create("panel", &panel);
    content.GetTransform().FillParent();
    // With a layout scale of 0.9, the entrance's 0.7 shows as 0.63; the root goes back to 1 below,
    // so that the 0.9 does not count twice.
    content.GetTransform().SetScale(whole.GetScale());
    if (auto* image = root.Find<Image>()) {
        auto& moved = content.Add<Image>();
        moved.SetPicture(image->GetPicture());
        moved.SetColour(image->GetColour());
        moved.mode = image->mode;
        image->Remove();
    }
    for (SceneObject* part : parts) part->SetParent(&content);

    whole.SetScale(1);
    whole.SetPivot({0.5f, 0.5f});
    whole.FillParent();
    // HideThisForm fades this; without it a popup closes at once.
    root.FindOrAdd<GroupAlpha>();
}

void PopupMenuForm::Clear() {
    closingMask.Drop();
    cachedTransform = nullptr;
    if (bgImage) bgImage->SetPicture(nullptr);
    bgImage = nullptr;
    UIForm::Clear();
}

// Runs twice at each show: for the group, which starts the entrance, and then for the manager.
void PopupMenuForm::OnShow(const ShowAction& shown, const Value& userData) {
    if (bgImage) bgImage->SetEnabled(true);
    if (GetObject().IsActive()) return UIForm::OnShow(shown, userData);
    if (cachedTransform && playPopUpAnim) PlayEntrance();
    if (bgImage) bgImage->SetColour(Unseen);
    Dusk::Darken(bgImage.Get());
    GetObject().SetActive(true);
    shown(*this);
}

void PopupMenuForm::PlayEntrance() {
    if (playPopUpSE) SoundExtension::PlayAudio("SFX_PopUpWindow");
    // An entrance that is still running would write the same scale. The new one takes about 0.43
    // seconds in all.
    Motion::Kill(*cachedTransform);
    cachedTransform->SetScale(0.7f);
    Sequence(*cachedTransform)
        .Append(Motion::Scale(*cachedTransform, 1.06f, 0.2f))
        .Append(Motion::Scale(*cachedTransform, 1, 0.23333333f))
        .OnComplete(On(this, [this] {
            isAvailable = true;
            OnPopUpAnimCompleted();
        }));
}

void PopupMenuForm::OnHide(const Action<>& hidden, const Value& userData) {
    Dusk::LeaveOf(*this);
    if (isHiding) {  // somebody else hides it while it fades
        Restore();
        // The closing callback joins what waits for the hide, so it is kept although FinishHiding
        // will now return early.
        onHideCompleteAction.Append(std::exchange(closedAction, nullptr));
    }
    OnReset();
    if (bgImage) {
        Motion::Kill(*bgImage);
        bgImage->SetColour(Unseen);
    }
    // Hidden in mid-entrance, the panel would otherwise keep the scale it had reached.
    if (cachedTransform) {
        Motion::Kill(*cachedTransform);
        cachedTransform->SetScale(1);
    }
    GetObject().SetActive(false);
    UIForm::OnHide(hidden, userData);
}

void PopupMenuForm::OnCover() {
    const UIForm* top = UIGroup::TopForm(UIFormType::PopupUI);
    if (hideWhenCovered && top && ShortTypeName(typeid(*top)) != "LoadingMenu") {
        Dusk::LeaveOf(*this);
        // OnReveal relies on this: for an inactive object OnShow plays the entrance again.
        GetObject().SetActive(false);
    }
    UIForm::OnCover();
}

void PopupMenuForm::OnReveal() {
    OnShow({}, {});
    // Sparkles start with their object, but what they were for was seen before the popup was covered.
    for (Particles* effect : GetObject().FindAllBeneath<Particles>())
        if (!effect->loops) effect->Clear();
    UIForm::OnReveal();
}

void PopupMenuForm::HideThisForm(const Action<>& closed) {
    if (isHiding) return;
    // Set before the early way out, since FinishHiding does nothing while it is false.
    isHiding = true;
    closedAction = closed;
    auto* whole = GetObject().Find<GroupAlpha>();
    if (!cachedTransform || !whole || !GetObject().IsActive()) return FinishHiding();

    cachedTransform->GetObject().SetActive(false);
    closingMask.Raise(GlobalMaskReason::PopUpHideAnim);
    if (GetUIGroup() && DarkFollows(*this)) Dusk::LeaveOf(*this, CloseSeconds);
    // However the fade ends, the popup must go.
    Motion::Fade(*whole, 0, CloseSeconds).OnKilled(On(this, [this] {
        GameManager::Task->AddDelayTriggerTask(0, On(this, &PopupMenuForm::FinishHiding), true);
    }));
}

void PopupMenuForm::FinishHiding() {
    if (!isHiding) return;
    // Moved to a local before the form is hidden, so the member is free again by the time `closed`
    // runs.
    const Action<> closed = std::exchange(closedAction, nullptr);
    Dusk::LeaveOf(*this);  // what has not faded
    Restore();
    GameManager::UI->HideUIForm(this);
    closed();
}

void PopupMenuForm::Restore() {
    // Cleared before the kill below, because killing the fade queues another FinishHiding, which
    // must then return at once.
    isHiding = false;
    closingMask.Drop();
    if (cachedTransform) cachedTransform->GetObject().SetActive(true);
    if (auto* whole = GetObject().Find<GroupAlpha>()) {
        Motion::Kill(*whole);
        whole->alpha = 1;
    }
}
