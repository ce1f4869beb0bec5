// Web addresses taken apart and put together.
#pragma once
#include <string>
#include <string_view>

class Json;

namespace Address {

// "https://quiz.example/a" rather than a path of some service.
bool IsWhole(std::string_view address);

struct Parts {
    std::string Whole; // as it is sent
    std::string Host;
    std::string Path; // without escapes
};
// Raises InvalidFormat when it is no address.
Parts Parse(std::string const& address);

// "host" or "host:port" of a whole address; empty for anything else.
std::string HostOf(std::string const& address);

// As a value in a query, blanks as "+".
std::string FormEncoded(std::string_view text);

// "a=1&b=2" out of the members of an object. What is null is left out.
std::string Query(Json const& members, std::string (*textOf)(Json const& value));

// Whether nobody on the way can read along: an encrypted connection, or one that never leaves this machine.
bool KeepsSecrets(std::string const& address);
}
