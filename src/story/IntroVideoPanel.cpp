/*
 * Plays a skeleton clip as a film and shows the subtitle that fits its time. OnInit asks for the
 * skeleton, OnShowInit starts the clip after a short delay, and OnUpdate passes the clip's time to
 * the subtitles. The skip button, the clip's end, a failed load and the release of the form all
 * lead to End, which sets toSkip, the flag that IsOver reports.
 */
#include "story/IntroVideoPanel.h"

#include "engine/assets/Assets.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "services/language/LocalizedText.h"
#include "services/remote/FirebaseComponent.h"
#include "story/MergeStorySkipButton.h"
#include "ui/widgets/EvenLines.h"

FIELDS_OF(IntroVideoCue, startTime, endTime, locKey)
FIELDS_OF(IntroVideoDanmu, subtitleRoot, subtitleText, cues)
FIELDS_OF_AFTER(IntroVideoPanel, UIForm, skip, videoPlayer, danmu)

namespace {
constexpr const char* FilmAddress = "IntroVideo";
constexpr const char* FilmClip = "film";
constexpr float Margins = 88;  // left and right of the subtitle
}  // namespace

void IntroVideoDanmu::ShowAt(float time) {
    // The start belongs to a cue and the end does not: with cues 0 to 2 and 2 to 4, time 2 shows
    // the second.
    const auto cue = std::ranges::find_if(cues, [time](const Ref<IntroVideoCue>& each) {
        return each->startTime <= time && time < each->endTime;
    });
    subtitleRoot->SetActive(cue != cues.end());
    // This runs on each update, so the text is set and broken into lines only when the term
    // changes.
    if (cue == cues.end() || subtitleText->GetTerm() == (*cue)->locKey) return;
    subtitleText->SetTerm((*cue)->locKey);
    FillLinesEvenly(subtitleText->Target(), GetTransform().GetWidth() - Margins);
}

void IntroVideoPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    // Both flags are set before the load starts, so that its answer cannot be overwritten here.
    toSkip = false;
    isLoading = true;
    skip->OnInit(On(Showing(), [this] { End(); }));
    skip->GetObject().SetActive(true);
    danmu->Reset();
    const auto loaded = On(Showing(), [this](const AssetRequest& answer) { OnFilmLoaded(answer); });
    Showing().Own(Assets::Load(AssetKind::Skeleton, FilmAddress, loaded));
    UIForm::OnInit(group, ready, userData);
}

void IntroVideoPanel::OnFilmLoaded(const AssetRequest& answer) {
    isLoading = false;
    videoPlayer->SetData(answer.GetSkeleton());
    // A skeleton without the clip counts as a failure too, since no clip would then end the film.
    if (videoPlayer->GetData() && videoPlayer->HasClip(FilmClip)) return;
    GameManager::Firebase->RecordMessageByEvent("IntroVideo_Play_Fail");
    End();
}

void IntroVideoPanel::OnShowInit() {
    GameManager::Task->AddDelayTriggerTask(0.1f, On(Showing(), [this] { Play(); }));
    UIForm::OnShowInit();
}

void IntroVideoPanel::Play() {
    // The film may have been skipped, or have failed to load, during the delay; neither music nor
    // clip may start then.
    if (toSkip) return;
    SoundExtension::PlayMusic("BGM_Murmel");
    film = videoPlayer->PlayClip(FilmClip);
    film.OnComplete(On(Showing(), [this] { End(); }));
}

void IntroVideoPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (!toSkip && film.IsCurrent()) danmu->ShowAt(film.GetTime());
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
}

void IntroVideoPanel::End() {
    toSkip = true;
    danmu->Reset();
    skip->GetObject().SetActive(false);
}

void IntroVideoPanel::OnRelease() {
    // Makes IsOver true also when the form goes in the middle of the film.
    End();
    videoPlayer->ClearTracks();
    videoPlayer->SetData(nullptr);
    GetObject().SetActive(false);
    UIForm::OnRelease();
}
