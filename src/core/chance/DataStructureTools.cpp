/*
 * Turns lists of whole numbers into separated text and back, leaving each step to the shared list,
 * text and number helpers.
 */
#include "core/chance/DataStructureTools.h"

#include "core/texts/StringExtensions.h"

std::string DataStructureTools::Join(std::string_view separator, std::vector<int> const& numbers) {
    return ListExtensions::Join(numbers, separator, NumberText<int>);
}

std::vector<int> DataStructureTools::SplitToIntArray(char separator, std::string_view text) {
    return ListExtensions::Map(StringExtensions::Split(text, separator), ParseNumber<int>);
}
