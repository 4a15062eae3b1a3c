// The area behind the map's buttons. It follows the area that the player works on or looks at, and
// is ready when that has loaded or has failed to.
#pragma once

#include "engine/assets/Assets.h"
#include "ui/forms/UIForm.h"

class DecorationArea;
class Image;

class MapDecorationBGPanel : public UIForm {
public:
    using Places = std::vector<Ref<Transform>>;

    Ref<SceneObject> decorationAreaRoot, decorateBgEffectRoot;
    Ref<Image> nightImage;  // darkens all of the screen
    Ref<SceneObject> sawSkeletonAnim, hammerSkeletonAnim, smokeParticle;  // templates
    HAS_FIELDS

    MapDecorationBGPanel() { UIType = UIFormType::BgUI; }
    static MapDecorationBGPanel* Find();  // null before the map is there
    // For a cover that waits for the area.
    static Action<bool&> AreaIsLoaded();

    void OnInit(UIGroup* group, const Action<>& ready, const Value& userData) override;
    bool CheckInitComplete() override { return initAreaFinished; }
    bool IsAutoRelease() const override { return false; }
    void OnShow(const ShowAction& shown, const Value& userData) override;
    void OnUpdate(float elapseSeconds, float realElapseSeconds) override;
    void OnRelease() override;

    // Loads the area anew; the one that is shown stays until then.
    void ChangeDecorationArea();
    DecorationArea* GetArea() const { return recentDecorationArea.Get(); }
    // It is hidden only behind a full screen.
    void SetDecorationAreaVisibility(bool isVisible);

    // Each always runs its action, also without an area.
    void FirstTimeDecorate(int position, Action<> played);
    void PlayExtraDecorateAnim(int position, Action<> played);
    void PlayDecorationToolsAndSmokeAnim(const Places& saws, const Places& hammers,
                                         const Places& smoke, Action<> onFinished);

private:
    void FollowTheme();
    void OnAreaLoaded(const AssetRequest& answer);
    void LoadStories() const;

    Ref<DecorationArea> recentDecorationArea;
    AssetRequest shownArea, comingArea;
    std::string lastTheme;
    bool initAreaFinished = false;
};
