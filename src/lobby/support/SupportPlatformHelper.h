// The way to the people who help: the help pages, and a case with what they need to know of the player.
#pragma once
#include "core/Callback.h"
#include "engine/values/Describe.h"

#include <string>

namespace Utilities::SupportPlatformHelper {

inline constexpr char const* AID_URL = "/aid/api/opencase";

enum class HelpCategories {
    CategoryAccount,
    CategoryGeneral,
    CategoryIap,
    CategoryBug,
    CategoryReportPlayer,
    CategoryQuestionAnswer,
    CategoryFeedback
};

// An index that is no category counts as a general question.
void SendSupportMessage(int categoryIndex, std::string const& message, std::string const& email, Callback success,
                        Callback failure);
void OpenFAQ();

}

template <> struct Names<Utilities::SupportPlatformHelper::HelpCategories> {
    using enum Utilities::SupportPlatformHelper::HelpCategories;
    static constexpr std::pair<Utilities::SupportPlatformHelper::HelpCategories, std::string_view> entries[]{
        {CategoryAccount, "CategoryAccount"},
        {CategoryGeneral, "CategoryGeneral"},
        {CategoryIap, "CategoryIap"},
        {CategoryBug, "CategoryBug"},
        {CategoryReportPlayer, "CategoryReportPlayer"},
        {CategoryQuestionAnswer, "CategoryQuestionAnswer"},
        {CategoryFeedback, "CategoryFeedback"}};
};
