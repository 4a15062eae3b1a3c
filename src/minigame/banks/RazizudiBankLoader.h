// Loads a bank's file once a run. A bank that failed stays failed until the next start.
#pragma once

#include <string>
#include <vector>

#include "engine/base/Action.h"

class AssetRequest;

class RazizudiBankLoader {
public:
    virtual ~RazizudiBankLoader() = default;

    // `onComplete` hears whether the bank is ready; at once when that is known already.
    void PreloadAsync(Action<bool> onComplete);
    void EnsureLoaded() { PreloadAsync({}); }
    bool IsReady() const { return state == State::Loaded; }
    bool IsLoading() const { return state == State::Loading; }
    void RequireReady() const;  // throws unless it is

protected:
    // `title` names the bank in messages.
    RazizudiBankLoader(std::string assetName, std::string title)
        : assetName(std::move(assetName)), title(std::move(title)) {}
    // Takes the file's content. Logs and answers false, or throws, when that is of no use.
    virtual bool Parse(const std::string& bytes) = 0;

private:
    enum class State { NotLoaded, Loading, Loaded, Failed };

    void OnLoadCompleted(AssetRequest request);
    bool TryParseLoadedAsset(const AssetRequest& request);

    const std::string assetName, title;
    State state = State::NotLoaded;
    std::vector<Action<bool>> pendingCallbacks;
    Living loading;  // owns the answer that is under way
};
