/*
 * Shows a prop as one picture named by its table row, and holds the prop's loading open until that
 * picture is there. With a second image, an output raised by some levels can first be seen as what
 * was drawn: SetUpgradeAnim swaps the two images and starts a timer, TryPlayUpgradeAnim swaps them
 * back. The landing, an interrupted bounce and the timer all lead to that swap, and upgradeLevels
 * lets just the first of them act.
 */
#include "merge/props/views/DefaultProp.h"

#include "engine/draw/Image.h"
#include "engine/scene/SceneObject.h"
#include "framework/steps/TaskComponent.h"
#include "merge/props/PropLogic.h"
#include "merge/props/views/effects/PropEffects.h"
#include "tables/props/DTMergePropData.h"

FIELDS_OF_AFTER(DefaultProp, Prop, image, imageBeforeUpgrade | MayBeMissing)

namespace {
std::string PictureOf(const MergePropData& row) {
    return row.GetAtlasName() + "[" + row.AssetName + "]";
}
}  // namespace

void DefaultProp::Initialize(PropLogic& logic) {
    // The base sets propLogic, which the picture's address and its load count are read from.
    Prop::Initialize(logic);
    LoadPicture(picture, *image, GetPictureAddress());
    if (imageBeforeUpgrade) imageBeforeUpgrade->GetObject().SetActive(false);
}

std::string DefaultProp::GetPictureAddress() const {
    return PictureOf(*propLogic->propData);
}

void DefaultProp::LoadPicture(ImageSlot& slot, Image& into, const std::string& address) {
    // Counted before the load begins, so that even one that finishes at once has a wait to finish.
    propLogic->AddWaitingLoad();
    slot.Load(into, address, On(propLogic.Get(), &PropLogic::FinishWaitingLoad));
}

void DefaultProp::OnRelease() {
    picture.Release();
    pictureBeforeUpgrade.Release();
    upgradeEffect.GiveBack();
    Prop::OnRelease();
}

void DefaultProp::SetGray(float grayValue) {
    image->SetColour({grayValue, grayValue, grayValue, 1});
}

// ---- An output that was lifted

void DefaultProp::SetUpgradeAnim(const MergePropData& propToDisplay, int levels) {
    if (!imageBeforeUpgrade || levels < 1) return;
    constexpr float Longest = 1.5f;
    upgradeLevels = levels;
    // If no bounce has ended or broken off after 1.5 seconds, the real picture comes back without
    // the effect.
    GameManager::Task->AddDelayTriggerTask(Longest,
                                           On(this, [this] { TryPlayUpgradeAnim(false); }));
    image->GetObject().SetActive(false);
    imageBeforeUpgrade->GetObject().SetActive(true);
    // Loaded past LoadPicture, so the prop does not wait for this picture to count as loaded.
    pictureBeforeUpgrade.Load(*imageBeforeUpgrade, PictureOf(propToDisplay));
    upgradeEffect.Show("FX_Prop_Merge_Upgrade", GetObject(), [](SceneObject& made) {
        made.SetFirstSibling();
        made.SetActive(false);
    });
    upgradeEffect.GiveBackAfter(5);
}

void DefaultProp::TryPlayUpgradeAnim(bool useUpgradeEffect) {
    const int levels = std::exchange(upgradeLevels, 0);
    if (levels == 0) return;
    image->GetObject().SetActive(true);
    imageBeforeUpgrade->GetObject().SetActive(false);
    SceneObject* effect = upgradeEffect.Get();
    if (!useUpgradeEffect || !effect) return upgradeEffect.GiveBack();
    effect->SetActive(true);
    // Two levels play "02" and three play "03"; one, or four and more, play "01".
    PropEffects::PlayClip(*effect,
                          levels == 2   ? "02"
                          : levels == 3 ? "03"
                                        : "01",
                          false, On(this, [this] { upgradeEffect.GiveBack(); }));
}

void DefaultProp::OnBounceEnd() {
    Prop::OnBounceEnd();
    TryPlayUpgradeAnim(true);
}
void DefaultProp::OnBounceInterrupt(float) {
    TryPlayUpgradeAnim(false);
}
