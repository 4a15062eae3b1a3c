// Requests to the web, each with a time limit. No answer may be larger than 16 MB.
#pragma once

#include <atomic>
#include <cstdint>
#include <memory>
#include <string>

#include "engine/base/Action.h"

struct HttpAnswer {
    int status = 0;  // 0: no answer at all
    std::string body;
    std::string error;
    bool Succeeded() const { return status >= 200 && status < 300; }
};

// The client of a run; tests put their own in its place.
class HttpClient {
public:
    virtual ~HttpClient() = default;
    virtual void Get(const std::string& url, double timeLimit, Action<HttpAnswer> answer) = 0;
};

// For worker threads, one at a time: asks the same server again and again over one connection.
class HttpSession {
public:
    HttpSession();
    ~HttpSession();
    // Sends a JSON text. No redirect is followed, since the text may hold a secret.
    HttpAnswer Post(const std::string& url, const std::string& json, double timeLimit);

private:
    struct Body;
    std::unique_ptr<Body> body;
};

namespace Http {
void Get(const std::string& url, double timeLimit, Action<HttpAnswer> answer);
void SetClient(std::shared_ptr<HttpClient> client);  // none: the built-in one

// For the asset system, on a worker thread: writes the answer's body, `size` bytes at most, to a
// file and counts them on the way. An error text, empty when all went well.
std::string FetchToFile(const std::string& url, const std::string& file, std::int64_t size,
                        std::atomic<std::int64_t>& bytes, const std::atomic<bool>& cancelled);
}  // namespace Http
