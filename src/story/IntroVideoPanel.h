// The film that a new player sees once. It is a figure, "IntroVideo", whose clip "film" moves the
// pictures; subtitles follow the clip's time. A film that cannot be loaded is over at once.
#pragma once

#include "engine/motion/Skeleton.h"
#include "startup/ProcedureIntroVideo.h"
#include "ui/forms/UIForm.h"

class LocalizedText;
class MergeStorySkipButton;

// One subtitle, from its start up to its end, in seconds of the film.
class IntroVideoCue : public Component {
public:
    float startTime = 0, endTime = 0;
    std::string locKey;
    HAS_FIELDS
};

class IntroVideoDanmu : public Component {
public:
    Ref<SceneObject> subtitleRoot;
    Ref<LocalizedText> subtitleText;
    std::vector<Ref<IntroVideoCue>> cues;
    HAS_FIELDS

    // The first cue that covers the time; none hides the subtitle.
    void ShowAt(float time);
    void Reset() { ShowAt(-1); }
};

class IntroVideoPanel : public UIForm, public ICustomOnEscapeBtnClicked, public IIntroVideoForm {
public:
    Ref<MergeStorySkipButton> skip;
    Ref<Skeleton> videoPlayer;
    Ref<IntroVideoDanmu> danmu;
    HAS_FIELDS

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return !isLoading; }
    void OnShowInit() override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;
    void OnEscapeBtnClicked() override {}
    bool IsOver() const override { return toSkip; }

private:
    void OnFilmLoaded(const AssetRequest& answer);
    void Play();
    void End();

    Skeleton::Play film;
    bool isLoading = false;
    bool toSkip = false;
};
