/*
 * Answers whether an address can be loaded now, has to be fetched, or is known nowhere. The
 * answers combine the running downloads, the engine's own check and the catalogue. Addresses found
 * ready are remembered in one shared set, while a negative answer is worked out again each time,
 * so a finished download is noticed.
 */
#include "framework/assets/AssetAddressUtils.h"

#include <algorithm>
#include <unordered_set>

#include "engine/assets/Assets.h"
#include "engine/base/Lists.h"
#include "framework/assets/downloads/DownloadComponent.h"
#include "framework/core/Singleton.h"

namespace {
// Screens ask for the same few again and again, some in every frame.
struct ReadyAddresses : Singleton<ReadyAddresses> {
    std::unordered_set<std::string> cachedReadyKeys;
};

bool IsDownloading(const std::string& address) {
    // Before the download component exists, nothing counts as downloading.
    return GameManager::Download && GameManager::Download->IsDownloading(address);
}
}  // namespace

bool AssetAddressUtils::IsReadyToLoad(const std::string& address) {
    auto& ready = ReadyAddresses::Instance().cachedReadyKeys;
    if (ready.contains(address)) return true;
    if (IsDownloading(address) || !Assets::IsReady(address)) return false;
    ready.insert(address);
    return true;
}

bool AssetAddressUtils::AreAllReadyToLoad(const std::vector<std::string>& addresses) {
    // Stops at the first that is not ready; an empty list is ready.
    return std::ranges::all_of(addresses, &IsReadyToLoad);
}

bool AssetAddressUtils::AreDecorationAreaAssetsReady(const std::string& area,
                                                     const std::string& decorationObjects) {
    return IsReadyToLoad(area) && IsReadyToLoad(decorationObjects);
}

bool AssetAddressUtils::ExistsInCatalog(const std::string& address) {
    return Assets::Exists(address);
}

bool AssetAddressUtils::IsHaveAsset(const std::string& address, std::int64_t& size) {
    size = 0;
    if (IsDownloading(address)) return false;
    if (IsReadyToLoad(address)) return true;
    // Here the asset is neither ready nor on its way. If the catalogue knows it, it needs a
    // download; if not, the answer is true with size -1.
    if (ExistsInCatalog(address)) return false;
    size = -1;
    return true;
}
bool AssetAddressUtils::IsHaveAsset(const std::string& address) {
    std::int64_t size = 0;
    return IsHaveAsset(address, size);
}

std::vector<std::string> AssetAddressUtils::GetNeedDownLoadAssets(
    const std::vector<std::string>& addresses) {
    std::vector<std::string> missing;
    for (auto& address : addresses) {
        // An address that the catalogue lacks is left out, as no download could bring it.
        if (!IsDownloading(address) && !IsReadyToLoad(address) && ExistsInCatalog(address))
            AddOnce(missing, address);
    }
    return missing;
}
