/*
 * Leads the player from a finished area to the next through two menus. The first celebrates, and
 * on closing has the area's reward claimed and then offers the next area; the second unlocks that
 * area and changes to it behind a curtain. Whoever waits for the first menu to close is passed
 * along in a HandOver, so that they go on only after the whole chain.
 */
#include "map/menus/AreaEndScreens.h"

#include "engine/draw/Text.h"
#include "engine/motion/Skeleton.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/HandOver.h"
#include "framework/steps/TaskComponent.h"
#include "map/MapDecorationBGPanel.h"
#include "map/decoration/DecorationModel.h"
#include "services/language/LocalizedText.h"
#include "startup/loading/MergeLoadingPanel_ChangeArea.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"
#include "ui/widgets/TypeOut.h"

FIELDS_OF_AFTER(AreaMenu, Popup, titleLocalize, backgroundImage)
FIELDS_OF_AFTER(DecorationAreaCompleteMenu, AreaMenu, fullScreenButtonInCongratulationRoot,
                skeletonAnim, tapToContinueGO, completeInfoTypeWriter, crackParticle,
                fireCrackParticle)
FIELDS_OF_AFTER(DecorationNewAreaMenu, AreaMenu, unlockButton, lockSkeleton)

namespace {
// In seconds. The 6.0f keeps the division from being done in whole numbers, which would give 0.
constexpr float FireworksAfter = 5 / 6.0f, BurstSeconds = 1, TapAfter = 2;

DecorationModel& Model() {
    return DecorationModel::Instance();
}

// Without the menu, because the download check says yes or the form doesn't come up, the rest runs
// at once. Otherwise it waits for the menu to hide.
void OfferNextArea(const HandOver& rest) {
    if (GameManager::UI->CheckAndDownloadNextDecorationArea()) return rest.Run();
    GameManager::UI->ShowUIFormWithGlobalMask<DecorationNewAreaMenu>(
        Always([rest](DecorationNewAreaMenu& menu) { rest.To(menu.onHideCompleteAction); }),
        Always([rest] { rest.Run(); }));
}
}  // namespace

void AreaMenu::ShowArea(int areaId, const char* look) {
    const DecorateArea* area = DecorationModel::FindArea(areaId);
    if (!area) return;
    titleLocalize->SetTerm(area->Name);
    // Area 3 with the look "After" loads "Area3_After".
    picture.Load(*backgroundImage, Format("Area{0}_{1}", areaId, look), Loads().Add(), false);
}

void AreaMenu::OnRelease() {
    picture.Release();
    Popup::OnRelease();
}

// ---- The celebration

void DecorationAreaCompleteMenu::OnOpen(const Value&) {
    Model().SetInAreaCompleteAnim(true);
    Showing().AtEnd([] { Model().SetInAreaCompleteAnim(false); });
    ShowArea(Model().DecorationAreaID(), "After");
    Bind(fullScreenButtonInCongratulationRoot, &DecorationAreaCompleteMenu::OnCloseClicked);
    // The delayed tasks of OnShowInit bring these back: the words and fireworks first, the call to
    // tap later.
    for (auto& later : {tapToContinueGO, completeInfoTypeWriter, crackParticle, fireCrackParticle})
        later->SetActive(false);
}

void DecorationAreaCompleteMenu::OnShowInit() {
    AreaMenu::OnShowInit();
    PlayThenLoop(*skeletonAnim, "active", "idle");
    SoundExtension::PlayAudio("SFX_DecorationAreaFinished");
    GameManager::Task->AddDelayTriggerTask(
        FireworksAfter, On(Showing(), [this] {
            completeInfoTypeWriter->SetActive(true);
            if (Text* words = completeInfoTypeWriter->FindBeneath<Text>())
                Showing().Own(TypeOut(*words));
            burst.Play(*crackParticle, BurstSeconds);
            fireCrackParticle->SetActive(true);
        }));
    GameManager::Task->AddDelayTriggerTask(
        TapAfter, On(Showing(), [this] { tapToContinueGO->SetActive(true); }));
}

void DecorationAreaCompleteMenu::OnCloseClicked() {
    // The call to tap doubles as the gate: taps in the first 2 seconds do nothing, and hiding it
    // here makes a second tap do nothing either.
    if (!tapToContinueGO->IsActiveSelf()) return;
    tapToContinueGO->SetActive(false);
    // Taken out before the form hides, or the waiting actions would run at the hiding, ahead of
    // the reward and the next area.
    const HandOver rest(onHideCompleteAction.Take());
    HideThisForm(Always([rest] {
        if (!Model().CheckTargetAreaIsComplete(Model().DecorationAreaID())) return rest.Run();
        // Raised again for the claim, since the end of this menu's showing lowers it.
        Model().SetInAreaCompleteAnim(true);
        Model().CompleteNowAreaAndClaimReward(Always([rest] { OfferNextArea(rest); }));
    }));
}

// ---- The next area

bool DecorationNewAreaMenu::CanOpen() {
    // With area 4 as the highest, 4 must be complete and the table must have a row for 5.
    const int area = Model().DecorationAreaID();
    return Model().CheckTargetAreaIsComplete(area) && DecorationModel::FindArea(area + 1);
}

void DecorationNewAreaMenu::OnOpen(const Value&) {
    ShowArea(Model().DecorationAreaID() + 1, "Before");
    Bind(unlockButton, &DecorationNewAreaMenu::OnUnlockButtonClicked);
    unlockButton->GetObject().SetActive(true);
    lockSkeleton->PlayClip("idle", true);
}

void DecorationNewAreaMenu::OnShowInit() {
    AreaMenu::OnShowInit();
    SoundExtension::PlayAudio("SFX_NewDecorationObjectAppear");
}

void DecorationNewAreaMenu::OnUnlockButtonClicked() {
    // The button's own visibility is the gate, so the unlocking clip and the drive start once.
    if (!unlockButton->GetObject().IsActiveSelf()) return;
    unlockButton->GetObject().SetActive(false);
    SoundExtension::StopMusic(1);
    lockSkeleton->PlayClip("active").OnComplete(On(Showing(), [this] { DriveToNextArea(); }));
}

// The model moves on only when the cover is fully closed, so the change of area is not seen.
// Without a cover the same step runs directly, and the music that the unlock button stopped is
// started here.
void DecorationNewAreaMenu::DriveToNextArea() {
    const Action<> advance = On(Showing(), [this] {
        Model().AdvanceToNextArea();
        GameManager::UI->HideUIForm(this);
    });
    const auto covered = Always([advance](MergeLoadingPanel_ChangeArea& cover) {
        cover.RegisterCheckFinishAction(MapDecorationBGPanel::AreaIsLoaded());
        cover.RegisterOnCoverComplete(advance);
    });
    const auto uncovered = Always([advance] {
        advance();
        SoundExtension::PlayAreaMusic();
    });
    GameManager::UI->ShowUIFormWithGlobalMask<MergeLoadingPanel_ChangeArea>(covered, uncovered);
}
