// Some board events show their props in other art each time. Tables then name a placeholder atlas
// ("Dynamic_CBAtlas"), for which the event says the real one; see DynamicAtlasBehaviour.
#pragma once

#include <map>
#include <string>

#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/Singleton.h"

class DynamicAtlasManager : public Singleton<DynamicAtlasManager> {
public:
    // The real name of an atlas that a table names. `key` belongs to the row, which keeps what was
    // found out; an ordinary atlas has its own name.
    std::string Resolve(const std::string& atlas, DynamicAtlasKey& key);

    // Asks all events, or the one that has begun a new run.
    void PrepareDynamicAtlasDictionary();
    void ResetDynamicAtlasCache(DynamicAtlasKey key);
    // Empty when no event stands for that key.
    std::string GetDynamicAtlas(DynamicAtlasKey key);

private:
    bool isPrepared = false;
    std::map<DynamicAtlasKey, std::string> dynamicAtlasDictionary;
};
