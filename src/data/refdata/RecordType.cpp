/*
 * Turns unpacked msgpack values into the fields of a record, led by a table of columns. ReadRecord
 * walks the packed list and the columns side by side, and each column's `read` comes back to the
 * Read for its member's type, so records inside records are read the same way. A value of the
 * wrong form ends it with InvalidFormat and leaves the record partly filled.
 */
#include "data/refdata/RecordType.h"

#include "core/time/TimeTools.h"

#include <algorithm>
#include <msgpack.hpp>
#include <utility>

namespace Com::Tarv::RefData {

Column const* RecordType::Find(std::string_view column) const {
    auto found = std::ranges::find(columns, column, &Column::name);
    return found == columns.end() ? nullptr : &*found;
}

void RecordType::VisitReferences(void const* record, OnReference const& visit) const {
    for (Column const& column : columns) column.visitReferences(record, visit);
}

bool IsAbsent(msgpack::object const& packed) { return packed.type == msgpack::type::NIL; }

void Read(msgpack::object const& packed, std::string& text) {
    if (IsAbsent(packed)) return text.clear();
    if (packed.type != msgpack::type::STR) throw InvalidFormat("A text was expected");
    text.assign(packed.via.str.ptr, packed.via.str.size);
}

void Read(msgpack::object const& packed, std::optional<std::string>& text) {
    if (IsAbsent(packed)) return text.reset();
    // The text is created before it is read, so a packed empty text stays different from nil,
    // which leaves no value.
    Read(packed, text.emplace());
}

void Read(msgpack::object const& packed, int32_t& number) {
    // 3,000,000,000 comes as a POSITIVE_INTEGER and fails the range, -5 comes as a
    // NEGATIVE_INTEGER and fits.
    bool const fits = packed.type == msgpack::type::POSITIVE_INTEGER   ? std::in_range<int32_t>(packed.via.u64)
                      : packed.type == msgpack::type::NEGATIVE_INTEGER ? std::in_range<int32_t>(packed.via.i64)
                                                                       : false;
    if (!fits) throw InvalidFormat("A whole number of 32 bits was expected");
    // Right for positive numbers too: what passed the check is at most 2,147,483,647 and reads the
    // same as u64 and i64.
    number = static_cast<int32_t>(packed.via.i64);
}

void Read(msgpack::object const& packed, bool& flag) {
    if (packed.type != msgpack::type::BOOLEAN) throw InvalidFormat("A flag was expected");
    flag = packed.via.boolean;
}

void Read(msgpack::object const& packed, float& number) {
    switch (packed.type) {
    case msgpack::type::FLOAT32:
    // msgpack keeps floats of both widths in f64.
    case msgpack::type::FLOAT64: number = static_cast<float>(packed.via.f64); break;
    case msgpack::type::POSITIVE_INTEGER: number = static_cast<float>(packed.via.u64); break;
    case msgpack::type::NEGATIVE_INTEGER: number = static_cast<float>(packed.via.i64); break;
    default: throw InvalidFormat("A number was expected");
    }
}

void Read(msgpack::object const& packed, DateTime& date) {
    try {
        auto const time = packed.as<timespec>();
        if (time.tv_nsec >= 1'000'000'000) throw InvalidFormat("A second has no more than 1,000,000,000 nanoseconds");
        // Nanoseconds become steps of 100: 1,550 of them give 15, and the rest is dropped.
        date = TimeTools::DateTimeUtcFromSecondsSinceEpoch(time.tv_sec) + TimeSpan(time.tv_nsec / 100);
    } catch (msgpack::type_error const&) {
        throw InvalidFormat("A date was expected");
    } catch (OutOfRange const& error) {
        throw InvalidFormat(error.what());
    }
}

std::span<msgpack::object const> ReadList(msgpack::object const& packed) {
    if (IsAbsent(packed)) return {};
    if (packed.type != msgpack::type::ARRAY) throw InvalidFormat("A list was expected");
    // The span points into the packed value and must not outlive it.
    return {packed.via.array.ptr, packed.via.array.size};
}

void ReadRecord(msgpack::object const& packed, RecordType const& type, void* record) {
    auto const values = ReadList(packed);
    // With 5 values for 7 columns the last two fields stay as they were, so a new field belongs at
    // the end.
    auto const known = std::min(values.size(), type.columns.size()); // either side may know more fields
    for (std::size_t i = 0; i < known; ++i) type.columns[i].read(values[i], record);
}

}
