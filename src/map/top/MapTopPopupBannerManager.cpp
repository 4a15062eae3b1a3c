/*
 * Shows queued banners in turn, with the front of the queue as the current one until it finishes.
 * A banner's asset is loaded on first use, kept under its name and shown again from there.
 * Finishing a banner removes its task and starts the next, so a banner that never calls
 * OnAnimFinish holds up all behind it.
 */
#include "map/top/MapTopPopupBannerManager.h"

#include "engine/assets/Assets.h"
#include "engine/base/Guard.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"

FIELDS_OF(MapTopPopupBannerManager, bannerRoot)

namespace {
constexpr float AboveTheScreen = 600;
}

void MapTopPopupBanner::OnAnimFinish() {
    GetObject().SetActive(false);
    if (MapTopPopupBannerManager::Instance) MapTopPopupBannerManager::Instance->RemoveTask();
}

Tween MapTopPopupBanner::SlideIn(const Component& banner) {
    banner.GetTransform().SetLocalPosition({0, AboveTheScreen});
    return Motion::MoveLocalY(banner, 0, 0.5f).Ease(Ease::OutBack);
}

Tween MapTopPopupBanner::SlideOut(const Component& banner) {
    return Motion::MoveLocalY(banner, AboveTheScreen, 0.3f).Ease(Ease::InBack);
}

void MapTopPopupBannerManager::AddTask(MapTopPopupBannerTask task) {
    mapTopPopupBannerTaskQueue.push_back(std::move(task));
    if (!isBusy) ShowNextBanner();
}

void MapTopPopupBannerManager::RemoveTask() {
    if (mapTopPopupBannerTaskQueue.empty()) return;
    mapTopPopupBannerTaskQueue.pop_front();
    ShowNextBanner();
}

void MapTopPopupBannerManager::NotifyMapReady() {
    mapReady = true;
    if (!isBusy) ShowNextBanner();
}

void MapTopPopupBannerManager::ShowNextBanner() {
    // Also ends the busy state when the map is not ready; the waiting tasks stay queued for
    // NotifyMapReady.
    isBusy = mapReady && !mapTopPopupBannerTaskQueue.empty();
    if (!isBusy) return;

    // A copy, because a banner that finishes within OnInit pops this task from the queue while its
    // data is still in use.
    const MapTopPopupBannerTask task = mapTopPopupBannerTaskQueue.front();
    const Ref<MapTopPopupBanner> banner = availableBannerDictionary[task.assetName];
    if (!banner) {
        Assets::Instantiate(task.assetName, bannerRoot.Get(),
                            On(this, &MapTopPopupBannerManager::OnBannerLoaded));
    } else {
        banner->GetObject().SetActive(true);
        if (!Safely(task.assetName, [&] { banner->OnInit(task.taskData); })) banner->OnAnimFinish();
    }
}

void MapTopPopupBannerManager::OnBannerLoaded(const AssetRequest& answer) {
    SceneObject* object = answer.GetObject();
    if (object) object->SetActive(false);
    auto* banner = object ? object->Find<MapTopPopupBanner>() : nullptr;
    // A failed load drops its task, so the next banner gets its turn.
    if (!banner || mapTopPopupBannerTaskQueue.empty()) return RemoveTask();

    availableBannerDictionary[mapTopPopupBannerTaskQueue.front().assetName] = banner;
    // Goes through the map check again: if the map left during loading, the banner stays hidden
    // and its task stays first.
    ShowNextBanner();
}
