// The week of village chores: a tab for each day, its tasks, the bar of ribbons and the streak.
#pragma once

#include <list>
#include <string>
#include <vector>

#include "engine/scene/Component.h"
#include "tables/items/MergeItemData.h"
#include "ui/popups/Popup.h"
#include "ui/widgets/ImageSlot.h"
#include "ui/widgets/prompts/PromptBox.h"

class DelayButton;
class FlyReceiverWithPunchAndEffect;
class GroupAlpha;
class Image;
class ItemPromptBox;
class SceneObject;
class SevenDayChallengeProgressBar;
class SevenDayChallengeProp;
class SevenDayChallengeStarLostRoot;
class SevenDayChallengeWinningStreakRoot;
class Skeleton;
class Text;
class Transform;
class WheelTokenPrompt;

class SevenDayChallengeDayToggle : public Component {
public:
    Ref<DelayButton> button;
    Ref<SceneObject> selectedRoot, redPointRoot, greenCheckRoot;
    Ref<Skeleton> lockSkeleton;
    Ref<Text> dayText, redPointNumText;
    HAS_FIELDS

    void Show(int day, bool isSelected);
    // Shows the lock, whatever the day, and lets it spring open.
    void PrepareForUnlockAnim();
    void PlayUnlockAnim();
};

class SevenDayChallengePopUp : public Popup {
public:
    static constexpr const char* FlightTag = "SDC";

    // In the week's colours, as are the tabs, the final box and the streak's chest.
    Ref<Image> backImg, titleImg, countdownBackImage;
    Ref<Skeleton> titleSkeleton;
    Ref<Transform> mainPartRoot;  // all but the title and the streak
    Ref<GroupAlpha> contentText;
    Ref<SevenDayChallengeProgressBar> totalProgressBar;
    Ref<FlyReceiverWithPunchAndEffect> tokenReceiver;
    Ref<SceneObject> propParent;
    Ref<SevenDayChallengeProp> propTemplate;
    std::vector<Ref<SevenDayChallengeDayToggle>> dayToggles;
    Ref<Transform> togglesRoot, togglesRootStartRef, togglesRootEndRef;
    Ref<TextPromptBox> textPromptBox;
    Ref<ItemPromptBox> itemPromptBox;
    Ref<WheelTokenPrompt> tokenPrompt;
    Ref<SevenDayChallengeStarLostRoot> starLostRoot;
    Ref<SevenDayChallengeWinningStreakRoot> winningStreakRoot;
    HAS_FIELDS

    void OnPropClaimReward();
    // Places are points of the world.
    void ShowTextPrompt(Vector2 place, const std::string& term);
    void ShowItemPrompt(Vector2 place, const std::vector<MergeItemData>& items,
                        PromptBoxShowDirection direction);
    void ExplainReward(const MergeItemData& reward, Vector2 place);

    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

protected:
    bool CanOpen() override;
    void OnOpen(const Value& userData) override;
    void OnCloseClicked() override;

private:
    void Dress(Image& image, const char* picture);
    int DayToShow() const;
    void SelectDay(int day, bool asLocked = false);
    void UnlockNextDay();
    void ShowTabs();
    void ReleaseRows();
    void HidePrompts();
    void AfterUnlock();

    std::list<ImageSlot> pictures;
    std::vector<Ref<SevenDayChallengeProp>> propList;
    int selectedDay = 1, today = 1;
    bool isFirstOpeningToday = false;
};
