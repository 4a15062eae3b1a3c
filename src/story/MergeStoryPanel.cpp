/*
 * Leads the player through a story, one view for each sentence, in a column that scrolls to its
 * foot. OnOpen starts loading the rows and the background; after the fade-in ShowSentence makes
 * the view for the walk's current sentence, and a tap or a choice moves the walk on and calls it
 * again. isWaiting holds taps back while a view is on its way, and inExitAnim shuts out input once
 * Close has begun. A walk without a current sentence means the end, and the continue button
 * appears.
 */
#include "story/MergeStoryPanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Text.h"
#include "engine/ui/LayoutGroups.h"
#include "engine/ui/ScrollView.h"
#include "framework/assets/AssetAddressUtils.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/steps/TaskComponent.h"
#include "map/decoration/DecorationModel.h"
#include "merge/ui/board/MergeBoardBackgroundLoader.h"
#include "player/fronts/DecorationRecords.h"
#include "services/remote/FirebaseComponent.h"
#include "story/MergeStorySentences.h"
#include "story/MergeStorySkipButton.h"
#include "story/StoryDialogueManager.h"
#include "ui/GameUIComponent.h"
#include "ui/buttons/DelayButton.h"
#include "ui/popups/FormChain.h"

FIELDS_OF_AFTER(MergeStoryPanel, Popup, skip, scrollRect, sentencesParent, nextSentenceButton,
                tapToContinueText, tapToContinueVisibilityRoot, continueButton, returnToTopButton,
                continueText, closeText, blurBackImage, TIME_THRESHOLD_TO_SHOW)

namespace {
constexpr float SlideSeconds = 0.6f;
constexpr std::size_t ViewsThatFit = 4;
constexpr Colour DayLight{1, 1, 1, 1}, NightLight{0.5f, 0.55f, 0.8f, 1};

// The view that is made from this name must hold a MergeStorySentenceBase, or AddView ends the
// story.
const char* ViewOf(const StoryDialogueData& sentence) {
    if (!sentence.choiceString.empty()) return "MergeStoryChoiceSentence";
    if (!sentence.illustration.empty()) return "MergeStoryIllustrationSentence";
    return "MergeStoryNormalSentence";
}
}  // namespace

void MergeStoryPanel::Tell(int storyID, Action<> told) {
    if (storyID < 1) return told();
    FormChain::ShowThen("MergeStoryPanel", std::move(told), MergeStoryPanelParam(storyID));
}

// ---- Opening

void MergeStoryPanel::OnOpen(const Value& userData) {
    param = userData.Or(MergeStoryPanelParam(userData.Or(0)));
    walk = {};
    sentencesList.clear();  // of a story that this one has cut short
    // Taps stay blocked until the fade-in is over; from then on ShowSentence and the views set and
    // clear this flag.
    isWaiting = true;
    inExitAnim = false;
    waitSlidingAnimSentence = 0;
    BindButtons();
    continueText->SetActive(!param.replayStoryMode);
    closeText->SetActive(param.replayStoryMode);
    for (const Component* part : std::initializer_list<const Component*>{
             skip.Get(), continueButton.Get(), returnToTopButton.Get(), tapToContinueText.Get()})
        part->GetObject().SetActive(false);

    // Both outcomes call done. After a failure the walk stays empty, so the fade-in leads straight
    // to the continue button.
    const Action<> done = Loads().Add();
    const auto ready = On(Showing(), [this, done] {
        // The walk must be filled before done is called, because ShowSentence reads it once the
        // panel shows.
        ApplyStoryDialogueData();
        done();
    });
    const auto failed = On(Showing(), [done] {
        Log::Error("MergeStoryPanel StoryDialogue EnsureStoriesReady failed");
        done();
    });
    StoryDialogueManager::Instance().EnsureStoriesReady({param.firstStoryID, param.secondStoryID},
                                                        ready, failed);
    LoadBackground();
}

void MergeStoryPanel::BindButtons() {
    skip->OnInit(On(Showing(), [this] { Close("Story_Skip"); }));
    nextSentenceButton->Bind(On(Showing(), [this] { OnNextSentenceAreaClick(); }));
    Bind(continueButton, On(Showing(), [this] { Close("Story_Continue"); }));
    Bind(returnToTopButton, On(Showing(), [this] {
             // Ends a slide to the foot that may still run, which would pull against this one.
             // Here y = 1 is the top and y = 0 the foot.
             Motion::Kill(*scrollRect);
             Motion::Scroll(*scrollRect, {0, 1}, 1);
         }));
    scrollRect->onScroll.Add(On(Showing(), [this] { OnScrolled(); }));
}

void MergeStoryPanel::ApplyStoryDialogueData() {
    const auto read = [](int id) {
        // An id below 1 stands for no story, so the default second id of -1 adds nothing and is
        // not looked up.
        return id < 1 ? Story()
                      : StoryDialogueManager::Instance().GetStoryDialogueDataDicByStoryID(id);
    };
    walk = StoryWalk(read(param.firstStoryID), read(param.secondStoryID));
}

void MergeStoryPanel::LoadBackground() {
    const int area = param.replayStoryMode
                         ? param.areaID
                         : DecorationRecords::Get().GetDecorationOperatingAreaID();
    // For area 3 with five steps decorated this tries "Chapter3BlurBG_After5" and, if that is not
    // ready to load, stays with "Chapter3BlurBG".
    std::string address = Format("Chapter{0}BlurBG", area);
    if (!AssetAddressUtils::IsReadyToLoad(address)) {
        Log::Warning("blurBGAssetName not exist");
        address = "Chapter1BlurBG";
    }
    // The place stands behind the words as far as it is mended by then.
    const auto done = std::ranges::count_if(DecorationModel::StepsOf(area), [](auto* step) {
        return DecorationModel::Instance().IsDecorated(step->ID);
    });
    const std::string byThen = Format("{0}_After{1}", address, done);
    if (AssetAddressUtils::IsReadyToLoad(byThen)) address = byThen;
    blurImage.Load(*blurBackImage, address, Loads().Add(), false);
    // Or it would dawn between the map and each of its stories.
    const bool isNight =
        MergeBoardBackgroundLoader::GetTheme(TimeUtil::Now()) == MergeBoardBackgroundLoader::Night;
    blurBackImage->SetColour(isNight ? NightLight : DayLight);
}

void MergeStoryPanel::OnShowInit() {
    Popup::OnShowInit();
    // LoadBackground has set a colour with full alpha, so the alpha is cleared here, before the
    // fade.
    blurBackImage->SetAlpha(0);
    Showing().Own(Motion::Fade(*blurBackImage, 1, 0.4f)).OnComplete(On(Showing(), [this] {
        isWaiting = false;
        skip->GetObject().SetActive(true);
        ShowSentence();
    }));
}

void MergeStoryPanel::OnRelease() {
    Motion::Kill(*scrollRect);
    blurImage.Release();
    Popup::OnRelease();
}

// ---- Playing

void MergeStoryPanel::ShowSentence() {
    tapToContinueText->GetObject().SetActive(false);
    accumulatedTimeToShowTapToContinue = 0;
    // Must come before the test below: if just wordless sentences are left, the walk is over and
    // no empty bubble is made.
    walk.SkipWordless();
    if (!walk.Current()) return ShowContinueButtonAtTheEnd();

    // Set until the view reports OnLoadCompleted. Without it a second tap could advance the walk
    // while the view is being made, and AddView would then fill it with the wrong sentence.
    isWaiting = true;
    const auto made = On(Showing(), [this](const AssetRequest& answer) { AddView(answer); });
    Showing().Own(Assets::Instantiate(ViewOf(*walk.Current()), sentencesParent.Get(), made));
}

// A story whose view cannot be made ends there.
void MergeStoryPanel::AddView(const AssetRequest& answer) {
    auto* view = answer.GetObject() ? answer.GetObject()->Find<MergeStorySentenceBase>() : nullptr;
    if (!view) {
        // Emptying the walk makes Current() null, which ShowContinueButtonAtTheEnd needs in order
        // to show the button.
        walk = {};
        return ShowContinueButtonAtTheEnd();
    }
    // Must precede the emplace, while back() is still the previous view.
    if (!sentencesList.empty()) sentencesList.back()->StopAnim();
    sentencesList.emplace_back(view);
    // Both callbacks are set before ApplyInfo, because the choice and picture views call
    // OnLoadCompleted inside it.
    view->OnLoadCompleted = On(Showing(), [this] { isWaiting = false; });
    view->onChoice = On(Showing(), [this](int nextID) { OnChoiceButtonClicked(nextID); });
    view->ApplyInfo(*walk.Current());
    SlideToFoot(walk.Current()->choiceString.empty() ? 0.05f : 0);
}

void MergeStoryPanel::SlideToFoot(float delay) {
    // The column is laid out anew first, so that the scroll reckons with the height of the new
    // view.
    if (auto* column = sentencesParent->Find<LayoutGroup>()) column->Rebuild();
    Motion::Kill(*scrollRect);
    Motion::Scroll(*scrollRect, {0, 0}, SlideSeconds).Delay(delay);
    // Counts slides rather than keeping a flag: a quick tap can start a second slide before the
    // first one's task has run, and the button must wait for both.
    ++waitSlidingAnimSentence;
    GameManager::Task->AddDelayTriggerTask(SlideSeconds, On(Showing(), [this] {
                                               --waitSlidingAnimSentence;
                                               ShowContinueButtonAtTheEnd();
                                           }));
}

void MergeStoryPanel::ShowContinueButtonAtTheEnd() {
    // Called both when the walk ends and when a slide's time is up, so whichever comes last shows
    // the button. If the walk ends during a slide, this call returns and the slide's task asks
    // again.
    if (walk.Current() || waitSlidingAnimSentence > 0 || inExitAnim) return;
    continueButton->GetObject().SetActive(true);
    skip->GetObject().SetActive(false);
}

void MergeStoryPanel::OnNextSentenceAreaClick() {
    // A finger that drags the column is reading, so its touch must not bring the next sentence.
    const bool readsBack = scrollRect->IsDragged();
    if (isWaiting || inExitAnim || readsBack) return;
    skip->Shrink();
    if (walk.Advance()) ShowSentence();
}

void MergeStoryPanel::OnChoiceButtonClicked(int nextID) {
    // isWaiting is not asked here; a choice view gives up its onChoice when it is used, so one
    // view cannot move the walk twice.
    if (inExitAnim) return;
    walk.MoveTo(nextID);
    ShowSentence();
}

void MergeStoryPanel::OnScrolled() {
    const float place = scrollRect->GetNormalized().y;
    // With five views and the column halfway (0.5), the return button shows and the tap hint is
    // hidden; at 0.02 both may show; at 0.97 neither does. With fewer than four views the hint's
    // root stays on and there is no return button.
    const bool isLong = sentencesList.size() >= ViewsThatFit;
    returnToTopButton->GetObject().SetActive(isLong && place < 0.95f && !inExitAnim);
    tapToContinueVisibilityRoot->SetActive(!isLong || place < 0.05f);
}

void MergeStoryPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    Popup::OnUpdate(elapseSeconds, realElapseSeconds);
    // A choice waits for one of its options, not for a tap, so it gets no hint.
    const bool waitsForTap =
        !isWaiting && !inExitAnim && walk.Current() && walk.Current()->choiceString.empty();
    if (!waitsForTap || tapToContinueText->GetObject().IsActiveSelf()) return;
    // Time counts only while a tap is awaited, and ShowSentence sets it back to zero for each
    // sentence.
    accumulatedTimeToShowTapToContinue += elapseSeconds;
    if (accumulatedTimeToShowTapToContinue < TIME_THRESHOLD_TO_SHOW) return;
    tapToContinueText->GetObject().SetActive(true);
    tapToContinueText->SetAlpha(0);
    Motion::Fade(*tapToContinueText, 1, 0.2f);
}

// ---- Closing

void MergeStoryPanel::OnEscapeBtnClicked() {
    // The skip button is hidden during the fade-in, at the story's end and while closing, so
    // escape does nothing then.
    if (skip->GetObject().IsActiveSelf()) skip->OnSkipButtonClicked();
}

void MergeStoryPanel::Close(const char* analyticsEvent) {
    // The first call wins: a skip and a continue in quick succession report one event and start
    // one exit.
    if (std::exchange(inExitAnim, true)) return;
    if (!param.replayStoryMode)
        GameManager::Firebase->RecordMessageByEvent(analyticsEvent,
                                                    {{"StoryID", param.firstStoryID}});
    continueButton->GetObject().SetActive(false);
    returnToTopButton->GetObject().SetActive(false);
    skip->GetObject().SetActive(false);
    tapToContinueText->GetObject().SetActive(false);
    for (const auto& view : sentencesList) view->ExitAnim();
    // The delay leaves the views time to go first; the form is hidden about 0.8 seconds after the
    // call.
    Showing()
        .Own(Motion::Fade(*blurBackImage, 0, 0.3f).Delay(0.5f))
        .OnComplete(On(Showing(), [this] { GameManager::UI->HideUIForm(this); }));
}
