// What went wrong with a picture, told so that whoever edits the table finds the place: file, line and field.
#pragma once
#include <stdexcept>
#include <string>

struct Place {
    std::string File;
    int Line = 0;
};

class Failure : public std::runtime_error {
public:
    explicit Failure(std::string const& what)
        : std::runtime_error(what) {}
    Failure(Place const& place, std::string const& what)
        : std::runtime_error(place.File + ":" + std::to_string(place.Line) + ": " + what) {}
};
