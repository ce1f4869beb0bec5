// Passes a text on to the player's friends. A computer has no share sheet, so the text goes to the clipboard, and the
// game says so.
#pragma once
#include <functional>
#include <optional>
#include <string>

namespace NativeSharingManager {

struct Result {
    std::string Message;
    std::string Platform;
    std::string Location; // where the share was started
};

// Without a body, the link that invites to the game is shared.
void Share(std::string const& location, std::function<void(Result const&)> const& callback,
           std::optional<std::string> const& body = {});

}

namespace QuizoraLogger {
void LogNativeShareResult(NativeSharingManager::Result const& result);
}
