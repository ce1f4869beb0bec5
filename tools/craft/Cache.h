// Finished pictures and sounds under the hash of all that they are made from. Every work tree and build form shares
// them.
#pragma once
#include <filesystem>
#include <functional>
#include <set>
#include <string>

class Cache {
public:
    Cache();

    // The file kept for `ingredients`; `make` writes it first if there is none yet.
    std::filesystem::path Get(std::string const& ingredients, std::string const& extension,
                              std::function<void(std::filesystem::path const&)> const& make) const;
    bool Has(std::string const& ingredients, std::string const& extension) const;

private:
    std::filesystem::path PathOf(std::string const& ingredients, std::string const& extension) const;
    void ForgetOld() const;

    std::filesystem::path folder;
};

std::string Hash(std::string const& text);

// Puts a copy of `from` in the place of `to` in one step, so that a running game never reads half a file.
void Deliver(std::filesystem::path const& from, std::filesystem::path const& to);

// Deletes the files in `folder`, also deep inside, that are not wanted any more.
void RemoveOthers(std::filesystem::path const& folder, std::set<std::filesystem::path> const& wanted);
