/*
 * Shows a reward as a bubble on an event's board and pays it on a tap. Initialize and
 * GetPictureAddress take number and picture from the same smallBoardBubbleContentMID that OnClick
 * pays out. OnClick books the reward first, then lets the icon fly, and releases the prop last.
 */
#include "merge/props/views/bubbles/SmallBoardBubbleV2.h"

#include "engine/base/Format.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/scene/SceneObject.h"
#include "framework/events/EventComponent.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/ActivityBoards.h"
#include "merge/board/BoardEvents.h"
#include "merge/board/MergeComponent.h"
#include "merge/props/PropLogic.h"
#include "player/items/ItemIcons.h"
#include "rewards/RewardManager.h"

FIELDS_OF_AFTER(SmallBoardBubbleV2, DefaultProp, numText)

void SmallBoardBubbleV2::Initialize(PropLogic& logic) {
    DefaultProp::Initialize(logic);
    const int count = logic.smallBoardBubbleContentMID.itemNum;
    // A count of 5 shows as x5; a single item shows no number.
    numText->SetText(count > 1 ? Format("x{0}", count) : "");
}

std::string SmallBoardBubbleV2::GetPictureAddress() const {
    return GameUtility::GetRewardIcon(propLogic->smallBoardBubbleContentMID);
}

// It bobs.
void SmallBoardBubbleV2::StartIdle() {
    constexpr float Height = 5, Quarter = 0.5f;
    // The show lasts 2 seconds, as long as the four quarters of the bob: up to 5, back to 0, down
    // to -5, back to 0.
    BeginShow(4 * Quarter);
    Motion::Kill(*body);
    Transform& figure = body->GetTransform();
    Sequence bob(figure);
    for (const float top : {Height, -Height})
        bob.Append(Motion::MoveLocalY(figure, top, Quarter).Ease(Ease::OutSine))
            .Append(Motion::MoveLocalY(figure, 0, Quarter).Ease(Ease::InSine));
}

bool SmallBoardBubbleV2::OnClick() {
    // A copy, since it is needed on the way to the release of the logic that holds it.
    const MergeItemData reward = propLogic->smallBoardBubbleContentMID;
    RewardManager& rewards = RewardManager::Instance();
    rewards.AddRewardWithoutAnim(reward, "SmallBoardReward", true);
    const ActivityBoardKind* event = FindLiveActivityBoard();
    // An event need not have a bubblePaid, and an empty reward is not reported to it.
    if (event && event->bubblePaid && reward.itemNum > 0) event->bubblePaid(reward);

    // The flight starts from this view's place, so it comes before the release.
    rewards.FlyIcon(reward, GetTransform());
    SoundExtension::PlayAudio("merge_popBubble");
    GameManager::Merge->ReleaseProp(propLogic.Get(), true);
    GameManager::Merge->SavePropDistributedMap();
    GameManager::Event->Fire(ChessboardLayoutChangeEventArgs{});
    return true;
}
