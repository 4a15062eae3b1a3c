// Some board events show their props in other art each time. Tables then name a placeholder atlas
// ("Dynamic_CBAtlas"), for which the event says the real one; see DynamicAtlasBehaviour.
#pragma once

#include <map>
#include <string>

#include "framework/core/Singleton.h"
#include "tables/fronts/DynamicAtlases.h"

class DynamicAtlasManager : public DynamicAtlases, public Singleton<DynamicAtlasManager> {
public:
    std::string Resolve(const std::string& atlas, DynamicAtlasKey& key) override;

    // Asks all events, or the one that has begun a new run.
    void PrepareDynamicAtlasDictionary();
    void ResetDynamicAtlasCache(DynamicAtlasKey key);
    // Empty when no event stands for that key.
    std::string GetDynamicAtlas(DynamicAtlasKey key);

private:
    bool isPrepared = false;
    std::map<DynamicAtlasKey, std::string> dynamicAtlasDictionary;
};
