// The name by which the analytics know this device. It is made at the first start and kept in the data folder.
#pragma once
#include <string>

namespace Com::Tarv::Ondex::OndexDeviceId {
std::string Obtain();
}
