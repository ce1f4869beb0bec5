// Files of the device for whoever needs a stream; what is written whole goes through engine/services/SafeFile.h.
#pragma once
#include "core/files/TarvFile.h"

namespace TarvServices::FileSystem {

inline Tarv::Core::Stream OpenRead(std::string const& path) {
    return Tarv::Core::FileSystemFileController().OpenRead(path);
}
// At the start; what is there stays until it is written over.
inline Tarv::Core::Stream OpenWrite(std::string const& path) {
    return Tarv::Core::FileSystemFileController().OpenWrite(path);
}
// Keeps a file out of the device's backup; there is none to keep it out of here.
inline void SetNoBackupFlag(std::string_view) {}
}

namespace Com::Tarv::NativeHelpers::FileSystem {
using TarvServices::FileSystem::SetNoBackupFlag;
}

namespace Com::Tarv::Extensions::FileExtensions {
using TarvServices::FileSystem::SetNoBackupFlag;
inline ::Tarv::Core::Stream SafeOpenWrite(std::string const& path) { return TarvServices::FileSystem::OpenWrite(path); }
}

namespace Tarv::Core::TarvFile {
using TarvServices::FileSystem::SetNoBackupFlag;
}
