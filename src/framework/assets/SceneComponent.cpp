/*
 * Swaps the loaded layout in two stages: download what is lacking, then instantiate it. The new
 * one waits in `loading`, and Enter releases the old scene only after it has succeeded, so a
 * failure leaves the old scene standing. A new load first drops the one under way.
 */
#include "framework/assets/SceneComponent.h"

#include "engine/scene/Scene.h"
#include "engine/scene/SceneObject.h"

void SceneComponent::LoadSceneAsync(const std::string& name, Action<bool> loaded) {
    Assets::CancelDownload(download);
    loading.Release();
    percentComplete = 0;
    download = Assets::Download(
        {name}, On(this, [=, this](const DownloadProgress& progress) {
            if (progress.failed) return loaded(false);
            // 512 of 2048 bytes give 0.25; a total of 0 leaves the figure alone, as it cannot be
            // divided by.
            if (progress.total > 0)
                percentComplete =
                    static_cast<float>(progress.bytes) / static_cast<float>(progress.total);
            if (!progress.done) return;
            loading = Assets::Instantiate(name, nullptr,
                                          On(this, [=, this](AssetRequest) { Enter(loaded); }));
        }));
}

void SceneComponent::Enter(const Action<bool>& loaded) {
    if (!loading.Succeeded()) return loaded(false);
    scene.Release();
    scene = std::exchange(loading, {});
    percentComplete = 1;
    loaded(true);
}

std::string SceneComponent::ActiveSceneName() const {
    return scene.IsValid() ? scene.GetAddress() : Scene::Root().GetName();
}
