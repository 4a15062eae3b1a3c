// Short banners over the map, one at a time and only once the map has come in:
//
//   if (auto* banners = MapTopPopupBannerManager::Instance.Get())
//       banners->AddTask({"PenguinContestPopupBanner", {score}});
#pragma once

#include <deque>
#include <map>
#include <string>

#include "engine/base/Value.h"
#include "engine/data/Fields.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Component.h"

class AssetRequest;

struct MapTopPopupBannerTask {
    std::string assetName;
    Values taskData;
};

// A banner slides in from OnInit on, and calls OnAnimFinish, which hides it, at the end.
class MapTopPopupBanner : public Component {
public:
    virtual void OnInit(const Values& /*taskData*/) {}
    void OnAnimFinish();

protected:
    // Takes the banner, or the part of it that moves, above the screen and down to its place.
    static Tween SlideIn(const Component& banner);
    static Tween SlideOut(const Component& banner);
};

class MapTopPopupBannerManager : public Component {
public:
    static inline Ref<MapTopPopupBannerManager> Instance;

    Ref<SceneObject> bannerRoot;
    HAS_FIELDS

    void WhenCreated() override { Instance = this; }

    void AddTask(MapTopPopupBannerTask task);
    // Ends the current banner and begins the next.
    void RemoveTask();
    // Until the map has come in again, banners that have not begun wait.
    void ResetMapReady() { mapReady = false; }
    void NotifyMapReady();
    // Whether a banner added now is shown at once.
    bool IsFree() const { return mapReady && !isBusy; }

private:
    void ShowNextBanner();
    void OnBannerLoaded(const AssetRequest& answer);

    std::deque<MapTopPopupBannerTask> mapTopPopupBannerTaskQueue;  // the first is current
    std::map<std::string, Ref<MapTopPopupBanner>> availableBannerDictionary;
    bool isBusy = false;
    bool mapReady = false;
};
