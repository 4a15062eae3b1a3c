// The screen of the canoe trip: a river with one boat for each stage to come. Opening it settles
// the trip. For each stage that the score has reached the bar fills, the front boat sails off and
// the others move up; then the rewards are credited. After the last stage the finish menu follows.
#pragma once

#include <vector>

#include "engine/motion/Sequence.h"
#include "ui/popups/Popup.h"

class JungleActivityBoatUnit;
class RectMaskSlider;
class Skeleton;
class Text;
class UISingleItem;
class WheelTokenPrompt;
struct LadderStage;
struct MergeItemData;

class JungleActivityMainMenu : public Popup {
public:
    static constexpr float BoatAnimTime = 0.9f;

    Ref<UISingleItem> scoreIcon, rewardItem, finalRewardItem;
    Ref<DelayButton> rewardInfoButton, finalRewardInfoButton;
    Ref<WheelTokenPrompt> tokenPrompt;
    Ref<RectMaskSlider> slider;
    Ref<Text> scoreText;
    // The river: as many anchors as boats, the front one first.
    std::vector<Ref<Transform>> boatUnitSamples;
    std::vector<Ref<JungleActivityBoatUnit>> boatUnits;
    Ref<Skeleton> movingSkeleton;  // plays only while the boats move; may be missing
    bool linearAnim = false;       // the boats move without easing
    // How the trip works, behind the question mark.
    Ref<DelayButton> guideBtn, guideBg;
    Ref<Transform> guideUI;
    Ref<SceneObject> invitation;  // to play on; gone once the time is up
    HAS_FIELDS

    void OnRelease() override;

private:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnTimeOver() override { invitation->SetActive(false); }

    int BoatCount() const;
    // Boats take turns: after `departures` of them, the one at `place` in the row.
    JungleActivityBoatUnit& Boat(int place, int departures = 0) const;
    void LineUpBoats();
    void LoadBoat(JungleActivityBoatUnit& boat, int stage);
    void ShowStage(const LadderStage& stage, int score);
    void ShowScore(int score, int target);
    void ShowGuide(bool isShown);

    void PlaySettling();
    void AppendBarRun(Sequence& settling, const LadderStage& stage, int toScore);
    void AppendDeparture(Sequence& settling, int stage, int departures);
    void MoveBoatsUp(int departures);
    void Settle();
};
