/*
 * Builds a temporary folder that mirrors the real assets with links, so that a test can swap
 * single files while the originals stay as they are. The constructor makes the mirror and the
 * destructor removes it. Change reads a table's record, lets the caller edit it and hands the new
 * bytes to Replace.
 */
#include "tests/harness/BorrowedAssets.h"

#include <fstream>
#include <iterator>

#include "engine/data/RecordBinary.h"
#include "engine/frame/Device.h"

namespace fs = std::filesystem;

namespace {
// The orders' sequence is read as a table is, but from a place of its own.
fs::path FileOf(const TableKind& table) {
    const std::string place = table.name == "DTMergeTaskGraph" ? "MergeTaskGraphMP" : "MemoryPack";
    return fs::path(place) / (table.name + ".bytes");
}
}  // namespace

BorrowedAssets::BorrowedAssets() : real(fs::absolute(Device::AssetFolder())) {
    std::string name = (fs::temp_directory_path() / "assets-XXXXXX").string();
    // mkdtemp writes a unique ending over the six X in the string itself, so the name can be used
    // only after this call.
    if (!mkdtemp(name.data())) throw std::runtime_error("no folder for borrowed assets");
    folder = name;
    // Links to each file: the game does not look into linked folders.
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(real)) {
        const fs::path borrowed = folder / entry.path().lexically_relative(real);
        if (entry.is_directory())
            fs::create_directory(borrowed);
        else
            fs::create_symlink(entry.path(), borrowed);
    }
}

BorrowedAssets::~BorrowedAssets() {
    // Removes the links, not what they point to. A failure is swallowed, since a destructor must
    // not throw.
    std::error_code ignored;
    fs::remove_all(folder, ignored);
}

void BorrowedAssets::Replace(const fs::path& name, const std::string& bytes) const {
    // The link has to go first: writing through it would overwrite the real asset.
    fs::remove(folder / name);
    std::ofstream(folder / name, std::ios::binary) << bytes;
}

void BorrowedAssets::Restore(const fs::path& name) const {
    fs::remove(folder / name);
    fs::create_symlink(real / name, folder / name);
}

void BorrowedAssets::Change(const TableKind& table,
                            const std::function<void(void* record)>& change) const {
    // Reads from the borrowed folder, not the real one, so several changes to one table add up.
    std::ifstream in(folder / FileOf(table), std::ios::binary);
    const std::string bytes{std::istreambuf_iterator<char>(in), {}};
    const std::shared_ptr<void> record = table.newRecord();
    if (!RecordBinary::Read(table.fields(), record.get(), bytes))
        throw std::runtime_error("there is no table " + table.name);
    change(record.get());
    Replace(FileOf(table), RecordBinary::Write(table.fields(), record.get()));
}
