// A plain bag of untyped values.
#pragma once

#include <utility>

#include "engine/base/Value.h"

// Create takes the given values over by move and Add appends to them; Data returns a reference, so
// it shows later additions, too.
class StoreData {
public:
    static StoreData Create(Values values = {}) {
        StoreData bag;
        bag.data = std::move(values);
        return bag;
    }
    const Values& Data() const { return data; }
    void Add(Value value) { data.push_back(std::move(value)); }
    void Clear() { data.clear(); }

private:
    Values data;
};
