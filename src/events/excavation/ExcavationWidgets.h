// What stands around the excavation's board.
#pragma once

#include "engine/scene/Component.h"
#include "ui/flights/receivers/FlyReceiver.h"
#include "ui/widgets/ImageSlot.h"
#include "ui/widgets/items/RewardPreviewer.h"

class DelayButton;
class EasyProgressBar;
class PropLogic;
class Text;

class ExcavationActivityRewardPreviewer : public RewardPreviewer {};

// Gives way at each icon that arrives, too.
class ExcavationScoreReceiver : public FlyReceiverWithPunchAndEffect {
    void OnFlyHit(const MergeItemData& item) override;
};

class ExcavationActivityPickaxeDisplayer : public Component {
public:
    Ref<Image> icon;
    Ref<Text> num;
    HAS_FIELDS

    void Init();
    void Refresh();
    void Release() { picture.Release(); }

private:
    ImageSlot picture;
};

// The score on the way to the next stage, and that stage's chest.
class ExcavationMainPanelProgressBar : public Component {
public:
    Ref<Text> stageNumText, progressText;
    Ref<SceneObject> completedText;
    Ref<DelayButton> infoButton;
    Ref<SceneObject> chest0, chest1, chest2;
    Ref<EasyProgressBar> progressBar;
    HAS_FIELDS

    void OnInit();
    void Refresh(bool atOnce = false);
    // For the stage that was shown last, which has just been claimed.
    void FillProgressBar(Action<> onFinish);
    void HideAllChest() { ShowChestOf(-1); }
    void OnRelease();

private:
    void ShowChestOf(int stage);
    void WriteProgress(float part);

    int stageCache = 0, targetCache = 1;
};

// Holds the props that have left the board at its top; a tap brings back the one that left last.
class ExcavationBoardNewPropGenerator : public Component {
public:
    Ref<Image> image;
    Ref<FlyReceiverWithPunchAndEffect> receiver;
    Ref<DelayButton> bubbleButton;
    Ref<Text> restNumText;
    HAS_FIELDS

    // `landed` runs when a prop from here has come to rest on the board.
    void OnInit(Action<> landed);
    void Refresh();
    // One more has flown in, which the queue gets only when the descent is over.
    void ShowIncoming(const MergeItemData& item);
    bool TryGenerateFromBubble();
    void OnRelease();

private:
    void Show(const MergeItemData& next);
    void OnLanded(const PropLogic& prop);

    ImageSlot picture;
    int restNumCache = 0;
    Action<> whenLanded;
};
