/*
 * Writes new content to a temporary file beside the old one, syncs it, renames it into place and
 * then syncs the folder, so that the new name lasts too. Reading takes a whole file into a string,
 * up to a limit. Both keep their descriptor in a small owner that closes it on every way out, also
 * when an exception passes.
 */
#include "engine/services/SafeFile.h"

#include <fcntl.h>
#include <sys/stat.h>
#include <unistd.h>

namespace fs = std::filesystem;

namespace {

// The default for `code` is evaluated at each call, so errno must still be that of the failed
// call.
[[noreturn]] void Fail(char const* what, fs::path const& file, int code = errno) {
    throw fs::filesystem_error(what, file, std::error_code(code, std::generic_category()));
}

class OpenFile {
public:
    OpenFile(int opened, char const* what, fs::path const& file)
        : number(opened) {
        // A constructor that throws gets no destructor call, so close never sees a negative
        // number.
        if (number < 0) Fail(what, file);
    }
    ~OpenFile() { close(number); }
    OpenFile(OpenFile const&) = delete;
    OpenFile& operator=(OpenFile const&) = delete;

    operator int() const { return number; }

private:
    int number;
};

void WriteAll(int output, std::string_view content, fs::path const& file) {
    while (!content.empty()) {
        auto written = write(output, content.data(), content.size());
        if (written < 0 && errno != EINTR) Fail("The file cannot be written", file);
        if (written > 0) content.remove_prefix(static_cast<std::size_t>(written));
    }
    // Has to succeed before the rename, or the new name could reach the disk ahead of its content.
    if (fsync(output) != 0) Fail("The file cannot be written", file);
}

}

void SafeFile::Write(fs::path const& file, std::string_view content, Readers readers) {
    // In the same folder, because a rename cannot cross file systems.
    std::string beside = file.string() + ".XXXXXX";
    try {
        OpenFile const output(mkstemp(beside.data()), "No file can be made", file);
        if (readers == Readers::Everybody && fchmod(output, 0644) != 0) Fail("The file cannot be made readable", file);
        WriteAll(output, content, file);
        fs::rename(beside, file);
    } catch (...) {
        unlink(beside.c_str());
        throw;
    }
    auto const folder = file.has_parent_path() ? file.parent_path() : fs::path(".");
    fsync(OpenFile(open(folder.c_str(), O_RDONLY | O_DIRECTORY), "The folder cannot be opened", folder));
}

std::optional<std::string> SafeFile::Read(fs::path const& file, std::size_t most) {
    int const opened = open(file.c_str(), O_RDONLY | O_CLOEXEC);
    if (opened < 0 && errno == ENOENT) return std::nullopt;
    OpenFile const input(opened, "The file cannot be opened", file);

    struct stat facts {};
    if (fstat(input, &facts) != 0) Fail("The file cannot be read", file);
    std::string content;
    std::size_t length = 0;
    // One byte more than expected, so that the end is met without growing.
    content.resize(std::min(most, static_cast<std::size_t>(facts.st_size)) + 1);
    while (true) {
        auto got = read(input, content.data() + length, content.size() - length);
        if (got < 0 && errno == EINTR) continue;
        if (got < 0) Fail("The file cannot be read", file);
        if (got == 0) break;
        length += static_cast<std::size_t>(got);
        if (length > most) Fail("The file is too large", file, EFBIG);
        // Keeps at least one byte free, so that a read of 0 can only mean the end. A file of 10
        // bytes gets 11: the first read fills 10, the second returns 0.
        if (length == content.size()) content.resize(std::min(2 * length, most + 1));
    }
    content.resize(length);
    return content;
}
