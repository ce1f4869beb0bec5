#include "core/chance/DataStructureTools.h"

#include "core/numbers/Numbers.h"

std::string DataStructureTools::Join(std::string_view separator, std::vector<int> const& numbers) {
    return ListExtensions::Join(numbers, separator, NumberText<int>);
}

std::vector<int> DataStructureTools::SplitToIntArray(char separator, std::string_view text) {
    std::vector<int> numbers;
    while (true) {
        std::size_t const end = text.find(separator);
        numbers.push_back(ParseNumber<int>(text.substr(0, end)));
        if (end == std::string_view::npos) return numbers;
        text.remove_prefix(end + 1);
    }
}
