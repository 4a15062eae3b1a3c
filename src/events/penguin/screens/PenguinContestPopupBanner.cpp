/*
 * Plays one hit on the player as a banner: it slides in, an apple lands, the bar drops from the
 * old to the new hit points, and it slides out. The task data is read by position and checked
 * against the duel first, because the hit may be out of date. Shown or skipped, the banner ends in
 * Finish, which lets the manager present a defeat.
 */
#include "events/penguin/screens/PenguinContestPopupBanner.h"

#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "events/penguin/PenguinContestManager.h"
#include "events/penguin/PenguinContestModel.h"
#include "events/penguin/screens/PenguinWidgets.h"
#include "ui/effects/skeletons/PlayThenLoop.h"

FIELDS_OF(PenguinContestPopupBanner, player, opponent, hitApple)

namespace {
constexpr float BannerAppleMoveDuration = 0.2f, HpAnimDuration = 0.7f,
                BannerHoldAfterHitContent = 0.7f;
constexpr float BannerHitScale = 1.1f, PlayerSkeletonScaleDuration = 0.15f;
}  // namespace

void PenguinContestPopupBanner::OnInit(const Values& taskData) {
    Values data = taskData;
    // Pads a short list so that the indices below exist; missing entries then take their
    // fallbacks.
    data.resize(5);
    const int from = data[0].Or(0), to = data[1].Or(from), maxHp = data[3].Or(1);
    // While the banner waited for the map, the menu may have shown the hit, or the duel ended.
    const PenguinContestModel& duel = PenguinContestModel::Instance();
    // For a hit down to 6, real hit points of 8 or observed ones of 6 skip the banner, while 6 and
    // 9 play it.
    if (!duel.IsInProgress() || duel.Data.realHP > to || duel.Data.observedHP <= to)
        return Finish();

    player->ShowPlayer();
    player->ShowHp(from, maxHp);
    player->Stand("idle");
    opponent->ShowOpponent();
    opponent->competitorNameText->SetText(data[4].Or(std::string()));
    opponent->ShowHp(data[2].Or(0), maxHp);
    opponent->Stand("idle");
    hitApple->GetObject().SetActive(false);

    Motion::Kill(GetObject());
    Sequence steps(*this);
    steps.Append(SlideIn(*this));
    steps.Call(On(this, [=, this] {
        player->CatchApple(*hitApple, BannerAppleMoveDuration, 0).OnComplete(On(this, [=, this] {
            PlayThenLoop(*player->figure, "hit", "hit_idle");
            player->SlideHp(to, HpAnimDuration);
        }));
    }));
    steps.Append(Motion::Scale(*player->figure, BannerHitScale, PlayerSkeletonScaleDuration));
    // The scaling has used 0.15 of the apple's 0.2 seconds, so 0.05 remain, plus 0.7 for the bar
    // and 0.7 to look at it: 1.45 in all.
    steps.Wait(BannerAppleMoveDuration - PlayerSkeletonScaleDuration + HpAnimDuration +
               BannerHoldAfterHitContent);
    steps.Append(SlideOut(*this));
    steps.Join(Motion::Scale(*player->figure, 1, PlayerSkeletonScaleDuration));
    steps.OnComplete(On(this, &PenguinContestPopupBanner::Finish));
}

void PenguinContestPopupBanner::Finish() {
    OnAnimFinish();
    PenguinContestManager::Instance().ShowDefeatWhenMapRests();
}
