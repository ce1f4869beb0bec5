// The device stands in another time zone as long as this lives.
#pragma once
#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

class InTimeZone {
public:
    explicit InTimeZone(char const* zone) {
        if (char const* const home = std::getenv("TZ")) before = home;
        Move(zone);
    }
    ~InTimeZone() { Move(before ? before->c_str() : nullptr); }
    InTimeZone(InTimeZone const&) = delete;
    InTimeZone& operator=(InTimeZone const&) = delete;

private:
    static void Move(char const* zone) {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }

    std::optional<std::string> before;
};
