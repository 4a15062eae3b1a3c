#include "merge/board/BoardProps.h"

#include "merge/props/PropLogic.h"

void BoardProps::Add(PropLogic& prop) {
    props[&prop] = &prop;
}

bool BoardProps::Remove(PropLogic& prop) {
    const bool isMember = Contains(prop);
    props.erase(&prop);
    return isMember;
}

// The pool may have handed out the same memory for another prop meanwhile.
bool BoardProps::Contains(PropLogic& prop) const {
    const Ref<PropLogic>* found = props.Find(&prop);
    return found && *found;
}

PropList BoardProps::All() const {
    PropList all;
    all.reserve(props.size());
    for (auto& [place, prop] : props)
        if (prop) all.push_back(prop);
    return all;
}
