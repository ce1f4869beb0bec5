// The content of a depot file as a tree of packed values, with its LZ4 wrapping removed. Depots come from outside: what
// is cut off, wrongly announced or nested too deeply fails with InvalidFormat before memory is spent on it.
#pragma once
#include <functional>
#include <memory>
#include <msgpack/object_fwd.hpp>
#include <string>
#include <string_view>

namespace Com::Tarv::RefData {

class PackedDocument {
public:
    explicit PackedDocument(std::string bytes);
    ~PackedDocument();
    PackedDocument(PackedDocument const&) = delete;
    PackedDocument& operator=(PackedDocument const&) = delete;

    msgpack::object const& Root() const;

private:
    struct Tree;
    std::unique_ptr<Tree> tree;
};

// Every entry of a packed map, in order. A key is a text, or nil, which counts as empty.
void ForEachEntry(msgpack::object const& map,
                  std::function<void(std::string_view key, msgpack::object const& value)> const& visit);

}
