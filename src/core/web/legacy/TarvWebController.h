// Sends the requests of the older services and keeps the cookie that a server sets. Nothing is tried twice: whoever
// asked hears once, with success or without, and decides.
#pragma once
#include "core/scheduling/Subroutines.h"
#include "core/web/legacy/TarvRequest.h"
#include "engine/frame/Event.h"

#include <deque>

namespace Tarv::Library::Web {

struct TarvWebConfig {
    std::string Host;
    std::string NetworkStatusUrl{};
    int SecondsBetweenAttempts = 0;
    std::optional<std::string> KeyPoint{};
    std::optional<std::string> UserIdentifier{};
    // Hears every answer that came well.
    std::function<void(TarvRequest const&)> Success{};
};

class TarvWebController : public Core::TarvController {
public:
    static constexpr int DEFAULT_TIMEOUT_SECONDS = 5;

    explicit TarvWebController(std::optional<TarvWebConfig> config, std::function<bool()> isOnline = {});
    ~TarvWebController() override;
    // The newest one, or none.
    static TarvWebController* Get();

    // Counts for the requests sent from then on.
    std::optional<TarvWebConfig> Config;

    // Around every request, whatever comes of it.
    Event<TarvRequest&>& BeforeRequest() { return state->beforeRequest; }
    Event<TarvRequest&>& BeforeResponse() { return state->beforeResponse; }
    Event<TarvRequest&>& AfterResponse() { return state->afterResponse; }

    // What the next requests come to, in place of asking a server: for tests.
    enum class MockResult { SUCCESS, FAILURE };
    static inline std::deque<MockResult> NextResults;

    // An empty path fails at once.
    void Send(std::string const& path, TarvRequestType requestType, Json const& parameters,
              std::function<void(bool success, TarvRequest const* request)> onComplete, HttpHeaders headers = {},
              int timeoutSeconds = 0);

private:
    struct State {
        void AttachCookieToHeader(HttpHeaders& headers, std::string const& host) const;
        void KeepCookie(HttpHeaders const& response, std::string const& host);

        Event<TarvRequest&> beforeRequest;
        Event<TarvRequest&> beforeResponse;
        Event<TarvRequest&> afterResponse;
        std::string cookie;
        std::string cookieHost;
    };
    void MakeAsyncRequest(std::shared_ptr<TarvRequest> const& request);
    void Request(std::shared_ptr<TarvRequest> const& request);

    std::function<bool()> isOnline;
    // Requests under way may outlive the controller.
    std::shared_ptr<State> state = std::make_shared<State>();
};
}
