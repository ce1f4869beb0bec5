// One transfer of the older services, which tells at any time how far it is. It starts when it is made: with data as a
// POST, without as a GET.
#pragma once
#include "core/Callback.h"
#include "engine/services/Http.h"

namespace Tarv::Library::Web {

class TarvWWW {
public:
    TarvWWW(std::string const& url, std::optional<std::string> data, HttpHeaders headers, int timeoutSeconds = 0,
            Callback onDone = {});

    // "TarvWWW_" and something that no other transfer has.
    std::string const& RequestId() const { return requestId; }
    bool IsDone() const { return answer->isThere; }

    // Asked too early, it says so in the log and gives the error.
    std::string const& Text() const;
    // Empty when all went well.
    std::string const& Error() const { return customError.empty() ? answer->response.Error : customError; }
    HttpHeaders const& ResponseHeaders() const { return answer->response.Headers; }

    // Counts from now on in place of the error that the transfer has or will have.
    void SetCustomError(std::string errorMsg) { customError = std::move(errorMsg); }
    // What comes after this is not heard of any more.
    void Dispose() { call.Cancel(); }

private:
    struct Answer {
        bool isThere = false;
        HttpResponse response;
    };

    std::string requestId;
    std::string customError;
    HttpCall call;
    // The transfer may outlive whoever started it.
    std::shared_ptr<Answer> answer = std::make_shared<Answer>();
};
}
