/*
 * Loads one asset for any number of callers and tells each of them whether it could be parsed.
 * Callers that come during the load wait in a list, and later ones get the settled answer at once.
 */
#include "minigame/banks/RazizudiBankLoader.h"

#include "engine/assets/Assets.h"
#include "framework/core/FrameworkError.h"
#include "framework/core/Log.h"

void RazizudiBankLoader::PreloadAsync(Action<bool> onComplete) {
    if (state == State::Loaded || state == State::Failed) return onComplete(IsReady());
    // Queued before the state is tested, so a caller that finds a load under way is still answered
    // by it.
    pendingCallbacks.push_back(std::move(onComplete));
    if (std::exchange(state, State::Loading) == State::Loading) return;
    Assets::Load(AssetKind::Bytes, assetName,
                 On(loading, [this](AssetRequest request) { OnLoadCompleted(request); }));
}

void RazizudiBankLoader::RequireReady() const {
    if (!IsReady()) throw FrameworkError(Format("Razizudi {0} is not ready.", title));
}

void RazizudiBankLoader::OnLoadCompleted(AssetRequest request) {
    // The state is settled before the callbacks run, so one that asks again is answered at once
    // and does not join the list.
    state = TryParseLoadedAsset(request) ? State::Loaded : State::Failed;
    request.Release();
    for (const Action<bool>& callback : std::exchange(pendingCallbacks, {}))
        Safely("bank callback", [&] { callback(IsReady()); });
}

bool RazizudiBankLoader::TryParseLoadedAsset(const AssetRequest& request) {
    const auto bytes = request.GetBytes();
    if (!request.Succeeded() || !bytes) {
        Log::Error("Razizudi: failed to load {0}", assetName);
        return false;
    }
    // An exception from Parse becomes a failed load, so the waiting callers still hear false.
    try {
        return Parse(*bytes);
    } catch (const std::exception& error) {
        Log::Error("Razizudi: parse {0} failed. {1}", title, error.what());
        return false;
    }
}
