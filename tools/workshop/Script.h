// The commands of `drive`: one a line, and a '#' begins a remark.
#pragma once
#include "tools/workshop/Driver.h"

#include <iosfwd>

namespace Script {
void Run(Driver& game, std::string const& line, std::ostream& out);
// The commands and the options, for people.
std::string Help();

// Takes one option of the command line, with its value; false when it is none of the driver's.
bool ReadOption(DriverOptions& options, std::string_view name, std::string const& value);
std::string OptionsText(DriverOptions const& options);
}
