/*
 * Starts a transfer on construction and keeps its answer in a block shared with the callback, so
 * an answer that comes late still has a place to go.
 */
#include "core/web/legacy/TarvWWW.h"

#include "engine/services/Guid.h"
#include "engine/services/Log.h"

using Tarv::Library::Web::TarvWWW;

TarvWWW::TarvWWW(std::string const& url, std::optional<std::string> data, HttpHeaders headers, int timeoutSeconds,
                 Callback onDone)
    : requestId("TarvWWW_" + Guid::New()) {
    HttpRequest request{.Method = data ? "POST" : "GET", .Address = url};
    request.Headers = std::move(headers);
    request.Body = std::move(data);
    request.TimeoutSeconds = timeoutSeconds;
    // The answer is stored before onDone runs, so onDone can already read it through Text and
    // Error.
    call = Http::Send(std::move(request), [kept = answer, onDone = std::move(onDone)](HttpResponse const& response) {
        *kept = {true, response};
        SafeInvoke(onDone);
    });
}

std::string const& TarvWWW::Text() const {
    static std::string const nothing;
    // An answer without a body, such as a failed one, gives an empty text.
    if (IsDone()) return answer->response.Body ? *answer->response.Body : nothing;
    Log::Error("Error accessing WWW text before it's complete, returning error string if available");
    return Error();
}
