// One element of an XML table. It knows its line, reads its fields as what they are meant to be,
// and refuses fields that nobody asked for.
#pragma once
#include "craft/Failure.h"
#include "craft/Process.h"
#include <array>
#include <optional>
#include <pugixml.hpp>
#include <set>
#include <string>
#include <vector>

class XmlFile {
public:
    explicit XmlFile(std::string path);

    pugi::xml_node Root() const { return document.document_element(); }
    Place At(std::ptrdiff_t offset) const;
    std::string const& Path() const { return path; }

private:
    std::string path;
    std::string text;
    pugi::xml_document document;
};

class Row {
public:
    Row(XmlFile const& file, pugi::xml_node node)
        : file(file)
        , node(node) {}

    std::string_view Kind() const { return node.name(); }
    Place At() const { return file.At(node.offset_debug()); }
    std::vector<Row> Children() const;

    bool Has(char const* field) const { return !node.attribute(field).empty(); }
    std::string Text(char const* field);
    std::string Text(char const* field, std::string const& otherwise);
    float Number(char const* field, float otherwise);
    bool Flag(char const* field);
    // As many numbers as asked for, separated by blanks; one number may stand for all of them.
    std::vector<float> Numbers(char const* field, std::size_t count);

    // The words between the opening and the closing tag, each with its place.
    std::vector<std::pair<std::string, Place>> Words() const;

    // Complains about the first field that was never read.
    void Finish() const;
    [[noreturn]] void Refuse(char const* field, std::string const& what) const;

private:
    XmlFile const& file;
    pugi::xml_node node;
    std::set<std::string> known;
};
