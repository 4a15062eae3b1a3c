/*
 * Fetches the files of a job one after another, from a web server or a folder. Start joins a
 * running job or makes one; FetchNext sends Fetch to a worker and, back on the main thread, goes
 * on to the next file or ends the job with Tell. Watch reports progress meanwhile. The list of
 * jobs is weak: the callbacks waiting in Answers are what keeps a job alive.
 */
#include "engine/assets/Downloads.h"

#include <atomic>
#include <fstream>

#include "engine/assets/FileHash.h"
#include "engine/draw/Pictures.h"
#include "engine/frame/Answers.h"
#include "engine/services/Http.h"

namespace fs = std::filesystem;

struct Downloads::Job {
    std::uint64_t id = 0;
    std::shared_ptr<AssetFiles> files;
    std::vector<RemoteFile> wanted;
    std::int64_t total = 0;

    // Written by the worker that fetches.
    std::atomic<std::int64_t> bytes{0};
    std::atomic<bool> cancelled{false};
    // Not atomic: the main thread reads it only after the Fetch that wrote it has returned.
    std::string error;

    // Main thread.
    std::size_t next = 0;
    // No byte count equals -1, so the first report is made even when nothing has come yet.
    std::int64_t told = -1;
    bool ended = false;
    std::map<std::uint64_t, Action<DownloadProgress>> askers;  // each with the id that it was given

    bool Brings(const RemoteFile& file) const {
        return std::ranges::any_of(wanted, [&](auto& each) { return each.name == file.name; });
    }
};

namespace {
std::string InAddress(const std::string& name) {
    std::string text;
    for (char c : name) {
        // Slashes stay, so folders in the name survive. A space is 0x20 and becomes "%20"; the
        // cast keeps bytes above 127 from giving a negative index.
        const bool plain = std::isalnum(static_cast<unsigned char>(c)) ||
                           std::string_view("/-._~").find(c) != std::string_view::npos;
        if (plain) {
            text += c;
        } else {
            text += '%';
            text += "0123456789ABCDEF"[static_cast<unsigned char>(c) >> 4];
            text += "0123456789ABCDEF"[static_cast<unsigned char>(c) & 15];
        }
    }
    return text;
}

std::string CopyFile(const std::string& from, const std::string& to,
                     std::atomic<std::int64_t>& bytes, const std::atomic<bool>& cancelled) {
    std::ifstream in(from, std::ios::binary);
    if (!in) return "the server has no " + from;
    std::ofstream out(to, std::ios::binary);
    std::vector<char> piece(256 * 1024);
    // The last piece is usually short: read fails but gcount is above 0, so it is still written. A
    // stop gives no error; Fetch checks for cancelling itself, and its size check refuses a file
    // cut short.
    while (out && !cancelled && !Answers::IsStopping() &&
           (in.read(piece.data(), static_cast<std::streamsize>(piece.size())) || in.gcount() > 0)) {
        out.write(piece.data(), in.gcount());
        bytes += in.gcount();
    }
    // Closed before the check, so that a failure to write out the last buffer counts too.
    out.close();
    return out ? "" : "cannot write " + to;
}
}  // namespace

std::uint64_t Downloads::Start(std::vector<RemoteFile> wanted, Action<DownloadProgress> progress) {
    std::erase_if(jobs, [](auto& each) { return each.expired(); });
    const std::uint64_t id = ++lastId;
    // The addresses of one group need the same files.
    for (auto& each : jobs) {
        const auto running = each.lock();
        // A job that fetches a and b can serve a request for b, but not one for b and c. An empty
        // request must be kept out by hand, since all_of holds for an empty list.
        if (!running || running->ended || wanted.empty() ||
            !std::ranges::all_of(wanted, [&](auto& file) { return running->Brings(file); }))
            continue;
        running->askers[id] = std::move(progress);
        return id;
    }
    auto job = std::make_shared<Job>();
    job->id = id;
    job->files = files;
    job->wanted = std::move(wanted);
    for (auto& file : job->wanted) job->total += file.size;
    job->askers[id] = std::move(progress);
    jobs.push_back(job);
    FetchNext(job);
    Watch(job);
    return id;
}

void Downloads::Cancel(std::uint64_t id) {
    for (auto& each : jobs) {
        const auto job = each.lock();
        // The job goes on while another asker is left; the last one to go stops it.
        if (!job || job->askers.erase(id) == 0 || !job->askers.empty()) continue;
        job->cancelled = true;
        job->ended = true;
    }
}

void Downloads::Fetch(Job& job, const RemoteFile& file) {
    const std::string path = job.files->CachePathOf(file.name);
    // The job's id in the name keeps two jobs that fetch the same file from writing into one part.
    const std::string part = path + "." + std::to_string(job.id) + AssetFiles::PartEnding;
    const std::string& server = job.files->GetServer();
    const std::int64_t before = job.bytes;
    std::error_code error;
    fs::create_directories(fs::path(path).parent_path(), error);
    job.error = server.find("://") == std::string::npos
                    ? CopyFile(server + "/" + file.name, part, job.bytes, job.cancelled)
                    : Http::FetchToFile(server + "/" + InAddress(file.name), part, file.size,
                                        job.bytes, job.cancelled);
    if (job.error.empty() && !job.cancelled) {
        const auto size = fs::file_size(part, error);
        // The size is compared first, so a file of the wrong length is not hashed.
        if (error || size != static_cast<std::uintmax_t>(file.size) ||
            HashOfFile(part) != file.hash) {
            job.error = "what came is not what the catalog names: " + file.name;
        } else {
            // The real name is given only after both checks, so a broken fetch leaves no half file
            // under it.
            fs::rename(part, path, error);
            if (error) job.error = "cannot write " + path;
        }
    }
    if (job.error.empty() && !job.cancelled) {
        job.files->Keep(file);
        // Set to the exact sum, whatever was counted on the way.
        job.bytes = before + file.size;
    } else {
        fs::remove(part, error);
    }
}

void Downloads::FetchNext(const std::shared_ptr<Job>& job) {
    if (job->next == job->wanted.size()) {
        // Sent through Answers, so that with nothing to fetch Start still returns its id before
        // the end is told.
        Answers::Later(Always([job] { Tell(*job, true); }));
        return;
    }
    Answers::Work([job] { Fetch(*job, job->wanted[job->next]); }, Always([job] {
                      if (job->ended) return;
                      ++job->next;
                      // The first error ends the job; files kept before it stay.
                      if (job->error.empty()) {
                          FetchNext(job);
                      } else {
                          Tell(*job, true);
                      }
                  }),
                  Answers::Lane::Network);
}

// Once a frame, for as long as it runs.
void Downloads::Watch(const std::shared_ptr<Job>& job) {
    Answers::Later(Always([job] {
        if (job->ended) return;
        Tell(*job, false);
        Watch(job);
    }));
}

void Downloads::Tell(Job& job, bool done) {
    if (job.ended || (!done && job.told == job.bytes)) return;
    job.told = job.bytes;
    // Set before the callbacks run: a download started by one of them must not join this job,
    // whose askers are cleared below.
    job.ended = done;
    DownloadProgress progress{job.told, job.total, done};
    if (done && !job.error.empty()) {
        progress.failed = true;
        progress.error = job.error;
    }
    if (done) Pictures::LookAgain();
    // Walks a copy, because a callback may cancel and so change the map.
    for (auto& [id, tell] : std::map(job.askers))
        if (job.askers.contains(id)) tell(progress);  // else cancelled by one before it
    if (done) job.askers.clear();
}
