/*
 * Drives web requests through one curl multi handle, a little in each step. `Send` wraps a request
 * in an HttpTransfer, and `Start` hands it to curl and lists it in `running`. `Transfer` lets curl
 * work and moves what is done, well or badly, to `ended`; a request that cannot be prepared goes
 * there directly. `Step` then calls back for the ended ones whose delay is over, so `done` is not
 * called from inside `Send`. No lock guards the lists, so all calls belong on one thread.
 */
#include "engine/services/Http.h"

#include "engine/frame/Guard.h"
#include "engine/frame/Time.h"

#include <curl/curl.h>

#include <fstream>

namespace fs = std::filesystem;

namespace {

// 256 MiB, for a body kept in memory. A download into a file is not held to it.
constexpr std::size_t largestBody = 256 << 20;
// The frame comes by sixty times a second: with this much each time a download is as fast as the line.
constexpr long bufferSize = 512 << 10;

// The sizes come first: the comparison looks at `one.size()` characters, so a mere beginning would
// match a longer name, and a shorter one would be read past its end.
bool IsSameName(std::string_view one, std::string_view other) {
    return one.size() == other.size() && curl_strnequal(one.data(), other.data(), one.size());
}

// The result is a view into `text`, and empty where there are only blanks.
std::string_view TrimmedHeader(std::string_view text) {
    auto const first = text.find_first_not_of(" \t\r\n");
    return first == text.npos ? "" : text.substr(first, text.find_last_not_of(" \t\r\n") - first + 1);
}

// A line break in a header would let its value write headers of its own.
bool StaysOnOneLine(HttpHeaders::Line const& line) {
    // The length 3 is given because the zero is one of the forbidden characters; without it the
    // literal would end there.
    return (line.Name + line.Value).find_first_of(std::string_view("\r\n\0", 3)) == std::string::npos;
}

}

// One request from `Send` to its callback. Curl holds bare pointers to this object, its error
// buffer and its request body, so it stays at one address and is shared by pointer.
struct HttpTransfer {
    static inline int started = 0;
    int const number = ++started;
    HttpRequest request;
    std::function<void(HttpResponse const&)> done;
    HttpResponse response{};
    Http::Interference interference{};
    // In the time of `Time::RealNow`. `Step` leaves the transfer in `ended` until then.
    double notBefore = 0;
    std::string body{};
    std::string statusText{};
    std::ofstream file{};
    CURL* easy = curl_easy_init();
    curl_slist* lines = nullptr;
    std::array<char, CURL_ERROR_SIZE> error{};

    HttpTransfer(HttpRequest given, std::function<void(HttpResponse const&)> callback)
        : request(std::move(given))
        , done(std::move(callback)) {}
    HttpTransfer(HttpTransfer const&) = delete;
    HttpTransfer& operator=(HttpTransfer const&) = delete;
    // The handle goes before the header list that it uses. A file still open here did not get as
    // far as `KeepFile`: the request was cancelled, failed or had an error status, and the part on
    // the disk goes with it.
    ~HttpTransfer() {
        curl_easy_cleanup(easy);
        curl_slist_free_all(lines);
        if (!file.is_open()) return;
        file.close();
        std::error_code ignored;
        fs::remove(Unfinished(), ignored);
    }

    // Two downloads of the same file may run at once.
    fs::path Unfinished() const { return request.File.string() + "." + std::to_string(number) + ".part"; }

    // Throws on a header with a line break or a file that cannot be opened. `Start` makes a failed
    // answer of that.
    void Prepare() {
        SetAddress();
        SetMethodAndBody();
        SetHeaders();
        SetTimeout();
        if (!request.File.empty()) OpenFile();

        curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
        curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, error.data());
        // Curl would else use signals for some timeouts, which does not go together with several
        // threads.
        curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
        curl_easy_setopt(easy, CURLOPT_BUFFERSIZE, bufferSize);
        curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);
        curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &HttpTransfer::TakeHeader);
        curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &HttpTransfer::TakeBody);
    }

    // Without a limit it may take its time, but a minute of silence ends it.
    void SetTimeout() {
        if (request.TimeoutSeconds > 0) {
            // 2.5 seconds become 2500 ms. The cap of a million seconds makes 1e9 ms, which fits
            // even a `long` of 32 bits.
            curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, std::lround(std::min(request.TimeoutSeconds, 1e6) * 1000));
        } else {
            // Less than one byte a second, for 60 seconds on end.
            curl_easy_setopt(easy, CURLOPT_LOW_SPEED_LIMIT, 1L);
            curl_easy_setopt(easy, CURLOPT_LOW_SPEED_TIME, 60L);
        }
    }

    void SetAddress() {
        bool const isSecure = curl_strnequal(request.Address.c_str(), "https:", 6);
        curl_easy_setopt(easy, CURLOPT_URL, request.Address.c_str());
        // A proxy could not reach the game's own services, and would read the player's token. The environment may name
        // one for everything.
        if (request.Address.starts_with("http://127.0.0.1:")) curl_easy_setopt(easy, CURLOPT_PROXY, "");
        curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
        curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, isSecure ? "https" : "http,https");
        curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(easy, CURLOPT_MAXREDIRS, 20L);
    }

    void SetMethodAndBody() {
        bool const hasAlwaysBody = request.Method == "POST" || request.Method == "PUT";
        // An empty body rather than none, so that the request states a length of 0.
        if (hasAlwaysBody && !request.Body) request.Body.emplace();
        if (request.Body) {
            // The size is told because a body may contain zeros. Curl does not copy the data:
            // `request.Body` must stay untouched while the transfer runs.
            curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.Body->size()));
            curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.Body->data());
        }
        // Curl sends POST once it has a body and GET otherwise. For another method, such as PUT or
        // DELETE, only the word in the request line is replaced.
        bool const isUsual = request.Method == (request.Body ? "POST" : "GET");
        if (!isUsual) curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.Method.c_str());
    }

    void SetHeaders() {
        for (auto const& line : request.Headers) {
            if (!StaysOnOneLine(line)) throw std::invalid_argument("The header " + line.Name + " has a line break");
            // To curl "Name:" means leaving that header out, and "Name;" means sending it with an
            // empty value. The two lines added below use the first form on purpose.
            AddLine(line.Value.empty() ? line.Name + ";" : line.Name + ": " + line.Value);
        }
        // The server is not asked whether it would like the body, and told no type that nobody gave.
        AddLine("Expect:");
        if (!request.Headers.Find("Content-Type")) AddLine("Content-Type:");
        curl_easy_setopt(easy, CURLOPT_HTTPHEADER, lines);
    }

    // Curl copies the text, so a temporary will do.
    void AddLine(std::string const& line) { lines = curl_slist_append(lines, line.c_str()); }

    void OpenFile() {
        file.open(Unfinished(), std::ios::binary | std::ios::trunc);
        if (!file) throw std::runtime_error("The file " + request.File.string() + " cannot be written");
    }

    // Curl calls this once for each header line, status lines included. The empty line at the end
    // has no colon and is passed over.
    static std::size_t TakeHeader(char* text, std::size_t, std::size_t length, void* transfer) {
        auto& self = *static_cast<HttpTransfer*>(transfer);
        auto& headers = self.response.Headers;
        std::string_view const line(text, length);
        if (line.starts_with("HTTP/")) {
            headers = {}; // What came before belongs to a redirect.
            // "HTTP/1.1 404 Not Found" leaves "404 Not Found". A line without a space leaves an
            // empty text, as `min` keeps the start within the line.
            self.statusText = TrimmedHeader(line.substr(std::min(line.find(' '), line.size())));
        } else if (auto colon = line.find(':'); colon != line.npos)
            headers.Add(line.substr(0, colon), TrimmedHeader(line.substr(colon + 1)));
        return length;
    }

    // Returning anything but `length` makes curl end the transfer with an error, which is how a
    // full disk or a body that is too large becomes a failed answer. The body of an error status
    // goes into the unfinished file too.
    static std::size_t TakeBody(char* text, std::size_t, std::size_t length, void* transfer) {
        auto& self = *static_cast<HttpTransfer*>(transfer);
        if (self.file.is_open()) return self.file.write(text, static_cast<std::streamsize>(length)) ? length : 0;
        if (self.body.size() + length > largestBody) return 0;
        self.body.append(text, length);
        return length;
    }

    // The byte counts are read before the result is looked at, so a failed request reports its
    // traffic as well.
    void Finish(CURLcode code) {
        curl_off_t up = 0, down = 0;
        curl_easy_getinfo(easy, CURLINFO_SIZE_UPLOAD_T, &up);
        curl_easy_getinfo(easy, CURLINFO_SIZE_DOWNLOAD_T, &down);
        response.BytesUp = static_cast<std::uint64_t>(up);
        response.BytesDown = static_cast<std::uint64_t>(down);
        // The buffer has the more exact words, but curl does not fill it for every error.
        if (code != CURLE_OK) return Fail(error[0] ? error.data() : curl_easy_strerror(code));

        curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &response.Status);
        if (response.HasErrorStatus()) response.Error = statusText;
        // Outside downloads an error status keeps its body. A download with one leaves the file
        // open, for the destructor to remove.
        if (request.File.empty())
            response.Body = std::move(body);
        else if (response.Succeeded())
            KeepFile();
    }

    void KeepFile() {
        // Closing writes out what is still buffered, so a late write error shows in `file` before
        // the rename puts the download in place.
        file.close();
        std::error_code failure;
        if (file) fs::rename(Unfinished(), request.File, failure);
        if (!file || failure) Fail("The file " + request.File.string() + " cannot be written");
    }

    // Status 0 is what `NetworkFailed` looks for, so an answer whose file could not be kept counts
    // as none. The byte counts stay.
    void Fail(std::string_view reason) {
        response.Status = 0;
        response.Headers = {};
        response.Error = reason;
    }

    // Nobody is told twice, and nobody after a cancellation.
    void Tell() {
        // Emptied before the call, so that `IsRunning` is already false inside the callback.
        auto const callback = std::exchange(done, nullptr);
        // Replaces the whole response, even that of a request that failed.
        if (interference.Answer) response = *interference.Answer;
        if (callback) Guard("web request", [&] { callback(response); });
    }
};

// Owns the requests under way: `running` holds those that curl has, `ended` those that wait to be
// told.
struct HttpTransfers {
    // The comma sets the order: curl's global setup must be done before the first handle is made.
    CURLM* multi = (curl_global_init(CURL_GLOBAL_DEFAULT), curl_multi_init());
    std::vector<std::shared_ptr<HttpTransfer>> running{};
    std::vector<std::shared_ptr<HttpTransfer>> ended{};
    std::function<Http::Interference(HttpRequest const&)> interfere{};

    // The rest waits for its turn: an update may ask for a hundred files at once.
    HttpTransfers() { curl_multi_setopt(multi, CURLMOPT_MAX_HOST_CONNECTIONS, 6L); }

    // Lives as long as the process: requests may still be under way when the game ends.
    static HttpTransfers& All() {
        static auto& all = *new HttpTransfers;
        return all;
    }

    // A request that does not arrive is never given to curl. It goes straight to `ended` with
    // status 0, and is told in a later step like the others.
    HttpCall Start(std::shared_ptr<HttpTransfer> const& transfer) {
        if (interfere) transfer->interference = interfere(transfer->request);
        transfer->notBefore = Time::RealNow() + transfer->interference.DelaySeconds;
        try {
            transfer->Prepare();
            if (transfer->interference.Arrives) curl_multi_add_handle(multi, transfer->easy);
            (transfer->interference.Arrives ? running : ended).push_back(transfer);
        } catch (std::exception const& refusal) {
            transfer->Fail(refusal.what());
            ended.push_back(transfer);
        }
        HttpCall call;
        call.transfer = transfer;
        return call;
    }

    // Does nothing for a transfer that is not in `running`, so an ended one may be passed too.
    void Stop(std::shared_ptr<HttpTransfer> const& transfer) {
        if (std::erase(running, transfer) > 0) curl_multi_remove_handle(multi, transfer->easy);
    }

    void Step() {
        Transfer();
        // Those that must still wait move to the front and the due ones to the back, both in their
        // old order.
        auto const due =
            std::ranges::stable_partition(ended, [](auto& each) { return each->notBefore > Time::RealNow(); });
        // Taken out of `ended` first, because a callback may send or cancel requests and so change
        // the lists. One cancelled by an earlier callback finds its `done` empty.
        std::vector const telling(due.begin(), due.end());
        ended.erase(due.begin(), due.end());
        for (auto const& transfer : telling) transfer->Tell();
    }

    // Waits until every answer is there. They are told in the order of their requests, whichever came first.
    void Finish(std::chrono::duration<double> patience) {
        // Tells nobody; that is left to `Step`. Each round sleeps at most 5 ms, or less if
        // something arrives. When the patience ends, the rest stays in `running`.
        auto const start = std::chrono::steady_clock::now();
        for (Transfer(); !running.empty() && std::chrono::steady_clock::now() - start < patience; Transfer())
            curl_multi_poll(multi, nullptr, 0, 5, nullptr);
        std::ranges::sort(ended, {}, [](auto const& transfer) { return transfer->number; });
    }

    void Transfer() {
        if (running.empty()) return;
        int count = 0;
        curl_multi_perform(multi, &count);
        while (auto* message = curl_multi_info_read(multi, &count)) {
            if (message->msg != CURLMSG_DONE) continue;
            // Copied now, since the message is no longer valid once `Stop` has taken the handle
            // from curl.
            auto const code = message->data.result;
            auto found = std::ranges::find(running, message->easy_handle, &HttpTransfer::easy);
            // A copy of the pointer, as `Stop` erases the one in the list.
            auto const transfer = *found;
            Stop(transfer);
            transfer->Finish(code);
            ended.push_back(transfer);
        }
    }
};

// The first line of that name. The pointer holds until the headers change.
std::string const* HttpHeaders::Find(std::string_view name) const {
    auto found = std::ranges::find_if(lines, [&](Line const& line) { return IsSameName(line.Name, name); });
    return found == lines.end() ? nullptr : &found->Value;
}

// All lines of that name go, and the new one stands at the end.
void HttpHeaders::Set(std::string_view name, std::string_view value) {
    std::erase_if(lines, [&](Line const& line) { return IsSameName(line.Name, name); });
    Add(name, value);
}

// Keeps earlier lines of the same name, as a server may send several Set-Cookie lines.
void HttpHeaders::Add(std::string_view name, std::string_view value) {
    lines.push_back({std::string(name), std::string(value)});
}

// Still true while an ended request waits to be told. One sent without a callback never counts as
// running.
bool HttpCall::IsRunning() const {
    auto const known = transfer.lock();
    return known && known->done;
}

void HttpCall::Cancel() {
    auto const known = transfer.lock();
    if (!known) return;
    // This is what silences a request that has ended already: it stays in the list until `Step`
    // drops it.
    known->done = nullptr;
    HttpTransfers::All().Stop(known);
}

HttpCall Http::Send(HttpRequest request, std::function<void(HttpResponse const&)> done) {
    return HttpTransfers::All().Start(std::make_shared<HttpTransfer>(std::move(request), std::move(done)));
}

void Http::Step() { HttpTransfers::All().Step(); }

void Http::WaitForAnswers(double seconds) { HttpTransfers::All().Finish(std::chrono::duration<double>(seconds)); }

void Http::CancelAll() {
    auto& all = HttpTransfers::All();
    // Walks over a copy, since `Stop` erases from `running`.
    for (auto const& transfer : std::vector(all.running)) all.Stop(transfer);
    all.ended.clear();
}

// Applies to requests sent from now on; an empty function ends the interference.
void Http::SetInterference(std::function<Interference(HttpRequest const&)> interference) {
    HttpTransfers::All().interfere = std::move(interference);
}
