// Which kind of servers the oldest tools believe a build is made for. The servers that the game really talks to stand
// in core/web/BuildSettings.h.
#pragma once

namespace Com::Tarv::Utilities::EnvironmentManager {

enum class EnvironmentName { development, sandbox, design, staging, preprod, production };

inline constexpr EnvironmentName ActiveEnvironment = EnvironmentName::development;
}
