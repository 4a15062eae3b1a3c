/*
 * Loads the decoration area behind the map, swaps it in for the one before and fits it to the day
 * or night theme. ChangeDecorationArea starts a load in comingArea. OnAreaLoaded takes the answer,
 * and when the area has set itself up, or could not, the request moves to shownArea and
 * initAreaFinished turns true. FollowTheme runs at the start, after a load and when the theme's
 * name changes. Callers that play a decoration step get their action run at once if there is no
 * area.
 */
#include "map/MapDecorationBGPanel.h"

#include "engine/draw/Image.h"
#include "engine/draw/Pictures.h"
#include "framework/core/Log.h"
#include "framework/core/TimeUtil.h"
#include "framework/events/CommonEventArgs.h"
#include "framework/events/EventComponent.h"
#include "framework/events/GameEvents.h"
#include "framework/sound/SoundExtension.h"
#include "framework/steps/TaskComponent.h"
#include "framework/util/Children.h"
#include "map/area/DecorationArea.h"
#include "map/decoration/DecorationModel.h"
#include "merge/ui/board/MergeBoardBackgroundLoader.h"
#include "story/StoryDialogueManager.h"
#include "ui/GameUIComponent.h"
#include "ui/forms/UIGroup.h"

FIELDS_OF_AFTER(MapDecorationBGPanel, UIForm, decorationAreaRoot, decorateBgEffectRoot, nightImage,
                sawSkeletonAnim, hammerSkeletonAnim, smokeParticle)

namespace {
constexpr float ToolSeconds = 2.5f;

// A picture that is not among the assets hides the layer just as an unwanted one does, so no stale
// picture stays on the screen.
void ShowIf(bool isWanted, Image& layer, const std::string& picture) {
    const bool isShown = isWanted && Assets::Exists(picture);
    layer.GetObject().SetActive(isShown);
    if (isShown) layer.SetPicture(Pictures::Find(picture));
}
}  // namespace

MapDecorationBGPanel* MapDecorationBGPanel::Find() {
    return GameManager::UI->GetUIForm<MapDecorationBGPanel>();
}

Action<bool&> MapDecorationBGPanel::AreaIsLoaded() {
    // Without a panel the answer is true, so that a cover is not kept waiting for an area that
    // nobody loads.
    return [](bool& isLoaded) { isLoaded = !Find() || Find()->CheckInitComplete(); };
}

void MapDecorationBGPanel::OnInit(UIGroup* group, const Action<>& ready, const Value& userData) {
    auto& events = *GameManager::Event;
    events.Subscribe<ChangeDecorationAreaEventArgs>(
        On(Showing(), [this] { ChangeDecorationArea(); }));
    events.Subscribe<CommonEventArgs>(On(Showing(), [this](const CommonEventArgs& event) {
        // Synced data may name another area to work on, so the choice is made again.
        if (event.Type == CommonEventType::RefreshUIBySyncData) ChangeDecorationArea();
    }));
    decorationAreaRoot->SetActive(true);  // a full screen may have hidden it the last time
    FollowTheme();
    ChangeDecorationArea();
    UIForm::OnInit(group, ready, userData);
}

void MapDecorationBGPanel::OnShow(const ShowAction& shown, const Value& userData) {
    UIForm::OnShow(shown, userData);
    // The area is looked up when the tenth of a second is over, not now, since a load may end or
    // replace it in between.
    GameManager::Task->AddDelayTriggerTask(0.1f, On(Showing(), [this] {
                                               if (recentDecorationArea)
                                                   recentDecorationArea->FreezeAllSkeletonIfSafe();
                                           }));
}

// The night also falls for a player who stays on the map, or whose phone sleeps there.
void MapDecorationBGPanel::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    UIForm::OnUpdate(elapseSeconds, realElapseSeconds);
    const std::string theme = MergeBoardBackgroundLoader::GetTheme(TimeUtil::Now());
    // The exchange stores the new name and gives back the old one, so a change is followed once
    // and not on each frame.
    if (std::exchange(lastTheme, theme) != theme) FollowTheme();
}

void MapDecorationBGPanel::OnRelease() {
    // Both may be held at the same time: the earlier area is still shown while the next one loads.
    comingArea.Release();
    shownArea.Release();
    UIForm::OnRelease();
}

// ---- The area

// An area that is still on its way is given up, so that a late one never wins.
void MapDecorationBGPanel::ChangeDecorationArea() {
    comingArea.Release();
    const int id = DecorationModel::Instance().GetDecorationOperatingAreaID();
    // An id without an area leaves nothing to wait for, so it counts as finished at once, and the
    // area shown before stays.
    initAreaFinished = !DecorationModel::FindArea(id);
    if (initAreaFinished) return;
    comingArea = Assets::Instantiate(DecorationModel::GetAreaNameById(id), decorationAreaRoot.Get(),
                                     On(this, &MapDecorationBGPanel::OnAreaLoaded));
    LoadStories();
}

void MapDecorationBGPanel::OnAreaLoaded(const AssetRequest& answer) {
    SceneObject* object = answer.GetObject();
    // From here until finish runs, this points into the new object while shownArea still holds the
    // old one.
    recentDecorationArea = object ? object->Find<DecorationArea>() : nullptr;
    FollowTheme();
    const Action<> finish = On(this, [this] {
        // The old area goes only now that the new one is set up, so the map has no gap. The
        // exchange leaves comingArea empty; otherwise the next ChangeDecorationArea would release
        // the area on show.
        shownArea.Release();
        shownArea = std::exchange(comingArea, {});
        initAreaFinished = true;
    });
    // If InitArea ran through, calling finish is left to it. A missing object, a missing component
    // or a failed InitArea ends below instead, so CheckInitComplete still turns true.
    if (recentDecorationArea && Safely("area", [&] { recentDecorationArea->InitArea(finish); }))
        return;
    Log::Warning("The map goes on without {0}: {1}", answer.GetAddress(), answer.GetError());
    finish();
}

void MapDecorationBGPanel::LoadStories() const {
    StoryDialogueManager::Instance().LoadChapter(DecorationModel::Instance().DecorationAreaID());
}

// So that it is not broad day here and night on the board.
void MapDecorationBGPanel::FollowTheme() {
    const std::string theme = MergeBoardBackgroundLoader::GetTheme(TimeUtil::Now());
    const bool isNight = theme == MergeBoardBackgroundLoader::Night;
    const std::string picture = "MapSeason_" + theme;
    // The night layer belongs to the panel and can be set before an area is there. The season and
    // the sun belong to the area, hence the return in between.
    ShowIf(isNight, *nightImage, picture);
    if (!recentDecorationArea) return;
    ShowIf(!isNight, *recentDecorationArea->season, picture);
    if (recentDecorationArea->sun) recentDecorationArea->sun->SetActive(!isNight);
}

void MapDecorationBGPanel::SetDecorationAreaVisibility(bool isVisible) {
    const UIForm* front = UIGroup::TopForm(UIFormType::CenterUI);
    // A call with false hides the area if the top form of CenterUI fills the screen or if there is
    // no such form. Behind a smaller menu the area stays on.
    decorationAreaRoot->SetActive(isVisible || (front && !front->IsFullScreen()));
}

// ---- A step

void MapDecorationBGPanel::FirstTimeDecorate(int position, Action<> played) {
    // Without an area the action runs before this method returns, so the caller must be ready for
    // it at the time of the call.
    if (!recentDecorationArea) return played();
    recentDecorationArea->FirstTimeDecorate(position, std::move(played));
}

void MapDecorationBGPanel::PlayExtraDecorateAnim(int position, Action<> played) {
    if (!recentDecorationArea) return played();
    recentDecorationArea->PlayExtraDecorateAnim(position, std::move(played));
}

// The copies play by themselves as they are switched on.
void MapDecorationBGPanel::PlayDecorationToolsAndSmokeAnim(const Places& saws,
                                                           const Places& hammers,
                                                           const Places& smoke,
                                                           Action<> onFinished) {
    // Copies from the step before are cleared here, at the start of the next one; this method does
    // not remove its own when the time is up.
    GameUtility::DestroyAllChild(*decorateBgEffectRoot);
    const auto play = [this](const SceneObject& sample, const Places& places) {
        for (const Ref<Transform>& place : places) {
            SceneObject& copy = sample.Copy(decorateBgEffectRoot.Get());
            // The place is set before the copy is switched on, because that starts it playing.
            copy.GetTransform().SetPosition(place->GetPosition());
            copy.SetActive(true);
        }
    };
    play(*smokeParticle, smoke);
    play(*sawSkeletonAnim, saws);
    play(*hammerSkeletonAnim, hammers);
    SoundExtension::PlayAudio("SFX_DecorationTools");
    // The end comes from the clock, not from the animations: even three empty lists take the full
    // 2.5 seconds.
    GameManager::Task->AddDelayTriggerTask(ToolSeconds, std::move(onFinished));
}
