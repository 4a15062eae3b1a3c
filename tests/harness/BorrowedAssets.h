// The real assets in a folder of their own, where the content can be changed between two starts of a
// game: damaged, or as another version of the game has it.
//
//   BorrowedAssets assets;
//   GameRun::Settings with;
//   with.assets = assets.folder;
//   ...
//   assets.Change<DTDecorateArea>([](DTDecorateArea& table) { table.decorateArea.resize(2); });
#pragma once

#include <filesystem>
#include <functional>
#include <string>

#include "tables/DataTable.h"

class BorrowedAssets {
public:
    BorrowedAssets();
    ~BorrowedAssets();
    BorrowedAssets(const BorrowedAssets&) = delete;
    BorrowedAssets& operator=(const BorrowedAssets&) = delete;

    // Puts other bytes into the place of an asset: "MemoryPack/DTMail.bytes".
    void Replace(const std::filesystem::path& name, const std::string& bytes) const;
    void Restore(const std::filesystem::path& name) const;

    // Changes the record of a table; it may have been changed already.
    void Change(const TableKind& table, const std::function<void(void* record)>& change) const;
    template <class Table, class Edit>
    void Change(Edit edit) const {
        Change(TableKind::Of<Table>(), [&](void* record) { edit(*static_cast<Table*>(record)); });
    }

    std::filesystem::path folder;

private:
    const std::filesystem::path real;
};
