/*
 * Fills and moves the small parts that album screens share: progress bars, set headers, the card
 * receiver and the season title. A header takes its data from CardCollectionManager and passes
 * progress on to its bar. Fields marked as MayBeMissing are optional in a layout, and the code
 * tests the single ones before use. The album's level, from AlbumLook, decides which frame and
 * which title clips are shown.
 */
#include "cards/widgets/AlbumWidgets.h"

#include <charconv>

#include "cards/widgets/UISingleCard.h"
#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/motion/Sequence.h"
#include "engine/motion/Skeleton.h"
#include "framework/sound/SoundExtension.h"
#include "services/language/LocalizedText.h"
#include "ui/widgets/items/FillSlots.h"
#include "ui/widgets/items/ItemSlot.h"
#include "ui/widgets/sliders/RectMaskSlider.h"

FIELDS_OF(CardProgressBar, slider, progressText, completedRoot | MayBeMissing)
FIELDS_OF(CardSetHeader, albumImg | MayBeMissing, seriesBackImage | MayBeMissing,
          seriesNameLocalize, progressBar | MayBeMissing, rewardSlots | MayBeMissing)
FIELDS_OF(CardReceiverSlide, cardReceiver, cardReceiverRefOffScreen)
FIELDS_OF(Info5TitleController, skeleton, petalEffect | MayBeMissing)

namespace {
constexpr float BarSeconds = 0.5f, TakenCardScale = 0.3f, PetalSeconds = 2;
}

// ---- Progress

void CardProgressBar::Show(CardProgress progress) {
    // Must be stored first, because ShowCount takes the total from it.
    shown = progress;
    slider->SetValue(progress.Part());
    ShowCount(progress.owned);
    if (!completedRoot) return;
    completedRoot->SetActive(progress.Missing() <= 0);
    slider->GetObject().SetActive(progress.Missing() > 0);
}

void CardProgressBar::AnimateTo(CardProgress progress) {
    const auto count = [this] {
        // The old progress stays in place until the end, when Show writes the exact new one. Going
        // from 3/9 to 5/9, a slider at 0.5 gives 4.5 and shows 4. The lower bound keeps rounding
        // down from showing less than the count at the start.
        ShowCount(std::max(shown.owned, static_cast<int>(slider->GetValue() * shown.total)));
    };
    slider->DOValue(progress.Part(), BarSeconds, On(this, [this, progress] { Show(progress); }),
                    On(this, count));
}

void CardProgressBar::ShowCount(int owned) {
    progressText->SetText(Format("{0}/{1}", owned, shown.total));
}

void AlbumLevelFrame::WhenEnabled() {
    // The look is chosen only when this runs, so a level raised while the frame is on screen shows
    // the next time it is enabled.
    for (int i = 0; i < GetObject().ChildCount(); ++i)
        GetObject().GetChild(i).SetActive(i == AlbumLook::Level());
}

// ---- A set

void CardSetHeader::Show(int shownGroupID, Action<> loaded) {
    const CardCollectionManager& album = CardCollectionManager::Instance();
    groupID = shownGroupID;
    // Progress is refreshed even for an unknown group; the rest needs the row and is left as it
    // was.
    RefreshProgress();
    const CardCollectionGroupData* set = album.GetGroupData(groupID);
    if (!set) return;
    // The callback goes along with the picture, so a layout without albumImg does not call it.
    if (albumImg) picture.Load(*albumImg, set->groupImg, std::move(loaded), false);
    if (seriesBackImage) seriesBackImage->SetColour(AlbumLook::ParseColour(set->colorInHex));
    seriesNameLocalize->SetTerm(set->groupNameTerm);
    FillSlots(rewardSlots, set->GetGroupReward(album.AlbumUpgradeLevel()));
}

void CardSetHeader::RefreshProgress() {
    if (progressBar) progressBar->Show(CardCollectionManager::Instance().GetGroupProgress(groupID));
}

// ---- The receiver

void CardReceiverSlide::Load() {
    SnapReceiverToOffScreen();
    const std::string address = "CardReceiver" + CardCollectionManager::Instance().GetSuffix();
    // The art already there is kept while the season's suffix is the same; otherwise it is
    // released before the new one is requested.
    if (art.IsValid() && art.GetAddress() == address) return;
    art.Release();
    art = Assets::Instantiate(address, &cardReceiver->GetObject(), {});
}

void CardReceiverSlide::SnapReceiverToOffScreen() {
    // A slide still running would move the receiver away again after it is placed.
    Motion::Kill(*cardReceiver);
    cardReceiver->SetScale(1);
    cardReceiver->SetLocalPosition(cardReceiverRefOffScreen->GetLocalPosition());
}

Tween CardReceiverSlide::SlideIn(float seconds) {
    // The target is the local origin, which is the resting place.
    return Motion::MoveLocal(*cardReceiver, {}, seconds).Ease(Ease::OutCubic);
}

Tween CardReceiverSlide::SlideOut(float seconds) {
    return Motion::MoveLocal(*cardReceiver, cardReceiverRefOffScreen->GetLocalPosition(), seconds)
        .Ease(Ease::InCubic);
}

Tween CardReceiverSlide::Take(Transform& card, float seconds) {
    // The card flies to the resting place, not to where the receiver is at that moment, so both
    // can move at once. It ends hidden, at 0.3 of its size and away from its own place, so whoever
    // uses it again must reset scale and position.
    return Sequence(card)
        .Append(Motion::Move(card, GetTransform().GetPosition(), seconds).Ease(Ease::InOutSine))
        .Join(Motion::Scale(card, TakenCardScale, seconds).Ease(Ease::InOutSine))
        .Call(On(&card, [&card] {
            SoundExtension::PlayAudio("SFX_itemget");
            card.GetObject().SetActive(false);
        }));
}

void Info5TitleController::Play(const std::string& clip, const std::string& idleClip) {
    skeleton->PlayClip(clip).OnEvent("effect", On(this, [this] {
                                         if (petalEffect) burst.Play(*petalEffect, PetalSeconds);
                                     }));
    skeleton->Queue(idleClip, true);
}

void Info5TitleController::PlayCover() {
    // Clip numbers start at 1: level 0 plays "show1" and then "idle1".
    const int cover = AlbumLook::Level() + 1;
    Play(Format("show{0}", cover), Format("idle{0}", cover));
}

// ---- Looks

int AlbumLook::Level() {
    const CardCollectionManager& album = CardCollectionManager::Instance();
    // The third layer is asked first, so it wins when the album also counts as upgraded.
    return album.IsAlbumThirdLayer() ? 2 : album.AlbumUpgraded() ? 1 : 0;
}

Colour AlbumLook::ParseColour(std::string_view hex) {
    constexpr Colour None{0, 0, 0, 0};
    if (hex.starts_with('#')) hex.remove_prefix(1);
    std::string digits;
    // Short forms double each digit: "#f80" becomes "ff8800", then "ff8800ff" with full alpha.
    // Lengths other than 3, 4, 6 or 8 digits do not end up with eight and are refused below.
    for (const char digit : hex) digits.append(hex.size() <= 4 ? 2 : 1, digit);
    if (digits.size() == 6) digits += "ff";
    if (digits.size() != 8) return None;
    std::uint32_t rgba = 0;
    const char* end = digits.data() + digits.size();
    // Parsing stops at the first character that is not a hex digit, so anything short of the end
    // means bad text.
    if (std::from_chars(digits.data(), end, rgba, 16).ptr != end) return None;
    // The last two digits are the alpha, the six before them the colour.
    return Colour::Hex(rgba >> 8, static_cast<float>(rgba & 255) / 255);
}

Tween AlbumLook::Pop(Transform& target, float seconds, float from) {
    // An earlier motion is ended first, or it would go on changing the scale that is set here.
    Motion::Kill(target);
    target.GetObject().SetActive(true);
    target.SetScale(from);
    return Motion::Scale(target, 1, seconds).Ease(Ease::OutBack);
}
