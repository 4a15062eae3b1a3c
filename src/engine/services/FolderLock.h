// Keeps a second copy of the game out of a data folder: two of them would overwrite each other's
// save. The lock ends with the process, however that ends.
#pragma once

#include <string>

class FolderLock {
public:
    // Throws when another copy holds the folder. A folder that cannot be opened is not locked.
    explicit FolderLock(const std::string& folder);
    ~FolderLock();
    FolderLock(const FolderLock&) = delete;

private:
    int descriptor;
};
