// Files and folders by path, through controllers that can be replaced: one works on the device's files, the other keeps
// everything in memory, for a game that runs inside a web page. New code uses engine/services/SafeFile.h.
#pragma once
#include "core/collections/OrderedMap.h"
#include "core/time/DateTime.h"

#include <iosfwd>
#include <memory>

namespace Tarv::Core {

using Stream = std::unique_ptr<std::iostream>;

// By itself it knows no files.
class BaseFileController {
public:
    // SetController takes a pointer to the base type, so a controller may be destroyed through it;
    // that needs the virtual destructor.
    virtual ~BaseFileController() = default;

    // A controller that leaves out an override gets the quiet answers of this class: no file,
    // length zero, nothing written. The call returns normally, so the caller doesn't notice that
    // nothing was done.
    virtual bool Exists(std::string const&) { return false; }
    // WebFileController doesn't override this, so there each path gets 1 January 1970, whether or
    // not it has a file. Don't judge the age of a file by it in a web page.
    virtual DateTime GetCreationTime(std::string const&) { return {1970, 1, 1}; }
    // Zero is also the length of an empty file, so it takes Exists to tell the two apart.
    virtual std::int64_t GetFileLength(std::string const&) { return 0; }
    virtual Stream OpenRead(std::string const&);
    // At the start, without cutting what is there.
    virtual Stream OpenWrite(std::string const&);
    // FileSystemFileController keeps this empty body. Shared code can therefore write to a stream
    // and then call SaveStream without asking which controller is set.
    virtual void SaveStream(std::iostream&, std::string const&) {}
    virtual Stream Create(std::string const&);
    virtual void Delete(std::string const&) {}
    virtual std::string GetParent(std::string const&) { return ""; }
    // Neither this nor Copy returns a result; a caller that depends on the outcome has to look for
    // the destination afterwards.
    virtual void Move(std::string const&, std::string const&) {}
    virtual void Copy(std::string const&, std::string const&) {}
    // The view carries its own length, so the bytes may contain zeros.
    virtual void WriteAllBytes(std::string const&, std::string_view) {}
    // Lines end with one character, however they were written.
    virtual void WriteAllText(std::string const&, std::string_view) {}
};

// Overrides everything except SaveStream, which stays without effect here.
class FileSystemFileController : public BaseFileController {
public:
    bool Exists(std::string const& path) override;
    DateTime GetCreationTime(std::string const& path) override;
    std::int64_t GetFileLength(std::string const& path) override;
    Stream OpenRead(std::string const& path) override;
    Stream OpenWrite(std::string const& path) override;
    Stream Create(std::string const& path) override;
    void Delete(std::string const& path) override;
    std::string GetParent(std::string const& path) override;
    void Move(std::string const& source, std::string const& destination) override;
    void Copy(std::string const& source, std::string const& destination) override;
    void WriteAllBytes(std::string const& path, std::string_view bytes) override;
    void WriteAllText(std::string const& path, std::string_view text) override;
};

// Overrides everything except GetCreationTime. Writing through a stream takes two steps here: fill
// what OpenWrite returned, then pass it to SaveStream with the path.
class WebFileController : public BaseFileController {
public:
    bool Exists(std::string const& path) override;
    std::int64_t GetFileLength(std::string const& path) override;
    Stream OpenRead(std::string const& path) override;
    // Not tied to the path; hand it to `SaveStream`.
    Stream OpenWrite(std::string const& path) override;
    // The stream is only borrowed: the caller still owns it after the call.
    void SaveStream(std::iostream& stream, std::string const& path) override;
    Stream Create(std::string const& path) override;
    void Delete(std::string const& path) override;
    std::string GetParent(std::string const& path) override;
    void Move(std::string const& source, std::string const& destination) override;
    void Copy(std::string const& source, std::string const& destination) override;
    void WriteAllBytes(std::string const& path, std::string_view bytes) override;
    // Into the page's own store, apart from the files.
    void WriteAllText(std::string const& path, std::string_view text) override;
};

// The counterpart for folders. By itself it finds none: the lists are empty, and creating or
// deleting does nothing.
class BaseDirectoryController {
public:
    virtual ~BaseDirectoryController() = default;

    // WebDirectoryController keeps this empty body, since folders there follow from the paths of
    // files. Creating one in a web page leaves no trace.
    virtual void CreateDirectory(std::string const&) {}
    virtual bool Exists(std::string const&) { return false; }
    virtual std::vector<std::string> GetFiles(std::string const&) { return {}; }
    virtual std::vector<std::string> GetDirectories(std::string const&) { return {}; }
    virtual std::string GetParent(std::string const&) { return ""; }
    virtual void DeleteDirectory(std::string const&) {}
};

// Overrides the whole base, so none of the quiet answers above remain.
class FileSystemDirectoryController : public BaseDirectoryController {
public:
    void CreateDirectory(std::string const& path) override;
    bool Exists(std::string const& path) override;
    std::vector<std::string> GetFiles(std::string const& path) override;
    std::vector<std::string> GetDirectories(std::string const& path) override;
    std::string GetParent(std::string const& path) override;
    void DeleteDirectory(std::string const& path) override;
};

// Folders are only guessed from the paths of the files: by their length when they are listed, by the text they contain
// when they are deleted.
class WebDirectoryController : public BaseDirectoryController {
public:
    // These two aren't known here, and say so in the log.
    bool Exists(std::string const& path) override;
    std::vector<std::string> GetDirectories(std::string const& path) override;
    std::vector<std::string> GetFiles(std::string const& path) override;
    std::string GetParent(std::string const& path) override;
    void DeleteDirectory(std::string const& path) override;
};

namespace TarvFile {

// Ask for it anew at each use, as the functions below do, because SetController can put another
// controller in its place.
BaseFileController& Controller();
// Takes over ownership, so the caller has to move its pointer in.
void SetController(std::unique_ptr<BaseFileController> controller);

// These functions hold no state. Each one passes its arguments to the controller that is set at
// that moment, so a replacement counts from the next call on.
inline bool Exists(std::string const& path) { return Controller().Exists(path); }
inline DateTime GetCreationTime(std::string const& path) { return Controller().GetCreationTime(path); }
inline std::int64_t GetFileLength(std::string const& path) { return Controller().GetFileLength(path); }
inline std::string GetParent(std::string const& path) { return Controller().GetParent(path); }

// The caller owns the returned stream, which is destroyed together with its pointer.
inline Stream OpenRead(std::string const& path) { return Controller().OpenRead(path); }
// For code that runs with either controller: open the path, write, then call SaveStream with the
// same path while the stream still exists. Leaving out the last step loses the data in a web page.
inline Stream OpenWrite(std::string const& path) { return Controller().OpenWrite(path); }
inline void SaveStream(std::iostream& stream, std::string const& path) { Controller().SaveStream(stream, path); }
inline Stream Create(std::string const& path) { return Controller().Create(path); }

inline void Delete(std::string const& path) { Controller().Delete(path); }
inline void Move(std::string const& source, std::string const& destination) { Controller().Move(source, destination); }
inline void Copy(std::string const& source, std::string const& destination) { Controller().Copy(source, destination); }

inline void WriteAllBytes(std::string const& path, std::string_view bytes) { Controller().WriteAllBytes(path, bytes); }
inline void WriteAllText(std::string const& path, std::string_view text) { Controller().WriteAllText(path, text); }
// None when there is no file.
std::optional<std::string> ReadAllText(std::string const& path);
}

namespace TarvDirectory {

// Separate from the controller for files. A game in a web page has to set both, or files and
// folders would be looked up in different places.
BaseDirectoryController& Controller();
void SetController(std::unique_ptr<BaseDirectoryController> controller);

// Don't check the result with Exists in code that also runs in a web page: there the call does
// nothing, and Exists can't know folders.
inline void CreateDirectory(std::string const& path) { Controller().CreateDirectory(path); }
inline bool Exists(std::string const& path) { return Controller().Exists(path); }
inline std::vector<std::string> GetFiles(std::string const& path) { return Controller().GetFiles(path); }
// An empty list doesn't prove that there are no folders, because the web controller can't tell.
inline std::vector<std::string> GetDirectories(std::string const& path) { return Controller().GetDirectories(path); }
inline std::string GetParent(std::string const& path) { return Controller().GetParent(path); }
inline void DeleteDirectory(std::string const& path) { Controller().DeleteDirectory(path); }
}
}
