// Whether assets can be loaded from what is on the device.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace AssetAddressUtils {
// False for one that is being downloaded, however much of it is here, and for one known nowhere.
bool IsReadyToLoad(const std::string& address);
bool AreAllReadyToLoad(const std::vector<std::string>& addresses);
bool AreDecorationAreaAssetsReady(const std::string& area, const std::string& decorationObjects);
bool ExistsInCatalog(const std::string& address);
// False for one that has to be downloaded, or is on its way. One known nowhere counts as had; its
// size is -1, that of all others 0.
bool IsHaveAsset(const std::string& address);
bool IsHaveAsset(const std::string& address, std::int64_t& size);
// The same by another name.
inline bool IsHaveAssetSync(const std::string& address) {
    return IsHaveAsset(address);
}
inline bool IsHaveAssetSync(const std::string& address, std::int64_t& size) {
    return IsHaveAsset(address, size);
}
// Those that a download would bring, each once: neither here nor on their way.
std::vector<std::string> GetNeedDownLoadAssets(const std::vector<std::string>& addresses);
}  // namespace AssetAddressUtils
