/*
 * Holds an exclusive flock on the folder's open descriptor until the destructor closes it.
 */
#include "engine/services/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>
#include <stdexcept>

FolderLock::FolderLock(const std::string& folder)
    : descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)) {
    if (descriptor < 0 || flock(descriptor, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
    // The destructor does not run after a throwing constructor, so the descriptor is closed here.
    close(descriptor);
    throw std::runtime_error("another copy of the game is running on " + folder);
}

FolderLock::~FolderLock() {
    if (descriptor >= 0) close(descriptor);
}
