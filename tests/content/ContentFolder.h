// A content folder of its own for a test, with the assets compiled from it.
#pragma once

#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <fstream>
#include <string>
#include <vector>

#include "tools/content/Compiler.h"

// Gives a test a directory of its own under the system's temporary one, with a content tree to
// write and an assets tree that the compiler fills. The constructor empties it and puts in a
// palette; the test then writes its sources, and Compile turns them into assets and leaves its
// result in succeeded. The destructor removes the whole tree.
class ContentFolder : public testing::Test {
protected:
    ContentFolder() {
        const auto* test = testing::UnitTest::GetInstance()->current_test_info();
        // The process id keeps parallel runs apart. Parameterised tests have slashes in their
        // names, which would make nested folders if they stayed.
        std::string name = std::string(test->test_suite_name()) + test->name();
        for (char& c : name) c = std::isalnum(static_cast<unsigned char>(c)) ? c : '_';
        root = std::filesystem::temp_directory_path() / (name + std::to_string(getpid()));
        std::filesystem::remove_all(root);
        Write("art/palette.txt",
              "plate #fffaf0\ndark #5b3a29\nshadow #3e2618\nwhite #ffffff\nred #ff0000\n");
    }
    ~ContentFolder() override { std::filesystem::remove_all(root); }

    void Write(const std::string& name, const std::string& text) {
        const auto file = root / "content" / name;
        std::filesystem::create_directories(file.parent_path());
        // The stream is a temporary, so the file is closed and complete when this statement ends.
        std::ofstream(file, std::ios::binary) << text;
    }
    void Remove(const std::string& name) { std::filesystem::remove(root / "content" / name); }

    // What the compiler said, line by line.
    std::vector<std::string> Compile(bool checkOnly = false) {
        content::Report report;
        report.Silence();
        succeeded = content::CompileContent(root / "content", root / "assets", checkOnly, report);
        return report.Lines();
    }

    std::filesystem::path Asset(const std::string& name) const { return root / "assets" / name; }
    // Makes an asset look old, so that a new one can be told from it.
    void Age(const std::string& name) { std::filesystem::last_write_time(Asset(name), old); }
    // Compares with the exact time that Age sets, so an asset that was never aged counts as new.
    bool IsNew(const std::string& name) const {
        return std::filesystem::last_write_time(Asset(name)) != old;
    }

    std::filesystem::path root;
    bool succeeded = false;

private:
    const std::filesystem::file_time_type old =
        std::filesystem::file_time_type::clock::now() - std::chrono::hours(24);
};
