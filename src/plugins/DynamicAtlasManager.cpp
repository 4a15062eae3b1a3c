/*
 * Turns placeholder atlas names into real ones by asking the registered behaviours. Resolve parses
 * a name into a key, and GetDynamicAtlas looks that key up in a map filled on first use. Answers
 * stay cached until the map is prepared again or one key is reset.
 */
#include "plugins/DynamicAtlasManager.h"

#include "plugins/CustomContentBehaviourCollection.h"
#include "plugins/RewardBehaviours.h"

namespace {
const std::vector<DynamicAtlasBehaviour*>& Behaviours() {
    return CustomContentBehaviourCollection::Instance().GetBehaviourSet<DynamicAtlasBehaviour>();
}

// "Dynamic_CBAtlas" is CBAtlas.
DynamicAtlasKey KeyOf(const std::string& atlas) {
    constexpr std::string_view mark = "Dynamic_";
    if (!atlas.starts_with(mark)) return DynamicAtlasKey::None;
    // "Dynamic_CBAtlas" leaves "CBAtlas" to look up; a name that matches no key gives None, and
    // Resolve then returns the atlas unchanged.
    const auto key = EnumFromName<DynamicAtlasKey>(atlas.substr(mark.size()));
    return key && *key != DynamicAtlasKey::Unknown ? *key : DynamicAtlasKey::None;
}
}  // namespace

std::string DynamicAtlasManager::Resolve(const std::string& atlas, DynamicAtlasKey& key) {
    // The caller keeps `key`, so later calls with it skip the parsing.
    if (key == DynamicAtlasKey::Unknown) key = KeyOf(atlas);
    return key == DynamicAtlasKey::None ? atlas : GetDynamicAtlas(key);
}

void DynamicAtlasManager::PrepareDynamicAtlasDictionary() {
    isPrepared = true;
    dynamicAtlasDictionary.clear();
    for (auto* behaviour : Behaviours())
        dynamicAtlasDictionary[behaviour->key] = behaviour->dynamicAtlasGetter();
}

void DynamicAtlasManager::ResetDynamicAtlasCache(DynamicAtlasKey key) {
    if (!isPrepared) return;
    for (auto* behaviour : Behaviours())
        if (behaviour->key == key) dynamicAtlasDictionary[key] = behaviour->dynamicAtlasGetter();
}

std::string DynamicAtlasManager::GetDynamicAtlas(DynamicAtlasKey key) {
    if (!isPrepared) PrepareDynamicAtlasDictionary();
    const auto found = dynamicAtlasDictionary.find(key);
    return found == dynamicAtlasDictionary.end() ? "" : found->second;
}
