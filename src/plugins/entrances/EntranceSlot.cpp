/*
 * Holds at most one entrance object and takes it through empty, loading, shown and hidden. Show
 * starts a request that ends in Arrive, Hide keeps a loaded object for reuse, and Release returns
 * to empty from any state.
 */
#include "plugins/entrances/EntranceSlot.h"

#include "engine/scene/SceneObject.h"
#include "framework/core/Log.h"

void EntranceSlot::Show(const std::string& assetName, SceneObject& column) {
    const bool isSame = name == assetName;
    if (isSame && isLoading) return;
    if (isSame && control) {
        control->GetObject().SetActive(true);
        return control->OnReopen();
    }
    // Must come before `name` is set, because Release clears it along with the old object and
    // request.
    Release();
    name = assetName;
    SetLoading(true);
    request = Assets::Instantiate(assetName, &column, On(this, &EntranceSlot::Arrive));
}

void EntranceSlot::Arrive(const AssetRequest& answer) {
    SetLoading(false);
    if (!answer.Succeeded()) {
        Log::Error("Load entrance {0} failed: {1}", name, answer.GetError());
        return Release();
    }
    control = answer.GetObject()->Find<GeneralBehaviourControl>();
    if (!control) {
        Log::Error("{0} must contain a GeneralBehaviourControl component.", name);
        return Release();
    }
    control->GetTransform().SetLocalPosition({0, 0});
    control->OnInit();
    whenLoaded();
}

bool EntranceSlot::Hide() {
    // A load under way is given up rather than hidden; with `name` cleared, the next Show starts
    // afresh.
    if (isLoading) Release();
    if (!control || !control->GetObject().IsActiveSelf()) return false;
    control->GetObject().SetActive(false);
    return true;
}

void EntranceSlot::Release() {
    SetLoading(false);
    if (control) {
        control->GetObject().SetActive(false);
        Safely(name, [&] { control->OnRelease(); });
    }
    control = nullptr;
    request.Release();
    name.clear();
}

bool EntranceSlot::IsShown() const {
    return control && control->GetObject().IsActive();
}

void EntranceSlot::OnUpdate(float elapseSeconds, float realElapseSeconds) {
    if (control) control->OnUpdate(elapseSeconds, realElapseSeconds);
}

void EntranceSlot::SetLoading(bool on) {
    // Reports changes only, so the Release after a failed Arrive does not announce the end of
    // loading a second time.
    if (std::exchange(isLoading, on) != on) whenLoading(on);
}
