/*
 * Runs the screen around the figure: its buttons, the bubble stories and what happens on entering.
 * Begin() works through the intro, a chapter's end and the next step, and calls itself again after
 * the intro. The purchase itself belongs to MurmelDressUpPanel, which OfferNextStep() sets off and
 * which in turn uses this panel's bubble manager. A bubble story runs from PlayStoryID() through
 * ShowSentence() for each row to FinishStory(), which calls back whether the story was told or
 * failed to load.
 */
#include "story/dressup/MurmelMainPanel.h"

#include "framework/core/Log.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "map/top/EdgeGroups.h"
#include "merge/board/model/MergeModel.h"
#include "player/PlayerDataComponent.h"
#include "player/fronts/TutorialFront.h"
#include "story/MergeStorySentences.h"
#include "story/StoryDialogueManager.h"
#include "story/chat/MurmelStoryPanel.h"
#include "story/dressup/DressUpScreens.h"
#include "story/dressup/MurmelChooseChapterPanel.h"
#include "story/dressup/MurmelDressUpModel.h"
#include "story/dressup/MurmelDressUpPanel.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"

FIELDS_OF(MurmelMainChattingBubbleManager, sentence, fullScreenButton)
FIELDS_OF_AFTER(MurmelTutorial, ActivityTutorialBase, goForUseMurmelTask, goForNotUseMurmelTask)
FIELDS_OF_AFTER(MurmelMainPanel, CenterForm, TopTrans, LeftTrans, RightTrans, BottomTrans,
                infoButton, exitButton, chapterButton, dressUpButton, redPointOndressUpButton,
                blackScreenGO, chattingBubbleManager, tutorial)

namespace {
constexpr float BubbleExitSeconds = 0.5f;

MurmelDressUpModel& Model() {
    return MurmelDressUpModel::Instance();
}

void ShowChapters() {
    GameManager::UI->ShowUIFormWithGlobalMask<MurmelChooseChapterPanel>();
}
}  // namespace

// ---- Bubbles

void MurmelMainChattingBubbleManager::PlayStoryID(int storyID, Action<> told) {
    callbackCache = std::move(told);
    // Emptied before the load, so that a click in the meantime cannot leaf on through the previous
    // story.
    walk = {};
    GetObject().SetActive(true);
    // The manager is active from here on to take clicks, but the bubble stays hidden until there
    // is a row. FinishStory() tells by this whether a bubble has to leave.
    sentence->GetObject().SetActive(false);
    fullScreenButton->OnInit(On(this, [this] {
        if (walk.Advance()) ShowSentence();
    }));
    const auto ready = [this, storyID] {
        walk = {StoryDialogueManager::Instance().GetStoryDialogueDataDicByStoryID(storyID)};
        ShowSentence();
    };
    const auto failed = [this, storyID] {
        Log::Error("MurmelMainChattingBubbleManager PlayStoryID failed storyID={0}", storyID);
        FinishStory();
    };
    StoryDialogueManager::Instance().EnsureStoriesReady({storyID}, On(this, ready),
                                                        On(this, failed));
}

void MurmelMainChattingBubbleManager::ShowSentence() {
    walk.SkipWordless();
    const StoryDialogueData* row = walk.Current();
    // Ends on a missing row, which is also what an empty story gives, and on a row with a choice,
    // whose own words are not shown.
    if (!row || !row->choiceString.empty()) return FinishStory();
    sentence->GetObject().SetActive(true);
    sentence->ApplyInfo(*row);
}

void MurmelMainChattingBubbleManager::FinishStory() {
    // The object stays active for BubbleExitSeconds more, and clicks in that time must not find a
    // sentence.
    walk = {};
    if (sentence->GetObject().IsActiveSelf()) sentence->ExitAnim();
    GameManager::Task->AddDelayTriggerTask(BubbleExitSeconds, On(this, [this] {
                                               GetObject().SetActive(false);
                                               // The callback is taken out of the field before it
                                               // runs, and the object is already inactive. It may
                                               // therefore start another story by PlayStoryID()
                                               // without having its new callback or its bubble
                                               // wiped out.
                                               std::exchange(callbackCache, nullptr)();
                                           }));
}

void MurmelTutorial::OnShow() {
    const bool hasOrders = MergeModel::Instance().GetUseMurmelTask();
    goForUseMurmelTask->SetActive(hasOrders);
    goForNotUseMurmelTask->SetActive(!hasOrders);
}

// ---- The panel

EdgeGroups MurmelMainPanel::Groups() const {
    return {*TopTrans, *LeftTrans, *RightTrans, *BottomTrans};
}

void MurmelMainPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    infoButton->OnInit(On(Showing(), [this] { tutorial->Show(); }));
    exitButton->OnInit(On(Showing(), [] { DressUpScreens::LeaveToMap(); }));
    chapterButton->OnInit(On(Showing(), [] { ShowChapters(); }));
    dressUpButton->OnInit(On(Showing(), [this] {
        TutorialFront::Get().Finish(MergeGuideType::MergeGuide_48_3);
        OfferNextStep();
    }));

    auto& events = *GameManager::Event;
    // Coins and area both bear on the button and its red point, so the two events share one
    // handler.
    const auto refresh = On(Showing(), [this] { RefreshDressUpButton(); });
    events.Subscribe<MurmelCoinNumChangeEventArgs>(refresh);
    events.Subscribe<ChangeMurmelAreaEventArgs>(refresh);
    events.Subscribe<MurmelDressUpPanelHideShowEventArgs>(
        On(Showing(), [this](const MurmelDressUpPanelHideShowEventArgs& event) {
            if (!event.toShow) return Groups().MoveOut();
            // Brought up to date before the groups move in, since a purchase may have used up the
            // last step while they were away.
            RefreshDressUpButton();
            Groups().MoveIn();
        }));

    chattingBubbleManager->GetObject().SetActive(false);
    blackScreenGO->SetActive(false);
    RefreshDressUpButton();
    Groups().Enter();
    SoundExtension::PlayMusic(PlayerDataComponent::BGM_Murmel);
    CenterForm::OnInit(group, ready, userData);
}

void MurmelMainPanel::Begin() {
    const DressUpAreaData* first = MurmelDressUpModel::GetDressUpArea(1);
    // The intro is told while finishedAreaStoryIntro is 0. The call of Begin() after it gets past
    // this point only if StartArea(1) has changed that value; otherwise the intro would start
    // over.
    if (first && Model().Data.finishedAreaStoryIntro == 0) {
        blackScreenGO->SetActive(true);
        // Handed to the story panel and also called once the story is told; switching the black
        // screen off twice does no harm.
        const Action<> uncover = On(Showing(), [this] { blackScreenGO->SetActive(false); });
        const auto told = [this, uncover] {
            uncover();
            MurmelDressUpModel::Report("Dressup_Open");
            Model().StartArea(1);
            Begin();
        };
        return MurmelStoryPanel::Tell({first->introStoryID}, On(Showing(), told), uncover);
    }
    Model().CheckDressUpChapterFinish(On(Showing(), [this](bool) {
        // Unlike after a purchase, the data is advanced here whatever the answer was.
        Model().AdvanceDataToNextArea();
        // With area 2 in operation and recentAreaID at 3, a newer chapter is waiting, so the
        // player gets the choice of chapters and not the next step of area 2.
        const bool hasNewChapter = Model().GetDressUpOperatingAreaID() < Model().Data.recentAreaID;
        if (hasNewChapter) {
            ShowChapters();
        } else {
            OfferNextStep();
        }
    }));
}

void MurmelMainPanel::RefreshDressUpButton() {
    // The button needs a next step to exist, the red point a step that can be finished, so the
    // button may well show without the point.
    dressUpButton->GetObject().SetActive(Model().GetNextDressUpStepDataInRecentArea() != nullptr);
    redPointOndressUpButton->SetActive(Model().GetCanFinishStepNum() > 0);
}

void MurmelMainPanel::OfferNextStep() {
    // The figure's panel is a form of its own and may not be up; then nothing is offered.
    if (GameManager::UI->IsShown<MurmelDressUpPanel>())
        GameManager::UI->GetUIForm<MurmelDressUpPanel>()->OnDressUpClicked();
}

void MurmelMainPanel::OnEscapeBtnClicked() {
    // Closes the tutorial first. While a bubble story runs, its exit included, the key does
    // nothing, so the player cannot leave before the story's callback.
    if (tutorial->GetObject().IsActive()) return tutorial->Close();
    if (!chattingBubbleManager->GetObject().IsActive()) DressUpScreens::LeaveToMap();
}

void MurmelMainPanel::OnRelease() {
    tutorial->OnRelease();
    CenterForm::OnRelease();
}
