// What the orders want against what there is. Plain answers: nobody wants anything.
#pragma once

class PropGraph {
public:
    void AddSupply(int /*propID*/, int /*count*/) {}
    bool IsInShortage(int /*propID*/) { return false; }
};
