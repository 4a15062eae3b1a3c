// Small parts that several of the album's screens share.
#pragma once

#include "cards/CardCollectionManager.h"
#include "engine/motion/Tween.h"
#include "engine/scene/SceneObject.h"
#include "ui/effects/TimedEffect.h"
#include "ui/widgets/ImageSlot.h"

class LocalizedText;
class RectMaskSlider;
class SimpleItemSlot;
class Skeleton;
class Text;

// "3/9" on a bar; a full one gives way to `completedRoot` where the layout has that.
class CardProgressBar : public Component {
public:
    Ref<RectMaskSlider> slider;
    Ref<Text> progressText;
    Ref<SceneObject> completedRoot;
    HAS_FIELDS

    void Show(CardProgress progress);
    void AnimateTo(CardProgress progress);  // counts up from what it shows

private:
    void ShowCount(int owned);
    CardProgress shown;
};

// Its children are the looks for the album's levels, first to third; the fitting one is shown.
class AlbumLevelFrame : public Component {
public:
    void WhenEnabled() override;
};

// What a set is known by: picture, colour, name, progress and reward. A layout has what it needs.
class CardSetHeader : public Component {
public:
    Ref<Image> albumImg, seriesBackImage;
    Ref<LocalizedText> seriesNameLocalize;
    Ref<CardProgressBar> progressBar;
    std::vector<Ref<SimpleItemSlot>> rewardSlots;
    HAS_FIELDS

    void Show(int groupID, Action<> loaded = {});
    void RefreshProgress();
    int GetGroupID() const { return groupID; }

private:
    ImageSlot picture;
    int groupID = 0;
};

// The album that slides in at the screen's edge to take cards. Its own position is where it stops.
class CardReceiverSlide : public Component {
public:
    Ref<Transform> cardReceiver, cardReceiverRefOffScreen;
    HAS_FIELDS

    void Load();  // the season's art; it works without
    void SnapReceiverToOffScreen();
    Tween SlideIn(float seconds);
    Tween SlideOut(float seconds);
    // Flies a card into it, which is hidden there.
    Tween Take(Transform& card, float seconds);

private:
    AssetRequest art;
};

// A season's animated title: plays its entrance, with a burst at the event "effect", then idles.
class Info5TitleController : public Component {
public:
    Ref<Skeleton> skeleton;
    Ref<SceneObject> petalEffect;
    HAS_FIELDS

    void Play(const std::string& clip = "active", const std::string& idleClip = "idle");
    void PlayCover();  // the one of the album that the player has

private:
    TimedEffect burst;
};

namespace AlbumLook {
int Level();  // 0 to 2
// "#rrggbb", with or without "#" and alpha, or the short forms; else transparent black.
Colour ParseColour(std::string_view hex);
// Shows something, growing from a smaller size with an overshoot.
Tween Pop(Transform& target, float seconds, float from = 0);
}  // namespace AlbumLook
