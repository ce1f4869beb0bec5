#include "data/refdata/RecordType.h"
#include "core/time/DateTime.h"

#include <algorithm>
#include <limits>
#include <msgpack.hpp>

namespace Com::Tarv::RefData {

Column const* RecordType::Find(std::string_view column) const {
    auto found = std::ranges::find(columns, column, &Column::name);
    return found == columns.end() ? nullptr : &*found;
}

bool IsAbsent(msgpack::object const& packed) { return packed.type == msgpack::type::NIL; }

void Read(msgpack::object const& packed, std::string& text) {
    if (IsAbsent(packed)) return text.clear();
    if (packed.type != msgpack::type::STR) throw msgpack::type_error();
    text.assign(packed.via.str.ptr, packed.via.str.size);
}

void Read(msgpack::object const& packed, std::optional<std::string>& text) {
    if (IsAbsent(packed)) return text.reset();
    Read(packed, text.emplace());
}

void Read(msgpack::object const& packed, int32_t& number) { packed.convert(number); }

void Read(msgpack::object const& packed, bool& flag) { packed.convert(flag); }

void Read(msgpack::object const& packed, float& number) { packed.convert(number); }

void Read(msgpack::object const& packed, DateTime& date) {
    static constexpr int64_t ticksPerSecond = 10'000'000;
    static constexpr int64_t unixEpoch = 62'135'596'800; // seconds since the start of year 1
    auto const time = packed.as<timespec>();
    // Checked before multiplying: the seconds of a packed date may be any number.
    if (time.tv_sec < -unixEpoch || time.tv_sec > std::numeric_limits<int64_t>::max() / ticksPerSecond - unixEpoch)
        throw msgpack::type_error();
    date = DateTime((time.tv_sec + unixEpoch) * ticksPerSecond + time.tv_nsec / 100, DateTimeKind::Utc);
}

std::span<msgpack::object const> ReadList(msgpack::object const& packed) {
    if (IsAbsent(packed)) return {};
    if (packed.type != msgpack::type::ARRAY) throw msgpack::type_error();
    return {packed.via.array.ptr, packed.via.array.size};
}

void ReadRecord(msgpack::object const& packed, RecordType const& type, void* record) {
    auto const values = ReadList(packed);
    auto const known = std::min(values.size(), type.columns.size()); // either side may know more fields
    for (std::size_t i = 0; i < known; ++i) type.columns[i].read(values[i], record);
}

}
