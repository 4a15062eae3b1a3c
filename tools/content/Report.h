// What is wrong in the content, one line each, as compilers say it:
//   content/art/props.art:12: no icon is called "cofee"
#pragma once

#include <mutex>
#include <string>
#include <vector>

namespace content {

// Where a designer finds what a message is about.
struct Place {
    std::string file;
    int line = 0;
    std::string cell;  // column of a sheet, node of a layout; mostly empty
};

class Report {
public:
    // Something that keeps an asset from being made. May be called from several threads.
    void Error(const Place& place, const std::string& text);
    // Something that a designer should know, though the asset is made.
    void Warning(const Place& place, const std::string& text);
    void Note(const std::string& text);

    int Errors() const;
    // Whether a file of that folder ("tables") has an error.
    bool HasErrorIn(const std::string& folder) const;
    // Every line said so far, in order; none is said twice.
    std::vector<std::string> Lines() const;
    // Keeps the lines to itself; tests read them from Lines().
    void Silence() { silent = true; }

private:
    void Say(const Place& place, const char* kind, const std::string& text);

    mutable std::mutex lock;
    std::vector<std::string> lines;
    std::vector<std::string> faultyFiles;  // one for each error
    bool silent = false;
};

}  // namespace content
