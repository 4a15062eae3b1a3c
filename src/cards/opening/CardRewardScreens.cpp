#include "cards/opening/CardRewardScreens.h"

#include <numbers>

#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "framework/sound/SoundExtension.h"
#include "framework/util/Children.h"
#include "ui/GameUIComponent.h"

FIELDS_OF_AFTER(AlbumRewardPanel, RewardPanel, rewardArea, fireCrackParticle, hero | MayBeMissing,
                heroLeavesIn)
FIELDS_OF_AFTER(CardSetFinishRewardPanel, AlbumRewardPanel, header, cardRoot, crackParticle,
                showAnimSequence)
FIELDS_OF_AFTER(CardAllFinishRewardPanel, AlbumRewardPanel, scrollSkeleton, thumbUpSkeleton,
                allCollectionCompletedGO, textOnScroll)
FIELDS_OF_AFTER(CardAllFinishRewardPanelv2, AlbumRewardPanel, bookSkeleton, allCompleted,
                cardgroupRewardInfoGO)

namespace {
constexpr float PopSeconds = 0.5f, PopStagger = 0.1f;
constexpr float BurstSeconds = 1;
constexpr float FanSeconds = 0.5f, FanStagger = 0.05f, FanRadius = 700, FanStepDegrees = 7.6f;
constexpr float UnrollSeconds = 0.8f;  // the scroll's
constexpr float ThumbSeconds = 4, ThumbFireworkAfter = 0.8333333f;
}  // namespace

void AlbumRewardPanel::OnShow(RewardArea&, Action<> onShowComplete) {
    ShowBackground(0);
    titleText->GetObject().SetActive(true);
    if (hero) hero->GetObject().SetActive(true);
    PlayIntro(On(this, [=, this] { RevealRewards(*rewardArea, onShowComplete); }));
}

void AlbumRewardPanel::OnHide(bool quickHide, Action<> onHideComplete,
                              Action<> onBlackBgHideStart) {
    fireCrackParticle->SetActive(false);
    if (hero && quickHide) hero->GetObject().SetActive(false);
    if (hero && !quickHide) Motion::Scale(*hero, 0, heroLeavesIn);
    RewardPanel::OnHide(quickHide, std::move(onHideComplete), std::move(onBlackBgHideStart));
}

// ---- A set

void CardSetFinishRewardPanel::OnInit(bool autoGet) {
    AlbumRewardPanel::OnInit(autoGet);
    const CardCollectionManager& album = CardCollectionManager::Instance();
    const CardList& cards = album.GetPools().GetSet(album.GetPendingFinishGroupID());
    header->Show(album.GetPendingFinishGroupID());
    const auto widgets = GameUtility::FillWithFirstChild<UISingleCard>(
        cardRoot->GetObject(), static_cast<int>(cards.size()));
    cardList.assign(widgets.begin(), widgets.end());
    for (std::size_t i = 0; i < cards.size(); ++i) {
        widgets[i]->ApplyInfo(*cards[i], true);
        widgets[i]->SetIsNewMark(false);
    }
}

void CardSetFinishRewardPanel::PlayIntro(Action<> showRewards) {
    float delay = 0;
    for (const auto& part : showAnimSequence) {
        AlbumLook::Pop(*part, PopSeconds).Delay(delay);
        delay += PopStagger;
    }
    Sequence(*this)
        .Wait(delay + PopSeconds)
        .Call(On(this, &CardSetFinishRewardPanel::AnimateCards))
        .Wait(FanSeconds)
        .Call(std::move(showRewards));
}

// The last cards move first, two by two.
void CardSetFinishRewardPanel::AnimateCards() {
    const int count = static_cast<int>(cardList.size());
    for (int i = 0; i < count; ++i) {
        const float degrees = (i - static_cast<float>(count - 1) / 2) * FanStepDegrees;
        const float angle = degrees * std::numbers::pi_v<float> / 180;
        const Vector2 place = Vector2(std::sin(angle), std::cos(angle) - 1) * FanRadius;
        const float delay = static_cast<float>((count + 1 - i) / 2) * FanStagger;
        Motion::MoveLocal(*cardList[i], place, FanSeconds).Ease(Ease::InOutBack).Delay(delay);
        Motion::Rotate(*cardList[i], -degrees, FanSeconds).Ease(Ease::InOutBack).Delay(delay);
    }
    burst.Play(*crackParticle, BurstSeconds);
    fireCrackParticle->SetActive(true);
    SoundExtension::PlayAudio("SFX_FireCrack");
}

// ---- The album

void CardAllFinishRewardPanel::PlayIntro(Action<> showRewards) {
    scrollSkeleton->PlayClip("active");
    thumbUpSkeleton->PlayClip("active2");
    textOnScroll->SetScale({1, 0});
    Motion::ScaleY(*textOnScroll, 1, UnrollSeconds).Ease(Ease::OutBack);
    AlbumLook::Pop(*allCollectionCompletedGO, 0.2f);
    Sequence(*this)
        .InsertCall(ThumbFireworkAfter, On(this, [this] { fireCrackParticle->SetActive(true); }))
        .Insert(ThumbSeconds, Motion::Scale(*thumbUpSkeleton, 0, 0.2f).Ease(Ease::InOutSine))
        .Join(Motion::Scale(*allCollectionCompletedGO, 0, 0.2f).Ease(Ease::InOutSine))
        .Call(std::move(showRewards));
}

void CardAllFinishRewardPanelv2::PlayIntro(Action<> showRewards) {
    const CardCollectionManager& album = CardCollectionManager::Instance();
    bookSkeleton->SetSkin(album.IsAlbumThirdLayer() ? "book3"
                          : album.AlbumUpgraded()   ? "book1"
                                                    : "book2");
    for (const auto& words : {allCompleted, cardgroupRewardInfoGO})
        words->GetObject().SetActive(false);
    const auto celebrate = [this] {
        fireCrackParticle->SetActive(true);
        SoundExtension::PlayAudio("SFX_FireCrack");
    };
    const auto rest = [this, showRewards] {
        bookSkeleton->PlayClip("idle", true);
        for (const auto& words : {allCompleted, cardgroupRewardInfoGO})
            AlbumLook::Pop(*words, PopSeconds);
        showRewards();
    };
    bookSkeleton->PlayClip("close")
        .OnEvent("effect", On(this, celebrate))
        .OnComplete(On(this, rest));
}
