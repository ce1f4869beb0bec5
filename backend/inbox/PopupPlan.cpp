/*
 * Reads the popup schedule from JSON and finds the turn that is on at a given moment. The
 * constructor checks the plan once, and At relies on it: the period it divides by is above zero,
 * and there is a popup to choose. A Turn refers to a popup inside the plan, so the plan must
 * outlive it.
 */
#include "backend/inbox/PopupPlan.h"

#include "core/Failures.h"
#include "engine/assets/Packaged.h"
#include "engine/services/SafeFile.h"
#include "engine/values/JsonRecords.h"

template <> struct Describe<PopupPlan::Popup> {
    using Record = PopupPlan::Popup;
    static constexpr FieldList fields{Member<&Record::Reference>, Member<&Record::Picture>, Member<&Record::Button>,
                                      Member<&Record::Action>, Member<&Record::Link>};
};

PopupPlan::PopupPlan(std::filesystem::path const& file) try {
    Json const written = Json::Parse(SafeFile::Read(file).value());
    firstStart = DateTime::ParseIso(written["first_start"].AsText()).ToUniversalTime();
    period = std::chrono::days(written["every_days"].AsInteger());
    length = std::chrono::hours(written["hours"].AsInteger());
    popups = FromJson<std::vector<Popup>>(written["popups"]);
    if (length <= TimeSpan::zero() || length >= period)
        throw InvalidFormat("a popup must end before the next one begins");
    if (popups.empty()) throw InvalidFormat("there is no popup");
} catch (std::exception const& error) {
    throw InvalidFormat(file.string() + ": " + error.what());
}

PopupPlan PopupPlan::Shipped() { return PopupPlan(Packaged::Folder() / "server" / "inbox" / "popups.json"); }

std::optional<PopupPlan::Turn> PopupPlan::At(DateTime now) const {
    // They also took turns before the first start, so that no clock finds the plan empty.
    auto turn = (now - firstStart) / period;
    // Division rounds towards zero, so before the first start the turn can come out one too high:
    // 13 days before it, with a period of 14, gives 0, which becomes -1.
    if (firstStart + turn * period > now) --turn;
    DateTime const start = firstStart + turn * period, end = start + length;
    if (now >= end) return std::nullopt;
    auto const count = static_cast<std::int64_t>(popups.size());
    // In C++ the remainder keeps the sign: with five popups, turn -1 gives -1, then 4, the last
    // one.
    Popup const& shown = popups[static_cast<std::size_t>((turn % count + count) % count)];
    // Such as "gems_20260109". Periods are whole days, so no two turns share a date.
    return Turn{shown.Reference + "_" + start.ToString("yyyyMMdd"), shown, start, end};
}
