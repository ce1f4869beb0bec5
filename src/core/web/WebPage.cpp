#include "core/web/WebPage.h"

#include "core/texts/StringExtensions.h"

// A line break and a '<' may also begin a protobuf message, so the first tag has to be known.
bool WebPage::Is(std::string_view body) {
    body.remove_prefix(std::min(body.find_first_not_of(" \t\r\n\xEF\xBB\xBF"), body.size()));
    return std::ranges::any_of(
        std::array{"<!doctype", "<html", "<head", "<body", "<meta", "<script", "<!--", "<?xml"},
        [&](std::string_view tag) { return StringExtensions::EqualIgnoringCase(body.substr(0, tag.size()), tag); });
}

HttpResponse WebPage::AsFailure(HttpResponse response) {
    if (!response.Succeeded() || !response.Body || !Is(*response.Body)) return response;
    return {.Error = "A web page answered in place of the service"};
}
