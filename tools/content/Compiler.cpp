/*
 * Decides which assets must be made again, makes them on several threads and clears away those
 * that nothing makes any more. Steps hand jobs to Run, which compares each fingerprint with the
 * record read from the last run and collects the results in a second record. Finish compares the
 * two records, so it must come after the last step. Output puts each asset in place by renaming a
 * finished file, and errors gathered in the Report decide whether old assets may be removed.
 */
#include "Compiler.h"

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <fstream>
#include <sstream>
#include <thread>

#include "Phrase.h"

namespace fs = std::filesystem;

namespace content {

namespace {
constexpr const char* PAST_FILE = ".compiled";
}

std::string ReadWhole(const fs::path& file) {
    std::ifstream in(file, std::ios::binary);
    if (!in) throw std::runtime_error("cannot read " + file.string());
    std::ostringstream text;
    text << in.rdbuf();
    return std::move(text).str();
}

// Threads draw their next index from one shared counter, so each index is taken once and a slow
// item does not hold up the others. An exception does not stop the remaining items; if several are
// thrown, the one stored last is thrown again after the joins.
void InParallel(std::size_t count, const std::function<void(std::size_t)>& each) {
    std::atomic<std::size_t> next = 0;
    std::exception_ptr failure;
    std::mutex lock;
    const auto work = [&] {
        for (std::size_t i = next++; i < count; i = next++) {
            try {
                each(i);
            } catch (...) {
                // An exception that left a thread's function would end the whole program, so it is
                // carried over to the caller.
                std::lock_guard guard(lock);
                failure = std::current_exception();
            }
        }
    };
    // The calling thread works too, so the loop below starts at 1: 3 items on 8 cores give two
    // extra threads. If the core count is unknown and comes back as 0, the caller does everything
    // alone.
    const std::size_t hands = std::min<std::size_t>(count, std::thread::hardware_concurrency());
    std::vector<std::thread> others;
    for (std::size_t i = 1; i < hands; ++i) others.emplace_back(work);
    work();
    for (std::thread& other : others) other.join();
    if (failure) std::rethrow_exception(failure);
}

Fingerprint& Fingerprint::Add(std::string_view bytes) {
    const auto mix = [this](unsigned char byte) { hash = (hash ^ byte) * 1099511628211u; };
    for (char byte : bytes) mix(static_cast<unsigned char>(byte));
    // The length follows the bytes, so that Add("ab").Add("c") and Add("a").Add("bc") mix
    // different sequences.
    for (std::size_t size = bytes.size(), i = 0; i < 8; ++i, size >>= 8) mix(size & 255);
    return *this;
}

Fingerprint& Fingerprint::AddIdentity(const fs::path& file) {
    std::error_code missing;
    const auto size = fs::file_size(file, missing);
    // An absent file has a mark of its own, so the fingerprint changes when the file appears.
    if (missing) return Add("missing");
    const auto time = fs::last_write_time(file).time_since_epoch().count();
    return Add(std::to_string(size) + "/" + std::to_string(time));
}

std::string Fingerprint::Text() const {
    // Sixteen hexadecimal digits, padded with zeros, and the closing null.
    char text[17];
    std::snprintf(text, sizeof text, "%016llx", static_cast<unsigned long long>(hash));
    return text;
}

void Output::Write(const std::string& name, std::string_view bytes) {
    WriteFile(name, [&](const fs::path& path) {
        std::ofstream out(path, std::ios::binary);
        out.write(bytes.data(), static_cast<std::streamsize>(bytes.size()));
        // Closing flushes what is still buffered, so the check after it also catches a failure of
        // the last write.
        out.close();
        if (!out) throw std::runtime_error("cannot write " + path.string());
    });
}

// If `fill` throws, an older asset stays untouched under its name, and the new one is not listed
// because the name is added after the rename.
void Output::WriteFile(const std::string& name, const std::function<void(const fs::path&)>& fill) {
    const fs::path target = assets / name;
    fs::create_directories(target.parent_path());
    const fs::path unfinished = target.string() + ".new";
    fill(unfinished);
    fs::rename(unfinished, target);
    names.push_back(name);
}

Compiler::Compiler(fs::path source, fs::path assets, bool checkOnly, Report& report)
    : source(fs::absolute(source).lexically_normal()),
      assets(fs::absolute(assets).lexically_normal()),
      checkOnly(checkOnly),
      report(report) {
    // A path such as "content/" ends in an empty file name. Without this, parent_path() would give
    // the source folder itself, and Package and NameOf would start one level too deep.
    if (!this->source.has_filename()) this->source = this->source.parent_path();
    ReadPast();
}

fs::path Compiler::Package(std::string_view name) const {
    return source.parent_path() / "node_modules" / name;
}

std::vector<fs::path> Compiler::Files(std::string_view folder, std::string_view ending) const {
    std::vector<fs::path> files;
    if (!fs::is_directory(source / folder)) return files;
    for (const auto& entry : fs::recursive_directory_iterator(source / folder)) {
        if (entry.is_regular_file() && entry.path().extension() == ending) {
            files.push_back(entry.path());
        }
    }
    // Directory iteration has no set order; sorting gives the steps the same order in each run.
    std::ranges::sort(files);
    return files;
}

std::string Compiler::NameOf(const fs::path& file) const {
    return file.lexically_relative(source.parent_path()).generic_string();
}

bool Compiler::IsUpToDate(const Job& job) const {
    const auto last = past.find(job.name);
    if (last == past.end() || last->second.fingerprint != job.from.Text()) return false;
    // An asset that was deleted by hand also makes its job due, though the fingerprint still
    // matches.
    return std::ranges::all_of(last->second.outputs,
                               [&](const std::string& name) { return fs::exists(assets / name); });
}

void Compiler::Run(std::vector<Job> jobs) {
    if (checkOnly) return;
    std::vector<Job> due;
    for (Job& job : jobs) {
        if (IsUpToDate(job)) {
            present[job.name] = past[job.name];
        } else {
            due.push_back(std::move(job));
        }
    }
    std::mutex lock;
    InParallel(due.size(), [&](std::size_t i) {
        // `due` no longer changes once the threads run, so this reference holds without the lock.
        // The lock below covers just the shared record and counter, which lets the jobs themselves
        // overlap.
        const Job& job = due[i];
        const int errorsBefore = report.Errors();
        Output output(assets);
        std::string fingerprint = job.from.Text();
        try {
            job.make(output);
        } catch (const std::exception& error) {
            report.Error({job.name, 0, {}}, error.what());
        }
        // Errors of a neighbour count too: at worst a good job runs once more.
        if (report.Errors() != errorsBefore) fingerprint = "unfinished";
        std::lock_guard guard(lock);
        present[job.name] = {fingerprint, output.Names()};
        ++made;
    });
}

void Compiler::Finish() {
    // When only checking, Run has recorded nothing, so going on would take every past asset for
    // abandoned and delete it.
    if (checkOnly) return;
    std::vector<std::string> kept;
    for (const auto& [name, job] : present) {
        kept.insert(kept.end(), job.outputs.begin(), job.outputs.end());
    }
    // Sorted for the binary search below. The search goes by asset, not by job, so an asset that
    // has moved to another job is kept.
    std::ranges::sort(kept);
    // With errors about, a job may be missing only because its recipe could not be read.
    if (report.Errors() == 0) {
        for (const auto& [name, job] : past) {
            for (const std::string& output : job.outputs) {
                std::error_code ignored;
                if (!std::ranges::binary_search(kept, output)) fs::remove(assets / output, ignored);
            }
        }
    } else {
        // Jobs that were not handed over stay on record for a later run to judge; try_emplace
        // leaves the entries of this run as they are.
        for (const auto& [name, job] : past) present.try_emplace(name, job);
    }
    WritePast();
}

// Each line holds a job's name, its fingerprint and its assets, separated by tabs. Without the
// file the record stays empty and every job is due.
void Compiler::ReadPast() {
    std::ifstream in(assets / PAST_FILE);
    for (std::string line; std::getline(in, line);) {
        const auto cells = Split(line, '\t');
        if (cells.size() < 2) continue;
        Past& job = past[std::string(cells[0])];
        job.fingerprint = cells[1];
        job.outputs.assign(cells.begin() + 2, cells.end());
    }
}

void Compiler::WritePast() const {
    std::string text;
    for (const auto& [name, job] : present) {
        text += name + "\t" + job.fingerprint;
        for (const std::string& output : job.outputs) text += "\t" + output;
        text += "\n";
    }
    std::error_code missing;
    // The map keeps jobs sorted by name, so equal records give equal text, and an unchanged file
    // is not written again. Comparing sizes first often saves reading it.
    if (fs::file_size(assets / PAST_FILE, missing) == text.size() && !missing &&
        ReadWhole(assets / PAST_FILE) == text) {
        return;
    }
    Output(assets).Write(PAST_FILE, text);
}

bool CompileContent(const fs::path& source, const fs::path& assets, bool checkOnly,
                    Report& report) {
    if (!fs::is_directory(source)) {
        report.Error({source.string(), 0, {}}, "there is no such folder");
        return false;
    }
    Compiler compiler(source, assets, checkOnly, report);
    for (const Step& step : Steps()) {
        try {
            step.run(compiler);
        } catch (const std::exception& error) {
            // A step that throws becomes an error and the next steps still run, so one pass
            // reports as much as it can. The error also keeps Finish from removing assets.
            report.Error({step.name, 0, {}}, error.what());
        }
    }
    compiler.Finish();
    return report.Errors() == 0;
}

}  // namespace content
