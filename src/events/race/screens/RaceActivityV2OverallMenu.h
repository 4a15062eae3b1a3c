// The road through the race's twelve rounds. The player's marker jumps on after each win, collects
// the chests at every fourth spot, and from here the next round is started.
#pragma once

#include "events/kit/contest/ContestPopup.h"

class Graphic;
class Image;
class LocalizedText;
class MatchingSpinner;
class RacerBadge;
class ScrollView;
class Skeleton;

class RaceActivityV2OverallSpot : public Component {
public:
    Ref<Transform> playerMarkParent;
    Ref<Image> imageGray;   // covers a spot that lies ahead
    Ref<Graphic> chestImg;  // these two only where a chest stands
    Ref<SceneObject> extraChestEffect;
    HAS_FIELDS

    void SetReached(bool isReached);
    void AnimateFutureToRecent(FormShowing& showing);
    void PlayGetChestAnim(FormShowing& showing);

private:
    std::optional<Vector2> chestHome;
};

class RaceActivityV2OverallMenu : public ContestPopup {
public:
    Ref<LocalizedText> titleLocalize;
    Ref<DelayButton> startButton;
    Ref<MatchingSpinner> spinner;
    Ref<ScrollView> scrollRect;
    std::vector<Ref<RaceActivityV2OverallSpot>> spots;  // spot i is reached after i wins
    Ref<RacerBadge> playerMark;
    Ref<Skeleton> playerMarkFigure;
    Ref<DelayButton> chestButton_4th, chestButton_8th, chestButton_12th;
    Ref<SceneObject> eventStartInfo, newRoundStartInfo;
    Ref<SceneObject> overRoot;  // takes the place of start button and call once the time is up
    Ref<DelayButton> overButton;
    HAS_FIELDS

    void OnShowInit() override;
    void OnRelease() override;

protected:
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override { OnStartBtnClicked(); }
    void OnTimeOver() override;

private:
    RaceActivityV2OverallSpot& SpotOfRound(int round) const;
    void BindChest(const Ref<DelayButton>& button, int wonRounds);
    void JumpToNextSpot();
    void CheckCanClaimChestReward();
    void PayChest();
    void OfferNextRound();
    void OnStartBtnClicked();
};
