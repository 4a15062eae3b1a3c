// The atlases that stand for placeholders in tables ("Dynamic_CBAtlas"). Without events: none does.
#pragma once

#include <string>

#include "framework/assets/DynamicAtlasKey.h"
#include "framework/core/Front.h"

class DynamicAtlases : public Front<DynamicAtlases> {
public:
    // The real name of an atlas that a table names. `key` belongs to the row, which keeps what was
    // found out; an ordinary atlas has its own name.
    virtual std::string Resolve(const std::string& atlas, DynamicAtlasKey& /*key*/) {
        return atlas;
    }
};
