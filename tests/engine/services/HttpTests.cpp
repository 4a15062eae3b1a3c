/*
 * Checks HTTP requests against small servers on this machine and against a name lookup that gets
 * stuck. OneAnswerServer takes one connection on a thread of its own, or leaves the caller
 * waiting. SilentNameService works with the getaddrinfo defined here, which stands in front of the
 * system's and holds back questions for one name. That lets the tests show that neither an answer
 * nor the shutdown waits for a slow lookup.
 */
#include "engine/services/Http.h"

#include <arpa/inet.h>
#include <dlfcn.h>
#include <gtest/gtest.h>
#include <netdb.h>
#include <sys/socket.h>
#include <unistd.h>

#include <condition_variable>
#include <filesystem>
#include <fstream>
#include <mutex>
#include <thread>

#include "engine/frame/Answers.h"
#include "engine/frame/Clock.h"

namespace {
// While it lives, nobody answers who asks for the address of silent.test.
class SilentNameService {
public:
    static constexpr const char* Name = "silent.test";
    SilentNameService() { running = this; }
    ~SilentNameService() {
        // Wakes the lookups still held and waits until the last has left, since they use this
        // object's lock and counters.
        std::unique_lock hold(lock);
        isOver = true;
        change.notify_all();
        change.wait(hold, [this] { return waiting == 0; });
        running = nullptr;
    }
    // Waits for the first question. False when none comes, or when its time is already over.
    bool IsBeingAsked() {
        std::unique_lock hold(lock);
        change.wait_for(hold, std::chrono::seconds(10), [this] { return wasAsked; });
        // wasAsked stays true once set, so the count tells whether a lookup is held at this very
        // moment.
        return waiting > 0;
    }
    // In place of the system's own, which the network library calls on a thread of its own.
    static void KeepWaiting() {
        SilentNameService& service = *running;
        std::unique_lock hold(service.lock);
        ++service.waiting;
        service.wasAsked = true;
        service.change.notify_all();
        // Ends by itself after 3 seconds, so code that does wait for the lookup is late but not
        // stuck for good.
        service.change.wait_for(hold, std::chrono::seconds(3), [&] { return service.isOver; });
        --service.waiting;
        service.change.notify_all();
    }

private:
    // getaddrinfo is a plain function and gets no object, so it finds the living service here. One
    // may live at a time.
    static inline SilentNameService* running = nullptr;
    std::mutex lock;
    std::condition_variable change;
    int waiting = 0;
    bool wasAsked = false, isOver = false;
};
}  // namespace

extern "C" int getaddrinfo(const char* name, const char* service, const addrinfo* wanted,
                           addrinfo** found) {
    // The name may be null by the rules of getaddrinfo, so that is asked first.
    if (name && std::string_view(name) == SilentNameService::Name) {
        SilentNameService::KeepWaiting();
        return EAI_AGAIN;
    }
    // Defined in the program, this function hides the system's. RTLD_NEXT finds the definition
    // that comes after it, and the static keeps it for later calls.
    static const auto system =
        reinterpret_cast<decltype(&getaddrinfo)>(dlsym(RTLD_NEXT, "getaddrinfo"));
    return system(name, service, wanted, found);
}

namespace {
// Answers one request on this machine; without an answer it keeps the caller waiting.
class OneAnswerServer {
public:
    // The port is left at 0, so the system picks a free one, and getsockname then reads which it
    // was.
    explicit OneAnswerServer(std::string answer) : socket(::socket(AF_INET, SOCK_STREAM, 0)) {
        sockaddr_in place{};
        place.sin_family = AF_INET;
        place.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof place;
        bind(socket, reinterpret_cast<sockaddr*>(&place), size);
        listen(socket, 1);
        getsockname(socket, reinterpret_cast<sockaddr*>(&place), &size);
        url = "http://127.0.0.1:" + std::to_string(ntohs(place.sin_port)) + "/time";
        // Without a thread nobody accepts, but the listening socket still lets the caller connect,
        // who then waits in vain.
        if (answer.empty()) return;
        thread = std::thread([this, answer] {
            const int caller = accept(socket, nullptr, nullptr);
            char request[4096];
            // The request is read before the answer goes out, as closing a connection with unread
            // data can reset it and lose the answer.
            [[maybe_unused]] auto size = read(caller, request, sizeof request);
            size = write(caller, answer.data(), answer.size());
            close(caller);
        });
    }
    ~OneAnswerServer() {
        // The thread may still be waiting for its caller, so a server that has an answer must be
        // called once or this does not return.
        if (thread.joinable()) thread.join();
        close(socket);
    }
    std::string url;

private:
    int socket;
    std::thread thread;
};

struct HttpTest : testing::Test {
    HttpTest() { Answers::Start(Answers::Workers::None); }
    ~HttpTest() override { Answers::Stop(); }
    HttpAnswer Get(const std::string& url, double timeLimit) {
        // -1 marks that no answer came; a request that failed gives 0.
        HttpAnswer found{-1, "", ""};
        Living asker;
        Http::Get(url, timeLimit, On(&asker, [&](const HttpAnswer& answer) { found = answer; }));
        // Answers are delivered once, so the request must be finished by then. That is why the
        // fixture starts without workers.
        Clock::BeginFrame();
        Answers::Deliver();
        return found;
    }
};

TEST_F(HttpTest, GivesStatusAndBody) {
    OneAnswerServer server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\n12345");
    const auto answer = Get(server.url, 5);
    EXPECT_TRUE(answer.Succeeded()) << answer.error;
    EXPECT_EQ(answer.body, "12345");
    OneAnswerServer lost("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\n\r\n");
    EXPECT_EQ(Get(lost.url, 5).status, 404);
}

TEST_F(HttpTest, EndsByItsTimeLimitAndRefusesOtherProtocols) {
    OneAnswerServer silent("");
    const auto late = Get(silent.url, 0.05);
    EXPECT_EQ(late.status, 0);
    EXPECT_NE(late.error, "");
    EXPECT_EQ(Get("file:///etc/passwd", 1).body, "");
}

TEST_F(HttpTest, FetchesNoMoreThanWasAnnounced) {
    const auto file =
        std::filesystem::temp_directory_path() / ("fetched-" + std::to_string(getpid()));
    const auto fetch = [&](std::int64_t size) {
        // No length is given in the header, so the end of the connection ends the body of 16
        // bytes. The limit of 10 below must therefore be noticed while fetching.
        OneAnswerServer server("HTTP/1.1 200 OK\r\n\r\nonce upon a time");
        std::atomic<std::int64_t> bytes{0};
        const std::atomic<bool> cancelled{false};
        return Http::FetchToFile(server.url, file, size, bytes, cancelled);
    };
    EXPECT_EQ(fetch(16), "");
    EXPECT_EQ(std::filesystem::file_size(file), 16u);
    EXPECT_NE(fetch(10), "");
    std::filesystem::remove(file);
}

struct SilentNamesTest : HttpTest {
    SilentNameService names;
    const std::string url = std::string("http://") + SilentNameService::Name + "/time";
    // With a proxy set in the environment, the proxy would look up the name and the question would
    // not come here.
    SilentNamesTest() { setenv("no_proxy", "*", 1); }
};

TEST_F(SilentNamesTest, DoNotDelayAnAnswerBeyondItsTimeLimit) {
    EXPECT_EQ(Get(url, 0.05).status, 0);
    // Still being asked after the answer is in: the request ended by its time limit and not
    // because the lookup did.
    EXPECT_TRUE(names.IsBeingAsked());
}

TEST_F(SilentNamesTest, DoNotDelayTheEndOfTheGame) {
    Answers::Start(Answers::Workers::Threads);
    // The limit of 60 seconds is far off, so it can't be what ends the request.
    Http::Get(url, 60, Action<HttpAnswer>());
    ASSERT_TRUE(names.IsBeingAsked());
    Answers::Stop();
    // The lookup is still held, so stopping did not wait for it.
    EXPECT_TRUE(names.IsBeingAsked());
}
}  // namespace
