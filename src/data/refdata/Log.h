// The log of the reference data.
#pragma once
#include <exception>
#include <string>

namespace Com::Tarv::RefData::Log {
void Info(std::string const& msg);
void Warning(std::string const& msg);
void Error(std::string const& msg);
void Exception(std::exception const& e); // only reports it
}
