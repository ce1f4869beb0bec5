// Which popup greets the players now. A person writes them in assets/inbox/popups.json, and they take turns for ever:
//
//     {"first_start": "2026-01-09T16:00:00Z", "every_days": 14, "hours": 72,
//      "popups": [{"reference": "gems", "picture": "gems", "button": "collect",
//                  "action": "grant_item.hard_currency.5"}, ...]}
//
// Both pictures stand in assets/pictures/features/popups.xml, with words in each language. The button gives an item,
// "grant_item.ITEM.COUNT", or opens a tab of the lobby, "go_to_panel.TAB"; "link" opens a page of the web.
#pragma once
#include "core/time/DateTime.h"

#include <filesystem>
#include <optional>
#include <string>
#include <vector>

class PopupPlan {
public:
    struct Popup {
        std::string Reference;
        std::string Picture;
        std::string Button;
        std::string Action;
        std::string Link;
    };
    struct Turn {
        // Never the same again, so that each turn greets and gives anew.
        std::string Id;
        Popup const& Shown;
        DateTime Start, End;
    };

    // A plan that makes no sense fails with an InvalidFormat.
    explicit PopupPlan(std::filesystem::path const& file);
    static PopupPlan Shipped();

    // None between two turns.
    std::optional<Turn> At(DateTime now) const;

private:
    DateTime firstStart;
    TimeSpan period{}, length{};
    std::vector<Popup> popups;
};
