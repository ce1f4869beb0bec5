// Web requests. One goes out with `Send` and comes back as one call of `done`, on the main thread in a later frame,
// whatever happens: an answer, an error status, or no answer at all.
//
//     Http::Send({.Address = address, .TimeoutSeconds = 10}, [](HttpResponse const& response) {
//         if (response.Succeeded()) Read(*response.Body);
//     });
#pragma once
#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// Header lines in order, names as they were written; found without regard to case.
class HttpHeaders {
public:
    struct Line {
        std::string Name;
        std::string Value;
    };

    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<Line> given)
        : lines(given) {}

    std::string const* Find(std::string_view name) const;
    // Replaces a line of that name.
    void Set(std::string_view name, std::string_view value);
    void Add(std::string_view name, std::string_view value);

    auto begin() const { return lines.begin(); }
    auto end() const { return lines.end(); }
    bool Empty() const { return lines.empty(); }

private:
    std::vector<Line> lines;
};

struct HttpRequest {
    std::string Method = "GET"; // or POST, PUT, DELETE
    std::string Address;        // http or https; a redirect leads to no other kind of address, nor from https to http
    HttpHeaders Headers{};
    std::optional<std::string> Body{};

    // For the whole transfer. 0 or less: as long as anything comes.
    double TimeoutSeconds = 0;

    // A download: the body goes into this file, which appears when it is complete. One that fails leaves nothing
    // behind.
    std::filesystem::path File{};
};

struct HttpResponse {
    // 0 when no answer came.
    long Status = 0;
    HttpHeaders Headers;
    // None without an answer, and for a download.
    std::optional<std::string> Body;
    // Why no answer came, or the words of an error status ("404 Not Found"); else empty.
    std::string Error;
    std::uint64_t BytesUp = 0;
    std::uint64_t BytesDown = 0;

    bool NetworkFailed() const { return Status == 0; }
    bool HasErrorStatus() const { return Status >= 400; }
    bool Succeeded() const { return Status >= 200 && Status < 400; }
};

// A request under way. Dropping it changes nothing; it may outlive the request.
class HttpCall {
public:
    HttpCall() = default;

    bool IsRunning() const;
    // `done` is not called any more.
    void Cancel();

private:
    friend struct HttpTransfers;
    std::weak_ptr<struct HttpTransfer> transfer;
};

namespace Http {
HttpCall Send(HttpRequest request, std::function<void(HttpResponse const&)> done);

// Called by the frame.
void Step();

// Waits until the next step has every answer, or the time is up.
void WaitForAnswers(double seconds = 1e6);
// Ends all requests without a word.
void CancelAll();

// What a bad network does to one request.
struct Interference {
    bool Arrives = true;                  // the server gets it
    std::optional<HttpResponse> Answer{}; // heard in place of the server's
    double DelaySeconds = 0;              // of the frames' real time
};
void SetInterference(std::function<Interference(HttpRequest const&)> interference);
}
