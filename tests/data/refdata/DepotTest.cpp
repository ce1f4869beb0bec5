/*
 * Feeds ReadDepot with MessagePack bytes put together by hand, so that each marker and length can
 * be right or wrong on purpose. Hex and Text make the pieces, Packed joins them, Block compresses
 * them with LZ4, and Extension and Binary wrap the result. Read turns the rows that come back into
 * short texts to compare. The tests cover the accepted wrappings, content to skip and input that
 * must end in a Failure.
 */
#include "data/refdata/depots/Depot.h"

#include "Bakery.h"
#include "core/Failures.h"

#include <lz4.h>
#include <msgpack.hpp>

using namespace Com::Tarv::RefData;

namespace {

std::string Hex(std::string_view digits) {
    std::string bytes;
    // A space moves the position on by one, not two: in "c0 07" the space at 2 sets i back to 1,
    // and the loop's step takes it to 3, where 07 begins.
    for (std::size_t i = 0; i < digits.size(); i += 2)
        if (digits[i] != ' ')
            bytes += static_cast<char>(std::stoi(std::string(digits.substr(i, 2)), nullptr, 16));
        else
            --i;
    return bytes;
}

// Texts are appended as they stand, since they are taken for bytes already encoded. Other values,
// such as sizes, are encoded first. A text that should become a MessagePack string must therefore
// go through Text.
template <class... Parts> std::string Packed(Parts const&... parts) {
    std::string text;
    ((text +=
      [](auto const& part) {
          if constexpr (std::is_convertible_v<decltype(part), std::string_view>)
              return std::string(part);
          else {
              msgpack::sbuffer buffer;
              msgpack::pack(buffer, part);
              return std::string(buffer.data(), buffer.size());
          }
      }(parts)),
     ...);
    return text;
}

// Packed would copy a bare string unencoded, so it is packed inside a tuple of one. That puts the
// list marker 91 in front, and substr(1) takes this one byte off again.
std::string Text(std::string_view text) { return Packed(std::tuple(std::string(text))).substr(1); }

// Two settings, the second without a value.
std::string const plain =
    Packed(Hex("82"), Text("reference"), Text("settings"), Text("entities"), Hex("92"), //
           Hex("81"), Text("document"), Hex("92"), Text("heat"), Text("180"),           //
           Hex("82"), Text("document"), Hex("93"), Text("time"), Hex("c0 07"), Text("alt_values"), Hex("90"));

// A raw LZ4 block doesn't record its unpacked size, so the wrapping has to carry it. If the
// content doesn't fit into 1000 bytes, LZ4 returns 0 and the block is empty.
std::string Block(std::string_view content) {
    std::string block(1000, '\0');
    block.resize(static_cast<std::size_t>(
        LZ4_compress_default(content.data(), block.data(), static_cast<int>(content.size()), 1000)));
    return block;
}

// The marker c7 is followed by a length of one byte, so the payload may have at most 255 bytes.
// The same limit holds for c4 in Binary.
std::string Extension(char type, std::string const& payload) {
    return Hex("c7") + static_cast<char>(payload.size()) + type + payload;
}

std::string Binary(std::string const& block) { return Hex("c4") + static_cast<char>(block.size()) + block; }

std::vector<std::string> Read(std::string const& bytes) {
    static RowType const settings{
        .record = RecordTypeOf<Model::Settings>(),
        .localized = false,
        .make = []() -> std::shared_ptr<void> { return std::make_shared<Model::Settings>(); },
        .reference = nullptr,
        .active = nullptr,
        .prepare = nullptr,
    };
    std::vector<std::string> rows;
    // The rows come as pointers to void. The cast is right only because make above creates
    // Model::Settings, so the two must change together.
    for (auto const& row : ReadDepot(bytes, settings, {})) {
        auto const& setting = *static_cast<Model::Settings const*>(row.get());
        rows.push_back(setting.Reference + "=" + setting.Value.value_or("nothing"));
    }
    return rows;
}

TEST(DepotTest, ReadsTheSameRowsFromEveryWrapping) {
    auto const rows = testing::ElementsAre("heat=180", "time=nothing");
    EXPECT_THAT(Read(plain), rows);
    // Type 99 holds the unpacked size and a single block in one extension. Type 98 below holds
    // only sizes and heads a list in which each block follows as a binary of its own.
    EXPECT_THAT(Read(Extension(99, Packed(plain.size()) + Block(plain))), rows);

    // The first 30 bytes end right after 92, the head of the entities list (1 + 10 + 9 + 9 + 1).
    // The list is announced in one block and its elements lie in the other, so the reader must
    // carry on across blocks.
    auto const [first, second] = std::pair(plain.substr(0, 30), plain.substr(30));
    EXPECT_THAT(Read(Packed(Hex("92"), Extension(98, Packed(plain.size())), Binary(Block(plain)))), rows);
    EXPECT_THAT(Read(Packed(Hex("93"), Extension(98, Packed(first.size(), second.size())), Binary(Block(first)),
                            Binary(Block(second)))),
                rows);
}

TEST(DepotTest, SkipsWhatItDoesNotKnow) {
    // The unknown key comes first and has a nested value. Unless the whole value is skipped,
    // "document" isn't found where it begins.
    auto const entity =
        Packed(Hex("82"), Text("weather"), Hex("81 01 92 c0 c3"), Text("document"), Hex("91"), Text("heat"));
    // The nil in the list yields no row, and neither the unknown key with a map nor the nil key
    // disturbs the rest.
    EXPECT_THAT(Read(Packed(Hex("83"), Text("entities"), Hex("92"), entity, Hex("c0"), Text("Reference"),
                            Hex("81 c0 c0"), Hex("c0 c0"))),
                testing::ElementsAre("heat=nothing"));
}

TEST(DepotTest, WhatCannotBeReadFailsWithoutTakingMemory) {
    // Each 91 opens a list of one element, so the depth costs one byte per level. A reader that
    // recursed without a limit would run out of stack at 100,000.
    auto const nested = [](std::size_t depth) { return std::string(depth, '\x91') + '\xc0'; };
    // Wraps one alternative value in an otherwise valid row, so the failure can only come from the
    // entries.
    auto const altValue = [](std::string const& entries) {
        return Packed(Hex("81"), Text("entities"), Hex("91 82"), Text("document"), Hex("91"), Text("heat"),
                      Text("alt_values"), Hex("91"), entries);
    };
    // Announced numbers must not be believed: dd ff ff ff ff promises 4,294,967,295 elements and
    // ce ff ff ff ff as many bytes, with next to nothing behind them. Reserving memory by such a
    // number would fail before the reader noticed that the input ends.
    for (auto const& [what, bytes] : std::vector<std::pair<std::string, std::string>>{
             {"nothing", ""},
             {"nil", Hex("c0")},
             {"another value", Hex("07")},
             {"no entities", Hex("80")},
             {"a key that is no text", Hex("81 07 c0")},
             {"entities that are no list", Packed(Hex("81"), Text("entities"), Hex("80"))},
             {"a text where a record should be",
              Packed(Hex("81"), Text("entities"), Hex("91 81"), Text("document"), Text("x"))},
             {"a number where a text should be",
              Packed(Hex("81"), Text("entities"), Hex("91 81"), Text("document"), Hex("91 07"))},
             {"a list that announces four thousand million elements",
              Packed(Hex("81"), Text("entities"), Hex("dd ff ff ff ff"))},
             {"lists in lists without end", Packed(Hex("81"), Text("entities"), nested(100'000))},
             {"a block that claims to be huge",
              Packed(Hex("92"), Extension(98, Hex("ce ff ff ff ff")), Binary(Block(plain)))},
             {"a block that is shorter than it says",
              Packed(Hex("92"), Extension(98, Packed(plain.size() + 1)), Binary(Block(plain)))},
             {"a block without a size",
              Packed(Hex("93"), Extension(98, Packed(plain.size())), Binary(Block(plain)), Binary(Block(plain)))},
             {"a value before its column",
              altValue(Packed(Hex("82"), Text("value"), Text("1"), Text("attribute"), Text("value")))},
             {"a column that there isn't",
              altValue(Packed(Hex("82"), Text("attribute"), Text("Value"), Text("value"), Text("1")))},
             {"a value that doesn't fit its column",
              altValue(Packed(Hex("82"), Text("attribute"), Text("value"), Text("value"), Hex("07")))},
         })
        EXPECT_THROW(Read(bytes), Failure) << what;
    // Cuts the valid depot at each length from 0 up to one byte short, so an end in the middle of
    // any marker, text or list has to be noticed.
    for (std::size_t length = 0; length < plain.size(); ++length)
        EXPECT_THROW(Read(plain.substr(0, length)), Failure) << length;
}

}
