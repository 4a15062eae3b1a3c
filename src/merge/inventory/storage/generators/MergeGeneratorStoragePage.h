// The generator storage's page. A tap on a part of a generator or instrument turns it into points,
// and eight points make a prop of level 4. The model counts a tap at once; the bar follows when the
// part has flown into it. Finished props are handed out on the way back to the main board.
#pragma once

#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Geometry.h"
#include "engine/data/Fields.h"
#include "engine/scene/Component.h"

class DelayButton;
class EasyProgressBar;
class PropIcon;
class Text;
class UISingleItem;

// One chain in the lists.
class MergeGeneratorStorageSeriesButton : public Component {
public:
    Ref<DelayButton> button;
    Ref<PropIcon> propImage;
    Ref<EasyProgressBar> progressFill;
    Ref<Text> progressText;
    Ref<Text> craftLabel;  // in place of the bar, when its materials are enough for a prop
    Ref<SceneObject> selected, redPoint;
    HAS_FIELDS

    void Bind(int series, Action<> onSelected);
    void Refresh(bool isSelected, int score, bool animate);
    int GetSeriesId() const { return seriesId; }

private:
    int seriesId = 0;
};

// The materials of one level.
class MergeGeneratorStorageMaterialSlot : public Component {
public:
    Ref<DelayButton> button;
    Ref<PropIcon> propImage;
    Ref<Text> countText;
    Ref<SceneObject> emptyState;
    HAS_FIELDS
};

class MergeGeneratorStoragePage : public Component {
public:
    Ref<SceneObject> generatorContent, instrumentContent;
    Ref<MergeGeneratorStorageSeriesButton> seriesButtonTemplate;

    Ref<SceneObject> detailsRoot;                                       // of the selected chain
    std::vector<Ref<MergeGeneratorStorageMaterialSlot>> materialSlots;  // level 1 first
    Ref<PropIcon> resultImage;
    Ref<EasyProgressBar> progressFill;
    Ref<Text> progressText;
    Ref<Text> scorePopupTemplate;   // "+2" at the bar
    Ref<UISingleItem> rewardPopup;  // "+1" above the result
    HAS_FIELDS

    void Show();
    void Hide();
    void SelectSeries(int seriesId);
    void UseMaterial(int level);

    void EachFrame() override;
    void WhenDisabled() override;

private:
    void AddSeriesButtons(bool ofGenerators, SceneObject& list);
    MergeGeneratorStorageMaterialSlot& SlotOf(int level) const;
    void RefreshMaterials();
    void RefreshProgress(bool animate);
    const Transform* FindHintTarget() const;

    void FlyIntoBar(const PropIcon& material, int points);
    void ShowScorePopup(int points, Vector2 place);
    void ShowPendingScore();
    void ShowRewardPopup();
    void StopAnimations();

    static constexpr float IdleHintDelay = 3;

    std::vector<Ref<MergeGeneratorStorageSeriesButton>> seriesButtons;
    int selected = 0;  // a series; 0 for none
    int displayedScore = 0;
    int pendingScore = 0;  // has reached the bar, and waits to be shown
    bool animatingScore = false;
    float idleHintTimeLeft = IdleHintDelay;
};
