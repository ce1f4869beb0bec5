/*
 * Puts file and folder access behind two exchangeable controllers, each with a device version and
 * a web version that works in memory. TarvFile and TarvDirectory go through whichever controllers
 * are set, and the device versions serve until then. The web versions share one map from whole
 * paths to bytes, so folders have no entries of their own there. Switch both controllers together,
 * or files and folders will refer to different storage.
 */
#include "core/files/TarvFile.h"

#include "core/texts/StringExtensions.h"
#include "engine/services/Log.h"
#include "engine/services/SafeFile.h"

#include <fstream>
#include <sstream>

#include <fcntl.h>
#include <sys/stat.h>

using namespace Tarv::Core;
namespace fs = std::filesystem;

namespace {

// The files of the web controllers, and what the page itself would keep.
OrderedMap<std::string, std::string> memoryFileSystem;
OrderedMap<std::string, std::string> pageStorage;

// Throws instead of returning a dead stream, so the device controller never hands out null. The
// error code is the same whatever the cause, so it can't tell a missing file from a forbidden one.
Stream Opened(std::string const& path, std::ios::openmode mode) {
    auto file = std::make_unique<std::fstream>(path, mode | std::ios::binary);
    if (!*file) throw fs::filesystem_error("The file can't be opened", path, std::make_error_code(std::errc::io_error));
    return file;
}

// "a\r\nb" becomes "a\nb"; a lone "\r" stays.
std::string WithPlainLineEnds(std::string_view text) {
    std::string plain(text);
    StringExtensions::ReplaceAll(plain, "\r\n", "\n");
    return plain;
}

// Works on the text alone and never asks the disk. One closing separator is dropped first: "/a/b/"
// gives "/a", and "C:\a\b", having no slash, is cut at the backslash to "C:\a". Both "a" and "/a"
// give an empty text.
std::string ParentByText(std::string path) {
    if (path.ends_with('/') || path.ends_with('\\')) path.pop_back();
    std::size_t const cut = path.rfind(path.find('/') != std::string::npos ? '/' : '\\');
    return cut == std::string::npos ? "" : path.substr(0, cut);
}

template <class Test> std::vector<std::string> Entries(std::string const& path, Test test) {
    std::vector<std::string> found;
    // Looks at this folder only, not at those inside it, and throws if it doesn't exist. The
    // system lists entries in no particular order, hence the sort afterwards.
    for (auto const& entry : fs::directory_iterator(path))
        if (test(entry)) found.push_back(fs::absolute(entry.path()).string());
    std::sort(found.begin(), found.end());
    return found;
}

// A static inside a function is made on first use, so even the start-up code of another file finds
// a controller. The result is a reference to the pointer itself, which lets SetController replace
// it.
std::unique_ptr<BaseFileController>& Files() {
    static std::unique_ptr<BaseFileController> controller = std::make_unique<FileSystemFileController>();
    return controller;
}
std::unique_ptr<BaseDirectoryController>& Folders() {
    static std::unique_ptr<BaseDirectoryController> controller = std::make_unique<FileSystemDirectoryController>();
    return controller;
}
}

// A controller that doesn't override these has no streams to offer and answers with null.
Stream BaseFileController::OpenRead(std::string const&) { return nullptr; }
Stream BaseFileController::OpenWrite(std::string const&) { return nullptr; }
Stream BaseFileController::Create(std::string const&) { return nullptr; }

bool FileSystemFileController::Exists(std::string const& path) { return fs::is_regular_file(path); }

DateTime FileSystemFileController::GetCreationTime(std::string const& path) {
    struct statx facts {};
    if (statx(AT_FDCWD, path.c_str(), 0, STATX_BTIME | STATX_MTIME, &facts) != 0)
        throw fs::filesystem_error("The file can't be read", path, std::error_code(errno, std::generic_category()));
    // Not every file system records when a file was made; the mask says whether this one did.
    // Otherwise the last change stands in. Fractions of a second are dropped.
    auto const& time = facts.stx_mask & STATX_BTIME ? facts.stx_btime : facts.stx_mtime;
    return DateTime::Utc(1970, 1, 1) + std::chrono::seconds(time.tv_sec);
}

std::int64_t FileSystemFileController::GetFileLength(std::string const& path) {
    return static_cast<std::int64_t>(fs::file_size(path));
}

Stream FileSystemFileController::OpenRead(std::string const& path) { return Opened(path, std::ios::in); }

Stream FileSystemFileController::OpenWrite(std::string const& path) {
    // Opening for both reading and writing keeps the contents but fails on a missing file, so an
    // empty one is made first. Writing "ab" over "12345" leaves "ab345".
    if (!fs::exists(path)) std::ofstream(path, std::ios::binary);
    return Opened(path, std::ios::in | std::ios::out);
}

Stream FileSystemFileController::Create(std::string const& path) {
    // Makes a missing file and empties an existing one.
    return Opened(path, std::ios::in | std::ios::out | std::ios::trunc);
}

// A file that is already gone is no error.
void FileSystemFileController::Delete(std::string const& path) { fs::remove(path); }

std::string FileSystemFileController::GetParent(std::string const& path) {
    // A bare name such as "a.txt" gives the current working folder.
    return fs::absolute(path).parent_path().string();
}

void FileSystemFileController::Move(std::string const& source, std::string const& destination) {
    // Copying also works between file systems, where a rename would fail. The source goes only
    // after the copy has succeeded, and an existing destination makes the copy throw, so both
    // files are then kept.
    Copy(source, destination);
    fs::remove(source);
}

void FileSystemFileController::Copy(std::string const& source, std::string const& destination) {
    fs::copy_file(source, destination); // refuses to replace another file
}

void FileSystemFileController::WriteAllBytes(std::string const& path, std::string_view bytes) {
    SafeFile::Write(path, bytes);
}

void FileSystemFileController::WriteAllText(std::string const& path, std::string_view text) {
    WriteAllBytes(path, WithPlainLineEnds(text));
}

bool WebFileController::Exists(std::string const& path) { return memoryFileSystem.contains(path); }

std::int64_t WebFileController::GetFileLength(std::string const& path) {
    std::string const* const bytes = memoryFileSystem.get_if(path);
    // A missing file counts as empty here, while the device version throws.
    return bytes ? std::ssize(*bytes) : 0;
}

Stream WebFileController::OpenRead(std::string const& path) {
    // The stream holds its own copy, so writing to it doesn't change the stored file.
    if (std::string const* const bytes = memoryFileSystem.get_if(path))
        return std::make_unique<std::stringstream>(*bytes);
    Log::Info("TarvFile:OpenRead File not found [" + path + "]");
    return nullptr;
}

// Starts empty and knows nothing of the path; what is written reaches the map only through
// SaveStream.
Stream WebFileController::OpenWrite(std::string const&) { return std::make_unique<std::stringstream>(); }

void WebFileController::SaveStream(std::iostream& stream, std::string const& path) {
    // Goes back to the start, since reading may have moved the position and only the rest would be
    // saved.
    stream.seekg(0);
    memoryFileSystem[path] = std::string(std::istreambuf_iterator<char>(stream), {});
}

Stream WebFileController::Create(std::string const& path) {
    // Claims the path with an empty entry. Unlike the device version, it leaves an existing file
    // as it is and returns null.
    if (memoryFileSystem.try_emplace(path).second) return std::make_unique<std::stringstream>();
    Log::Info("TarvFile:Create Error, File already exists " + path);
    return nullptr;
}

void WebFileController::Delete(std::string const& path) { memoryFileSystem.erase(path); }

std::string WebFileController::GetParent(std::string const& path) { return ParentByText(path); }

void WebFileController::Move(std::string const& source, std::string const& destination) {
    std::string const* const bytes = memoryFileSystem.get_if(source);
    if (!bytes) throw InvalidOperation("TarvFile:Move File not found [" + source + "]");
    // The pointer dies with the erased entry, so the bytes are copied out first. Erasing before
    // storing also keeps a file that is moved onto its own path. An existing destination is
    // replaced, which the device version refuses.
    std::string const moved = *bytes;
    memoryFileSystem.erase(source);
    memoryFileSystem[destination] = moved;
}

void WebFileController::Copy(std::string const& source, std::string const& destination) {
    // The bytes are copied before the insert, which may shift the map's entries. A missing source
    // does nothing.
    if (std::string const* const bytes = memoryFileSystem.get_if(source))
        memoryFileSystem.insert_or_assign(destination, std::string(*bytes));
}

void WebFileController::WriteAllBytes(std::string const& path, std::string_view bytes) {
    memoryFileSystem[path] = bytes;
}

void WebFileController::WriteAllText(std::string const& path, std::string_view text) { pageStorage[path] = text; }

void FileSystemDirectoryController::CreateDirectory(std::string const& path) { fs::create_directories(path); }

bool FileSystemDirectoryController::Exists(std::string const& path) { return fs::is_directory(path); }

std::vector<std::string> FileSystemDirectoryController::GetFiles(std::string const& path) {
    return Entries(path, [](fs::directory_entry const& entry) { return entry.is_regular_file(); });
}

std::vector<std::string> FileSystemDirectoryController::GetDirectories(std::string const& path) {
    return Entries(path, [](fs::directory_entry const& entry) { return entry.is_directory(); });
}

std::string FileSystemDirectoryController::GetParent(std::string const& path) {
    return fs::absolute(path).parent_path().string();
}

// Takes everything inside along; a folder that doesn't exist is no error.
void FileSystemDirectoryController::DeleteDirectory(std::string const& path) { fs::remove_all(path); }

bool WebDirectoryController::Exists(std::string const&) {
    Log::Info("Exists not implemented for WebDirectoryController");
    return false;
}

std::vector<std::string> WebDirectoryController::GetDirectories(std::string const&) {
    Log::Info("GetDirectories not supported on MemoryFileSys");
    return {};
}

std::vector<std::string> WebDirectoryController::GetFiles(std::string const& path) {
    std::vector<std::string> files;
    for (auto const& [file, bytes] : memoryFileSystem)
        if (std::size_t const name = file.rfind('/'); name == path.size()) files.push_back(file);
    return files;
}

std::string WebDirectoryController::GetParent(std::string const& path) { return ParentByText(path); }

void WebDirectoryController::DeleteDirectory(std::string const& path) {
    // The loop header doesn't advance, because erase already returns the entry after the removed
    // one.
    for (auto file = memoryFileSystem.begin(); file != memoryFileSystem.end();)
        file = file->first.find(path) != std::string::npos ? memoryFileSystem.erase(file) : std::next(file);
}

BaseFileController& TarvFile::Controller() { return *Files(); }
// The previous controller is destroyed here, so don't keep a reference from Controller() across
// this call. Null isn't allowed, as Controller() dereferences the pointer unchecked.
void TarvFile::SetController(std::unique_ptr<BaseFileController> controller) { Files() = std::move(controller); }

std::optional<std::string> TarvFile::ReadAllText(std::string const& path) {
    // For a missing file OpenRead throws on the device and returns null on the web, and the stream
    // is used below without a check, so this has to come first.
    if (!Exists(path)) {
        Log::Info("No file at " + path);
        return std::nullopt;
    }
    Stream const file = Controller().OpenRead(path);
    std::string text(std::istreambuf_iterator<char>(*file), {});
    // Drops a UTF-8 byte order mark, which would otherwise stand before the first real character
    // and upset a parser.
    if (text.starts_with("\xEF\xBB\xBF")) text.erase(0, 3);
    return text;
}

BaseDirectoryController& TarvDirectory::Controller() { return *Folders(); }
void TarvDirectory::SetController(std::unique_ptr<BaseDirectoryController> controller) {
    Folders() = std::move(controller);
}
