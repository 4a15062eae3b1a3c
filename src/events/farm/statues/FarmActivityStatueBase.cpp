/*
 * Pays out the props that the stages have stored, and turns the board's events into the hooks that
 * skins override. A layout change or OpenStore leads to StatueStore::Release, which is given the
 * Hidden state for the props; HopOut then sets them moving in turn. While BanAutoPopStoredItems is
 * set, nothing is released.
 */
#include "events/farm/statues/FarmActivityStatueBase.h"

#include "engine/scene/Transform.h"
#include "events/kit/statue/StatueStore.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/CommonEventType.h"
#include "framework/sound/SoundExtension.h"
#include "merge/props/Prop.h"
#include "merge/props/PropMovementState.h"

FIELDS_OF(FarmActivityStatueBase, propOutPositionRef)

namespace {
constexpr float SecondsPerProp = 0.2f;

void HopOut(Prop& view) {
    // A prop that has left Hidden in the meantime is left alone, so it gets no second bounce or
    // sound.
    if (view.GetMovementState() != PropMovementState::Hidden) return;
    SoundExtension::PlayAudio("SFX_ClickGenerator");
    view.SetMovementState(PropMovementState::BouncingFromStatue);
    view.ShowPropTrailEffect();
}
}  // namespace

// Half a second on top of the hops: 5 releasable props give 5 * 0.2 + 0.5 = 1.5 s.
float FarmActivityStatueBase::PredictAutoPopStoredItemsTime() const {
    return static_cast<float>(StatueStore::Releasable(Staged())) * SecondsPerProp + 0.5f;
}

void FarmActivityStatueBase::OnCommonEvent(const CommonEventArgs& event) {
    if (event.Type == CommonEventType::FarmBoardFlyObjectHit) ClickStatue();
    if (event.Type == CommonEventType::FarmBoardUpgradeAnim1) StatueUpgradeAnim1();
    if (event.Type == CommonEventType::FarmBoardUpgradeAnim2) StatueUpgradeAnim2();
}

void FarmActivityStatueBase::OpenStore() {
    // The ban goes first, since the release returns at once while it is set.
    BanAutoPopStoredItems = false;
    OnChessboardLayoutChange();
}

void FarmActivityStatueBase::OnChessboardLayoutChange() {
    if (BanAutoPopStoredItems) return;
    StatueStore::Release(Staged(), propOutPositionRef->GetPosition(), PropMovementState::Hidden,
                         On(Showing(), [this](Prop& view, int number) {
                             // The number spaces the hops: prop 3 waits 0.6 s.
                             After(SecondsPerProp * static_cast<float>(number),
                                   On(view, [&view] { HopOut(view); }));
                         }));
}
