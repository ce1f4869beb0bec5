/*
 * Wraps pugixml so that mistakes in a table are reported with file, line and field. XmlFile keeps
 * the source text beside the parsed document, because lines are counted from offsets into it.
 * Reading a field through Text, directly or by way of Number, Flag or Numbers, marks it as known;
 * Finish must therefore come after the last read.
 */
#include "Row.h"

#include <algorithm>

XmlFile::XmlFile(std::string where)
    : path(std::move(where))
    , text(ReadFile(path)) {
    if (auto result = document.load_buffer(text.data(), text.size()); !result)
        throw Failure(At(result.offset), result.description());
}

Place XmlFile::At(std::ptrdiff_t offset) const {
    return {path, 1 + static_cast<int>(std::count(text.begin(), text.begin() + offset, '\n'))};
}

std::vector<Row> Row::Children() const {
    std::vector<Row> rows;
    for (auto child : node.children())
        if (child.type() == pugi::node_element) rows.emplace_back(file, child);
    return rows;
}

std::string Row::Text(char const* field) {
    if (!Has(field)) Refuse(field, "is missing");
    return Text(field, "");
}

std::string Row::Text(char const* field, std::string const& otherwise) {
    // Has does not mark a field, so one that is tested but not read is still refused by Finish.
    known.insert(field);
    return node.attribute(field).as_string(otherwise.c_str());
}

float Row::Number(char const* field, float otherwise) {
    return Has(field) ? Numbers(field, 1).front() : (known.insert(field), otherwise);
}

bool Row::Flag(char const* field) {
    auto value = Text(field, "false");
    if (value != "true" && value != "false") Refuse(field, "is neither true nor false");
    return value == "true";
}

std::vector<float> Row::Numbers(char const* field, std::size_t count) {
    std::vector<float> numbers;
    try {
        for (auto& part : Split(Text(field), ' ')) numbers.push_back(ToNumber(part));
    } catch (Failure const& failure) {
        Refuse(field, failure.what());
    }
    // For four numbers, "28" becomes 28 28 28 28, while "80 88" is refused.
    if (numbers.size() == 1) numbers.resize(count, numbers.front());
    if (numbers.size() != count) Refuse(field, "needs " + std::to_string(count) + " numbers");
    return numbers;
}

std::vector<std::pair<std::string, Place>> Row::Words() const {
    std::vector<std::pair<std::string, Place>> words;
    auto content = node.first_child();
    std::string text = content.value();
    for (std::size_t start = 0; (start = text.find_first_not_of(" \n\t", start)) != text.npos;) {
        // The last word may end without a blank after it; the minimum then turns npos into the end
        // of the text.
        auto end = std::min(text.find_first_of(" \n\t", start), text.size());
        words.emplace_back(text.substr(start, end - start),
                           file.At(content.offset_debug() + static_cast<std::ptrdiff_t>(start)));
        start = end;
    }
    return words;
}

void Row::Finish() const {
    for (auto attribute : node.attributes())
        if (!known.contains(attribute.name())) Refuse(attribute.name(), "is not known here");
}

void Row::Refuse(char const* field, std::string const& what) const {
    throw Failure(At(), "<" + std::string(Kind()) + "> field '" + field + "' " + what);
}
