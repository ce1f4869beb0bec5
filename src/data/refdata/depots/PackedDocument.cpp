/*
 * Turns the bytes of a depot into a msgpack tree whose texts point into those bytes. Unpack first
 * walks the data with a visitor that only counts depth, and builds the tree if that succeeds. When
 * the root is one of the two LZ4 wrappings, the blocks are unpacked into one new document, which
 * passes the same check and takes the place of the first tree. ForEachEntry then serves those who
 * read maps from it.
 */
#include "data/refdata/depots/PackedDocument.h"

#include "core/Failures.h"

#include <lz4.h>
#include <msgpack.hpp>
#include <span>

namespace Com::Tarv::RefData {
namespace {

constexpr int deepest = 200;
constexpr int8_t blockArray = 98;
constexpr int8_t singleBlock = 99;
constexpr uint64_t bestCompression = 255; // no LZ4 block unpacks to more than this many times its size

// Walks a document without building anything. What passes holds every element that it announces, so the tree built
// afterwards can't take more than the size of one value for each byte.
struct SoundnessCheck : msgpack::null_visitor {
    int depth = 0;
    // Returning false stops the parser, so 200 levels pass and the 201st fails. Arrays and maps
    // share one count, since either may hold the other.
    bool start_array(uint32_t) { return ++depth <= deepest; }
    bool end_array() { return depth-- > 0; }
    bool start_map(uint32_t) { return ++depth <= deepest; }
    bool end_map() { return depth-- > 0; }
};

// Reads one value and moves on; its texts stay in `bytes`.
msgpack::object_handle Unpack(std::string_view& bytes) {
    SoundnessCheck check;
    // Becomes the length of the first value alone. Bytes after it are no error, which lets a
    // caller read several values in a row.
    std::size_t length = 0;
    if (!msgpack::parse(bytes.data(), bytes.size(), length, check))
        throw InvalidFormat("The data is cut off, damaged or nested too deeply");
    // Saying yes makes msgpack refer to texts, binaries and extensions in place instead of copying
    // them. The bytes must therefore outlive the handle.
    auto const keepTexts = [](msgpack::type::object_type, std::size_t, void*) { return true; };
    auto value = msgpack::unpack(bytes.data(), length, keepTexts);
    bytes.remove_prefix(length);
    return value;
}

std::string_view Extension(msgpack::object const& value, int8_t type) {
    if (value.type != msgpack::type::EXT || value.via.ext.type() != type) return {};
    return {value.via.ext.data(), value.via.ext.size};
}

std::string_view Block(msgpack::object const& value) {
    if (value.type != msgpack::type::BIN) throw InvalidFormat("A compressed block was expected");
    return {value.via.bin.ptr, value.via.bin.size};
}

// Takes the next number from `sizes` and appends that many bytes to the document, so sizes and
// blocks have to come in the same order. When the sizes run out, Unpack throws.
void AppendUnpacked(std::string& document, std::string_view& sizes, std::string_view block) {
    auto const size = Unpack(sizes);
    // Checked before any memory is taken: a block of 10 bytes may state 2550 at most. The type
    // comes first, since only a positive integer may be read as u64.
    if (size->type != msgpack::type::POSITIVE_INTEGER || size->via.u64 > block.size() * bestCompression)
        throw InvalidFormat("A block can't unpack to the size that it states");
    auto const start = document.size();
    document.resize(start + size->via.u64);
    auto const unpacked = LZ4_decompress_safe(block.data(), document.data() + start, static_cast<int>(block.size()),
                                              static_cast<int>(size->via.u64));
    // LZ4 gives a negative number for damaged data, or the count of bytes written. Fewer than
    // stated must fail too, or zeros from the resize would stay at the end.
    if (unpacked < 0 || static_cast<uint64_t>(unpacked) != size->via.u64)
        throw InvalidFormat("A block doesn't unpack to the size that it states");
}

// Nothing for a document that isn't compressed.
std::optional<std::string> Decompressed(msgpack::object const& root) {
    std::string document;
    if (auto content = Extension(root, singleBlock); !content.empty()) {
        // The content is a packed size followed by the block. Unpacking from this copy only skips
        // the size, while `content` still starts with it for AppendUnpacked to read.
        auto block = content;
        Unpack(block);
        AppendUnpacked(document, content, block);
        return document;
    }
    if (root.type != msgpack::type::ARRAY || root.via.array.size == 0) return std::nullopt;
    std::span const items(root.via.array.ptr, root.via.array.size);
    // In this form the first item lists the sizes and each further item is a block: sizes 1000 and
    // 400 with two blocks give a document of 1400 bytes. An ordinary array has no such extension
    // in front and is left as it is.
    auto sizes = Extension(items[0], blockArray);
    if (sizes.empty()) return std::nullopt;
    for (auto const& item : items.subspan(1)) AppendUnpacked(document, sizes, Block(item));
    return document;
}
}

// Keeps the bytes together with the tree that points into them. It is held by pointer and never
// moved, since moving a short string would move its characters away from under the tree.
struct PackedDocument::Tree {
    std::string bytes;
    msgpack::object_handle root;

    explicit Tree(std::string content)
        : bytes(std::move(content)) {
        std::string_view rest = bytes;
        root = Unpack(rest);
    }
};

PackedDocument::PackedDocument(std::string bytes)
    : tree(std::make_unique<Tree>(std::move(bytes))) {
    // The unpacked document owns its bytes, so the first tree may go once it is complete. Only one
    // layer of wrapping is removed.
    if (auto document = Decompressed(Root())) tree = std::make_unique<Tree>(std::move(*document));
}

// Defined here because the unique_ptr needs the whole Tree to delete it, and the header only
// declares it.
PackedDocument::~PackedDocument() = default;

msgpack::object const& PackedDocument::Root() const { return tree->root.get(); }

void ForEachEntry(msgpack::object const& map,
                  std::function<void(std::string_view, msgpack::object const&)> const& visit) {
    if (map.type != msgpack::type::MAP) throw InvalidFormat("A map was expected");
    for (auto const& [key, value] : std::span(map.via.map.ptr, map.via.map.size)) {
        if (key.type != msgpack::type::STR && key.type != msgpack::type::NIL)
            throw InvalidFormat("A key must be a text");
        visit(key.type == msgpack::type::STR ? std::string_view(key.via.str.ptr, key.via.str.size) : "", value);
    }
}

}
