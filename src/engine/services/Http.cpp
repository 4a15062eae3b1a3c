/*
 * Runs HTTP requests through libcurl in three ways: a one-off GET whose body comes back as text,
 * JSON posts over a handle that is kept, and a download that streams into a file. Each of them
 * configures the same wrapper around a curl handle and then blocks in its Run, which yields a
 * status, or 0 with an error text. Blocks of data go to a write callback, and a progress callback
 * ends the transfer once the engine stops or the caller's flag is set. The GET passes through a
 * replaceable client and does its blocking part as work on the network lane.
 */
#include "engine/services/Http.h"

#include <curl/curl.h>

#include <cstdio>

#include "engine/frame/Answers.h"

namespace {
// 16777216 bytes, for answers kept as text; a download to a file brings its own limit.
constexpr std::size_t LargestBody = 16 * 1024 * 1024;

// Before the first handle is made, and once for all threads.
CURL* NewHandle() {
    // A static local is initialised once even when several threads arrive together. The result is
    // kept, so after a failed start each later handle is null too.
    static const CURLcode ready = curl_global_init(CURL_GLOBAL_DEFAULT);
    return ready == CURLE_OK ? curl_easy_init() : nullptr;
}

// Owns one curl handle. It must stay where it is, since curl holds raw pointers to the object and
// to its error buffer.
class Transfer {
public:
    explicit Transfer(const std::string& url) : handle(NewHandle()) {
        if (!handle) throw std::runtime_error("no network library");
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_NOSIGNAL, 1L);  // signals would hit the wrong thread
#if LIBCURL_VERSION_NUM >= 0x075700
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_QUICK_EXIT, 1L);  // nobody waits for a name service that does not answer
#else
        Set(CURLOPT_PROTOCOLS, long{CURLPROTO_HTTP | CURLPROTO_HTTPS});
        Set(CURLOPT_REDIR_PROTOCOLS, long{CURLPROTO_HTTP | CURLPROTO_HTTPS});
#endif
        // Curl calls the progress function only while this option is 0.
        Set(CURLOPT_NOPROGRESS, 0L);
        Set(CURLOPT_XFERINFOFUNCTION, &AskedToEnd);
        Set(CURLOPT_XFERINFODATA, this);
        Set(CURLOPT_ERRORBUFFER, error);
    }
    ~Transfer() {
        curl_easy_cleanup(handle);
    }
    Transfer(const Transfer&) = delete;
    Transfer& operator=(const Transfer&) = delete;

    // The value goes through C variable arguments without conversion, so its type must be exactly
    // what the option expects: long for plain numbers, hence the L suffixes, and curl_off_t for
    // the large ones.
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(handle, option, value);
    }
    void SetTimeLimit(double seconds) {
        // Curl takes 0 as no limit at all, so 0 or less becomes 1 ms; 1000 seconds become 600000
        // ms.
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(std::clamp(seconds, 0.001, 600.0) * 1000));
    }
    // The status, or 0 with an error text.
    int Run() {
        // A session runs the same handle repeatedly, and an old text must not pass for the new
        // error.
        error[0] = 0;
        const CURLcode result = curl_easy_perform(handle);
        if (result != CURLE_OK) {
            if (!error[0]) std::snprintf(error, sizeof error, "%s", curl_easy_strerror(result));
            return 0;
        }
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        return static_cast<int>(status);
    }

    const std::atomic<bool>* cancelled = nullptr;
    char error[CURL_ERROR_SIZE] = "";

private:
    static int AskedToEnd(void* self, curl_off_t, curl_off_t, curl_off_t, curl_off_t) {
        auto* cancelled = static_cast<Transfer*>(self)->cancelled;
        // Anything but 0 makes curl give up, and Run then returns 0.
        return Answers::IsStopping() || (cancelled && *cancelled);
    }
    CURL* handle;
};

// Curl hands over items of one byte, so the count alone is the length. Returning any other number
// ends the transfer as a write error.
std::size_t AppendToBody(char* data, std::size_t, std::size_t size, void* into) {
    auto& body = *static_cast<std::string*>(into);
    if (body.size() + size > LargestBody) return 0;  // ends the transfer
    body.append(data, size);
    return size;
}

HttpAnswer RunForText(Transfer& transfer) {
    HttpAnswer answer;
    transfer.Set(CURLOPT_WRITEFUNCTION, &AppendToBody);
    transfer.Set(CURLOPT_WRITEDATA, &answer.body);
    answer.status = transfer.Run();
    answer.error = transfer.error;
    return answer;
}

class BuiltInClient : public HttpClient {
public:
    void Get(const std::string& url, double timeLimit, Action<HttpAnswer> answer) override {
        auto result = std::make_shared<HttpAnswer>();
        // Both lambdas share the answer: the first fills it, the second passes it on.
        Answers::Work([=] { *result = Ask(url, timeLimit); }, Always([=] { answer(*result); }),
                      Answers::Lane::Network);
    }

private:
    static HttpAnswer Ask(const std::string& url, double timeLimit) {
        Transfer transfer(url);
        transfer.SetTimeLimit(timeLimit);
        return RunForText(transfer);
    }
};

std::shared_ptr<HttpClient>& Client() {
    static std::shared_ptr<HttpClient> client;
    if (!client) client = std::make_shared<BuiltInClient>();
    return client;
}

struct Target {
    std::FILE* file;
    std::int64_t room;
    std::atomic<std::int64_t>& bytes;
};

std::size_t WriteToFile(char* data, std::size_t, std::size_t size, void* into) {
    auto& target = *static_cast<Target*>(into);
    // With room for 1000 bytes, blocks of 600 and 400 pass and leave 0; one byte more is refused
    // before it is written.
    target.room -= static_cast<std::int64_t>(size);
    if (target.room < 0) return 0;  // ends the transfer
    const std::size_t written = std::fwrite(data, 1, size, target.file);
    target.bytes += static_cast<std::int64_t>(written);
    return written;
}
}  // namespace

struct HttpSession::Body {
    Body() : transfer(""), headers(curl_slist_append(nullptr, "Content-Type: application/json")) {
        // Without this, a text of some size waits a second for the server's leave to be sent.
        headers = curl_slist_append(headers, "Expect:");
        transfer.Set(CURLOPT_HTTPHEADER, headers);
        transfer.Set(CURLOPT_FOLLOWLOCATION, 0L);
    }
    ~Body() { curl_slist_free_all(headers); }
    Transfer transfer;
    curl_slist* headers;
};

HttpSession::HttpSession() = default;
HttpSession::~HttpSession() = default;

HttpAnswer HttpSession::Post(const std::string& url, const std::string& json, double timeLimit) {
    if (!body) body = std::make_unique<Body>();
    Transfer& transfer = body->transfer;
    transfer.Set(CURLOPT_URL, url.c_str());
    // Curl does not copy this text. The caller's string has to live until the transfer is over,
    // which it does because Run blocks.
    transfer.Set(CURLOPT_POSTFIELDS, json.c_str());
    transfer.Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(json.size()));
    transfer.SetTimeLimit(timeLimit);
    return RunForText(transfer);
}

namespace Http {
void Get(const std::string& url, double timeLimit, Action<HttpAnswer> answer) {
    Client()->Get(url, timeLimit, std::move(answer));
}

void SetClient(std::shared_ptr<HttpClient> client) {
    Client() = std::move(client);
}

std::string FetchToFile(const std::string& url, const std::string& file, std::int64_t size,
                        std::atomic<std::int64_t>& bytes, const std::atomic<bool>& cancelled) {
    std::FILE* out = std::fopen(file.c_str(), "wb");
    if (!out) return "cannot write " + file;
    Target target{out, size, bytes};
    Transfer transfer(url);
    transfer.cancelled = &cancelled;
    transfer.Set(CURLOPT_CONNECTTIMEOUT, 15L);
    // Instead of a total time limit: less than one byte a second for 60 seconds ends it, so a
    // large file may take as long as it keeps coming.
    transfer.Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    transfer.Set(CURLOPT_LOW_SPEED_TIME, 60L);
    // A status of 400 or more counts as a failure, so that an error page does not pass for the
    // file.
    transfer.Set(CURLOPT_FAILONERROR, 1L);
    transfer.Set(CURLOPT_WRITEFUNCTION, &WriteToFile);
    transfer.Set(CURLOPT_WRITEDATA, &target);
    const int status = transfer.Run();
    // Closing writes out what is still buffered, so a full disk may show only here.
    const bool written = std::fclose(out) == 0;
    if (status == 0) return transfer.error;
    return written ? "" : "cannot write " + file;
}
}  // namespace Http
