/*
 * Celebrates a new stage in two parts. The first brings in the title and lights the stove, then
 * waits for a tap; the second opens a gift box and sends a spark to each order card that has a
 * place for a box. The steps are chained by clip events and completions, with input masked while
 * they run. State events around the showing make the cards put their boxes away and take them out
 * again.
 */
#include "events/cooking/CookingManiaStageUpgradePanel.h"

#include "engine/base/Format.h"
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/cooking/CookingManiaActivityModel.h"
#include "events/cooking/CookingManiaMergeTaskRewardRoot.h"
#include "events/cooking/CookingManiaProgressBar.h"
#include "framework/assets/pools/ObjectPoolComponent.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "merge/ui/orderbar/MergeTopBar.h"
#include "services/language/LocalizedText.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF_AFTER(CookingManiaStageUpgradePanel, Popup, fullScreenClicker, blackBg, sp1_1, sp1_2, sp2,
                titleTrans, titleLocale, part1CanvasGroups, progressBarCanvasGroup, progressBar,
                tapToContinueTipObj, boxEffect, boxEffect2, flyingEffectsStartPosRef)

namespace {
using Panel = CookingManiaStageUpgradePanel;
constexpr GlobalMaskReason Animating = GlobalMaskReason::CookingManiaStageUpgradeAnim;
constexpr const char* Spark = "CookingManiaFlyTrail";  // and its pool
constexpr float SparkSeconds = 0.3f;

int Stage() {
    // Stage 0 counts as 1, so that the names built from it, such as "stage1_in" or "box1", never
    // carry a 0.
    return std::max(CookingManiaActivityModel::Instance().GetCurrentStage(), 1);
}

void Announce(CookingManiaStateChangeType change) {
    // StageChange is sent whenever the showing ends, whatever ended it, so the event component may
    // be gone by then.
    if (GameManager::Event) GameManager::Event->Fire(CookingManiaStateChangeEventArgs{change, {}});
}
}  // namespace

void CookingManiaStageUpgradePanel::OnOpen(const Value&) {
    Bind(fullScreenClicker, &Panel::PlayPart2Anim);
    // Comes before the first animation, since the second part leaves the first faded out and the
    // gift box active.
    ResetLooks();
    // The cards put their boxes away meanwhile, and get them back however the panel closes.
    Announce(CookingManiaStateChangeType::BeforeStageChange);
    Showing().AtEnd([] { Announce(CookingManiaStateChangeType::StageChange); });
    GameManager::Event->Fire(CommonEventType::TaskUnitExtraActivityStateChange);
    PlayPart1Anim();
}

void CookingManiaStageUpgradePanel::ResetLooks() {
    titleLocale->SetTerm(Format("UI.CookingManiaActivity.StageUpgrade.{0}", Stage()));
    titleTrans->SetScale(0);
    progressBar->Refresh();
    progressBarCanvasGroup->alpha = 0;
    part1CanvasGroups->alpha = 1;
    blackBg->SetAlpha(0);
    boxEffect->SetScale(0);
    sp1_2->GetObject().SetActive(false);
    sp2->GetObject().SetActive(false);
    boxEffect2->SetActive(false);
    tapToContinueTipObj->SetActive(false);
}

void CookingManiaStageUpgradePanel::PlayPart1Anim() {
    // The tap is already bound, so the mask is what keeps it from skipping ahead; LightStove lifts
    // it once the stove has flared up.
    Showing().Mask(Animating);
    Showing().Own(Motion::Fade(*blackBg, 0.8f, 0.2f));
    Showing().Own(Motion::Scale(*titleTrans, 1, 0.4f).Ease(Ease::OutBack));
    SoundExtension::PlayAudio(Format("SE_CookingMania_Activate_{0}", Stage()));
    // The stove waits for the "tolve" event inside the clip. A replacement clip has to carry it,
    // or the panel never gets to the tap.
    sp1_1->PlayClip("in").OnEvent("tolve", On(Showing(), [this] { LightStove(); }));
    sp1_1->Queue("idle", true);
}

void CookingManiaStageUpgradePanel::LightStove() {
    Showing().Own(Motion::Fade(*progressBarCanvasGroup, 1, 0.4f));
    boxEffect->SetScale(0.5f);
    Showing().Own(Motion::Scale(*boxEffect, 1, 0.5f));
    boxEffect2->SetActive(true);
    sp1_2->GetObject().SetActive(true);
    // On stage 2 this plays "stage2_in" once and then loops "stage2_idle"; the callback invites
    // the tap.
    PlayThenLoop(*sp1_2, Format("stage{0}_in", Stage()), Format("stage{0}_idle", Stage()),
                 On(Showing(), [this] {
                     Showing().Unmask(Animating);
                     tapToContinueTipObj->SetActive(true);
                 }));
}

void CookingManiaStageUpgradePanel::PlayPart2Anim() {
    // Keeps a second tap from starting this part again. The steps from here on need no input and
    // end by hiding the panel.
    Showing().Mask(Animating);
    // Set while the box is still hidden, so that it does not appear in another stage's skin.
    sp2->SetSkin(Format("box{0}", Stage()));
    Showing().Own(Motion::Fade(*part1CanvasGroups, 0, 0.4f).OnComplete(On(this, [this] {
        sp2->GetObject().SetActive(true);
        sp2->PlayClip("in").OnComplete(On(Showing(), [this] { OpenBox(); }));
    })));
}

void CookingManiaStageUpgradePanel::OpenBox() {
    // The dark background clears first, so that the sparks are seen flying over the board.
    Showing().Own(Motion::Fade(*blackBg, 0, 0.2f));
    SoundExtension::PlayAudio("SE_CookingMania_BoxFlash");
    sp2->PlayClip("open").OnEvent(
        "effect", On(Showing(), [this] {
            SendSparks();
            // The panel closes just as the sparks arrive, and its end sends StageChange, so the
            // new boxes come in where the sparks land.
            Showing().Own(Sequence(*this).Wait(SparkSeconds).OnComplete(On(this, [this] {
                GameManager::UI->HideUIForm(this);
            })));
        }));
}

void CookingManiaStageUpgradePanel::SendSparks() {
    const MergeTopBar* bar = MergeTopBar::Find();
    // Without the bar there are no sparks, yet the panel still closes on time.
    if (!bar) return;
    for (const auto& card : bar->GetGameBarUnits(BarUnits::Order)) {
        const auto* box = CookingManiaMergeTaskRewardRoot::Find(card->GetId());
        if (!box) continue;
        // The target is copied as a position, so the spark does not depend on the card after this.
        const auto fly = [target = box->GetTransform().GetPosition()](SceneObject& spark) {
            Motion::Move(spark.GetTransform(), target, SparkSeconds);
        };
        // The sparks hang under the order bar and not under this panel, which is hidden after 0.3
        // s while they live for 1 s.
        GameManager::ObjectPool->SpawnWithRecycle(Spark, Spark, 1,
                                                  flyingEffectsStartPosRef->GetPosition(),
                                                  &bar->rewardFlyerRoot->GetObject(), Always(fly));
    }
}
