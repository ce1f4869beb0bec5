// For a console that looks for the commands of classes and objects by itself. Ours has tables, so these do nothing.
#pragma once

namespace ConsoleCommands {

inline void Awaken() {}
template <class Handler> void RegisterCommandHandlers(Handler const&) {}
template <class Handler> void UnregisterCommandHandlers(Handler const&) {}

}
