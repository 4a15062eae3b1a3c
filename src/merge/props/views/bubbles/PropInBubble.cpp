/*
 * Runs a bubble from its countdown to what it leaves on the board. ExtraUpdate counts down and
 * calls Expire at the end; breaking and buying both go through Open, which plays a clip, and
 * OnOpened then replaces the bubble with the bought prop or a consolation. The flag
 * inBreakBubbleAnim keeps a second opening out while the first one plays. If the main board is no
 * longer live when the clip ends, Close turns everything back into a waiting bubble.
 */
#include "merge/props/views/bubbles/PropInBubble.h"

#include "engine/base/Chance.h"
#include "engine/base/Numbers.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/frame/Clock.h"
#include "engine/motion/Skeleton.h"
#include "engine/scene/SceneObject.h"
#include "framework/core/TimeUtil.h"
#include "framework/sound/SoundExtension.h"
#include "merge/board/MergeComponent.h"
#include "merge/inventory/BubbleManager.h"
#include "merge/props/PropLogic.h"
#include "merge/props/PropsManager.h"
#include "merge/props/views/collecting/CollectFlights.h"
#include "merge/ui/bubbles/BubbleInfoMenu.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "services/experiments/ABTestManager.h"

FIELDS_OF_AFTER(PropInBubble, DefaultProp, bubbleSkeleton, countDownText)

namespace {
constexpr float PictureSeconds = 2.0f / 15;

bool IsMainBoardLive() {
    const PropsManager* input = PropsManager::Instance.Get();
    // Both must hold: the props manager at hand is the main board's, and the main board is the one
    // in use. Without a manager the answer is false.
    return input && input->isMainBoardPropsManager &&
           GameManager::Merge->RecentType == MergeComponentType::MainBoard_1;
}

Ref<PropLogic> PutOn(Square& square, int propId, Action<Prop&> shown) {
    return GameManager::Merge->GenerateProp({.propId = propId,
                                             .square = &square,
                                             .position = square.GetTransform().GetPosition(),
                                             .onSpawnPropComplete = std::move(shown)});
}

void Deliver(int propId, Square& square) {
    const Ref<PropLogic> bought =
        PutOn(square, propId, [](Prop& view) { view.ShowPropMergeEffect(); });
    // A prop that could not be made can't be selected, and a selection that the player already has
    // is left alone.
    if (!bought || PropsManager::Instance->GetSelectedProp()) return;
    bought->Select();
    bought->OnSelected();
}

// ---- What a bubble leaves when it bursts

const IconFlight ToItsCounter{.rest = 0.2f, .seconds = 0.4f, .ease = Ease::InOutSine};

void GiveCards(int count, Vector2 from) {
    PlayerDataComponent& player = *GameManager::PlayerData;
    // The sum stops at the limit of its type instead of wrapping around. The cards are counted
    // here at once; the icon only fires an event when it lands.
    player.SetAccelerateItem(AddSaturated(player.GetAccelerateItem(), count));
    CollectFlights::FlyOne(MergeItemData::AccelerateItemData(count), from, ToItsCounter);
}

void GiveEnergy(Vector2 from) {
    GameManager::PlayerData->AddEnergy(1, PlayerDataComponent::EnergySource::Bubble);
    CollectFlights::FlyOne(MergeItemData::EnergyItemData(1), from, ToItsCounter);
}

void Console(Square& square) {
    constexpr int Coin = 100500;
    const Vector2 here = square.GetTransform().GetPosition();
    BubbleManager& bubbles = BubbleManager::Instance();
    if (ABTestManager::PlayerIsIAPScheme()) {
        const int drawn = Chance::Range(0, 100);
        // A draw of 0 to 39 gives two cards and 40 to 49 gives one energy; from 50 on the bubble
        // leaves nothing.
        if (drawn < 40) return GiveCards(2, here);
        if (drawn < 50) GiveEnergy(here);
    } else if (bubbles.BreakBubbleCanCreateCoin()) {
        bubbles.RecordCoinCreatedFromBubble();
        PutOn(square, Coin, [](Prop& view) { view.OnGeneratedByMerge(); });
    } else {
        GiveCards(1, here);
    }
}
}  // namespace

void PropInBubble::Initialize(PropLogic& logic) {
    DefaultProp::Initialize(logic);
    bubbleSkeleton->SetSkin(logic.isCheaperBubble >= 1 ? "discount" : "normal");
    bubbleSkeleton->PlayClip("idle", true);
}

// ---- The countdown

void PropInBubble::ExtraUpdate() {
    // While the opening clip plays, the countdown rests, so the bubble can't expire a second time.
    if (!propLogic || inBreakBubbleAnim) return;
    // A bought bubble gets here when Close has called off its opening. It no longer counts down,
    // and is opened as soon as the main board is live.
    if (propLogic->isBubbleBought) {
        if (IsMainBoardLive()) propLogic->BuyTheBubble();
        return;
    }
    if (IsPaused()) return;
    const std::int64_t now = TimeUtil::GetRecentTimeStampInSeconds();
    // A reference, so the cap below is written into the logic. With now at 1000, the end is at
    // most 1001 plus BUBBLE_LIFE, however far the clock went back.
    std::int64_t& end = propLogic->bubbleBreakTimeStampInSeconds;
    // The clock may be set back. A pause gives up to a second more than it took.
    end = std::min(end, now + BubbleManager::BUBBLE_LIFE + 1);
    const std::int64_t rest = end - now;
    ShowRest(std::max<std::int64_t>(rest, 0));
    // The rest may fall below zero, while the text stays at 0, when the bubble has run out but
    // must wait for the main board or for tempCannotBreak.
    if (rest <= 0 && !propLogic->tempCannotBreak && IsMainBoardLive()) Expire();
}

// The time of a pause is given back when it ends.
bool PropInBubble::IsPaused() {
    if (propLogic->isBubbleCoutDownFreeze) {
        // Taken from the unscaled clock, so a changed game speed does not alter the length of the
        // pause.
        accumulatedFreezeTime += Clock::UnscaledDelta();
        return true;
    }
    if (accumulatedFreezeTime > 0) {
        // The fraction is cut off and a second added: a pause of 2.7 gives back 3. The exchange
        // empties the sum, so that a pause is given back once.
        propLogic->bubbleBreakTimeStampInSeconds +=
            static_cast<std::int64_t>(std::exchange(accumulatedFreezeTime, 0)) + 1;
        GameManager::Merge->SaveActivityBoardInfo(MergeComponentType::MainBoard_1);
    }
    return false;
}

void PropInBubble::ShowRest(std::int64_t seconds) {
    // The text is built only when the second has changed. shownSeconds starts at -1, which no rest
    // equals, so the first call sets it.
    if (std::exchange(shownSeconds, seconds) != seconds)
        countDownText->SetText(TimeUtil::TranslateDeltaTimeToString(seconds));
}

void PropInBubble::Expire() {
    // The tutorial's bubble does not burst: the player gets its prop, and both guide steps are
    // closed as well.
    if (!propLogic->isGuideBubble) return BreakTheBubble();
    propLogic->BuyTheBubble();
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_36_1);
    TutorialFront::Get().Finish(MergeGuideType::MergeGuide_36_2);
}

// ---- The player decides

bool PropInBubble::OnClick() {
    BubbleInfoMenu::Open(*propLogic, false);
    return true;
}

void PropInBubble::BreakTheBubble() {
    if (!Open("merge_popBubble", "click")) return;
    // The picture shrinks and is hidden at the end, while the clip goes on by itself.
    Motion::Scale(image->GetTransform(), 0.3f, PictureSeconds).OnComplete(On(this, [this] {
        image->GetObject().SetActive(false);
    }));
}

void PropInBubble::BuyTheBubble() {
    if (Open("SFX_ClickGenerator", "appear"))
        Motion::Scale(image->GetTransform(), 1.25f, PictureSeconds);
}

bool PropInBubble::Open(const char* sound, const char* clip) {
    // Sets the flag and reads its old value in one step. A second call returns false, and the
    // caller then starts no animation of the picture.
    if (!propLogic || std::exchange(inBreakBubbleAnim, true)) return false;
    if (propLogic->IsSelected()) {
        // The prop is about to be released, so it must not stay selected or framed.
        PropsManager::Instance->SetSelectedProp(nullptr);
        PropsManager::Instance->HideSelectedBox();
    }
    ClearAnim();
    // SetMovementState ignores BreakBubbleAnim, so the state is stored directly.
    StoreMovementState(PropMovementState::BreakBubbleAnim);
    SoundExtension::PlayAudio(sound);
    GetTransform().SetScale(1);
    countDownText->GetObject().SetActive(false);
    bubbleSkeleton->PlayClip(clip).OnComplete(On(this, &PropInBubble::OnOpened));
    return true;
}

void PropInBubble::OnOpened() {
    if (!propLogic) return;
    const Ref<Square> square = propLogic->GetSquare();
    // The board may have changed while the clip played; then nothing is released or handed out.
    if (!square || !IsMainBoardLive()) return Close();
    // The id and the answer are copied, because propLogic is not to be used after ReleaseProp.
    const int propId = propLogic->propId;
    const bool isBought = propLogic->isBubbleBought;
    // Has to come before the release, while the view still has its picture.
    if (isBought) LeaveAfterimage();
    // Released first, so that the square is free for the prop or coin put on it next.
    GameManager::Merge->ReleaseProp(propLogic.Get(), true);
    if (isBought) {
        Deliver(propId, *square);
    } else {
        Console(*square);
    }
    GameManager::Merge->SavePropDistributedMap();
}

// It is a bubble again. One that was bought opens as soon as its board is back.
void PropInBubble::Close() {
    inBreakBubbleAnim = false;
    // A shrink that is still running would hide the picture again after it is shown below.
    Motion::Kill(image->GetObject());
    image->GetObject().SetActive(true);
    image->GetTransform().SetScale(1);
    countDownText->GetObject().SetActive(true);
    bubbleSkeleton->PlayClip("idle", true);
    propLogic->tempCannotBreak = false;
    // A bought bubble stays fixed on its square while it waits; one that was not bought can be
    // moved again.
    propLogic->SetImmovable(propLogic->isBubbleBought);
    StoreMovementState(PropMovementState::Static);
}
