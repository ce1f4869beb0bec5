// Rows that resemble each other are written by pattern, in a file that is an object instead of a list:
//
//     {"patterns": {"person": {"reference": "expert_{who}", "name": "expert.{who}"},
//                   "common": {"like": "person", "gem_value": 3}},
//      "rows": [{"like": "common", "{who}": "inkvar", "unlock_stage": "stage_11"}]}
//
// A member in braces fills the same words in all texts of the row. A text that is nothing but a placeholder becomes the
// value itself, so numbers stay numbers. What a row says wins over its pattern, member by member.
//
// Rows for each row of another model take the values in braces from there, and {number}, its place from 1 on. With
// "of", only rows like those patterns count, and each pattern brings members of its own:
//
//     {"for_each": "expert", "of": {"common": {"weight": 30}, "rare": {"weight": 9}}, "reference": "small.{who}"}
#pragma once
#include "engine/values/Json.h"

#include <functional>

namespace Com::Tarv::RefData {

// Of two objects every member, and of all else the second.
Json Merged(Json base, Json const& more);
// The value with all placeholders in its texts filled; the function gets "who" for "{who}".
Json Filled(Json const& value, std::function<Json(std::string_view)> const& valueOf);

// The rows of a file with what they have from their patterns, and all placeholders still open.
std::vector<Json> OpenRows(Json const& file);
// The finished rows. `openRowsOf` tells those of another model.
std::vector<Json> FinishedRows(Json const& file,
                               std::function<std::vector<Json>(std::string const& model)> const& openRowsOf);

}
