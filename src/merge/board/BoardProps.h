// The props of one board. Their order decides which prop "the first" is: a new one takes the place
// that was freed last, else the end.
#pragma once

#include <vector>

#include "engine/base/Ref.h"
#include "engine/base/SlotMap.h"

class PropLogic;

// Handles: a prop may be released while one walks over them.
using PropList = std::vector<Ref<PropLogic>>;

class BoardProps {
public:
    void Add(PropLogic& prop);
    // False when it was no member.
    bool Remove(PropLogic& prop);
    bool Contains(PropLogic& prop) const;
    // Those that live.
    PropList All() const;

private:
    SlotMap<PropLogic*, Ref<PropLogic>> props;
};
