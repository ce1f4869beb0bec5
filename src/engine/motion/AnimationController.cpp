/*
 * Loads animation files and answers lookups in their states. Get reads a file on the first request
 * for its name and passes the text to Parse, which has Tables build the controller and then checks
 * state names, sorts keys and events by time and stretches lengths. Playback relies on that order
 * and does not sort again. The controller is shared as const, and the pointers from Find and
 * Default lead into it, so they last only as long as it does.
 */
#include "engine/motion/AnimationController.h"

#include "engine/assets/Packaged.h"
#include "engine/assets/Tables.h"
#include "engine/services/CrashReporter.h"

using Controller = AnimationController;

template <> struct Describe<Controller::Key> {
    static constexpr std::string_view name = "key";
    static constexpr FieldList fields{Member<&Controller::Key::at>, Member<&Controller::Key::value>,
                                      Member<&Controller::Key::ease>};
};
template <> struct Describe<Controller::Track> {
    static constexpr std::string_view name = "track";
    // The keys are named outright because the file writes one "key" element for each, while the
    // member is called keys.
    static constexpr FieldList fields{Member<&Controller::Track::object>, Member<&Controller::Track::field>,
                                      Field{"key", &Controller::Track::keys}};
};
template <> struct Describe<Controller::Event> {
    static constexpr std::string_view name = "event";
    static constexpr FieldList fields{Member<&Controller::Event::at>, Member<&Controller::Event::call>,
                                      Member<&Controller::Event::number>};
};
template <> struct Describe<Controller::State> {
    static constexpr std::string_view name = "state";
    static constexpr FieldList fields{
        Member<&Controller::State::name>,          Member<&Controller::State::layer>,
        Member<&Controller::State::trigger>,       Member<&Controller::State::when>,
        Member<&Controller::State::from>,          Member<&Controller::State::then>,
        Member<&Controller::State::length>,        Member<&Controller::State::speed>,
        Member<&Controller::State::loop>,          Field{"track", &Controller::State::tracks},
        Field{"event", &Controller::State::events}};
};
template <> struct Describe<Controller> {
    static constexpr std::string_view name = "controller";
    static constexpr FieldList fields{Field{"state", &Controller::states}};
};

Controller::State const* Controller::Find(std::string_view state) const {
    auto const found = std::find_if(states.begin(), states.end(), [&](State const& s) { return s.name == state; });
    return found == states.end() ? nullptr : &*found;
}
Controller::State const* Controller::Default(int layer) const {
    auto const found = std::find_if(states.begin(), states.end(), [&](State const& s) { return s.layer == layer; });
    return found == states.end() ? nullptr : &*found;
}
// The highest layer counts, not how many are in use: states on layers 0 and 2 give 3, and
// Default(1) is then null.
int Controller::LayerCount() const {
    int count = 0;
    for (State const& state : states) count = std::max(count, state.layer + 1);
    return count;
}
float Controller::TotalLength() const {
    float total = 0;
    for (State const& state : states) total += state.length;
    return total;
}

std::shared_ptr<Controller const> Controller::Parse(std::string const& name, std::string text) {
    auto controller = std::make_shared<Controller>(Tables::Parse<Controller>(name, std::move(text)));
    for (State& state : controller->states) {
        // Runs once all states are read, so `then` and `from` may name a state further down the
        // file. An empty name means none was given.
        auto const check = [&](std::string const& other) {
            if (!other.empty() && !controller->Find(other))
                throw TemplateError(name + ": the state " + state.name + " names " + other + ", which is none");
        };
        check(state.then);
        check(state.from);
        // A stable sort keeps events of the same moment in the order they were written, which is
        // the order they are called in.
        std::ranges::stable_sort(state.events, {}, &Event::at);
        for (Track& track : state.tracks) {
            std::ranges::stable_sort(track.keys, {}, &Key::at);
            for (Key& key : track.keys) {
                // Must come before the next step, which reads value[0]; it also means that
                // playback finds at least one number in each key.
                if (key.value.empty())
                    throw TemplateError(name + ": a key of " + state.name + " for " + track.field + " has no value");
                // "0.8" becomes 0.8 and 0.8, so a scale changes on both axes; a rotation reads
                // only the first number.
                if (key.value.size() == 1) key.value.push_back(key.value[0]);
            }
        }
        // Needs the sorted order, as back() must be the latest event. An event at 0.5 in a state
        // of length 0.35 makes the length 0.5; playback stops at the length and would otherwise
        // not reach it. Late keys do not stretch a state.
        if (!state.events.empty()) state.length = std::max(state.length, state.events.back().at);
    }
    return controller;
}

bool Controller::Exists(std::string_view name) { return Packaged::Has("animations/" + std::string(name) + ".xml"); }

std::shared_ptr<Controller const> Controller::Get(std::string const& name) {
    static std::map<std::string, std::shared_ptr<Controller const>> known;
    // The entry is made before the file is looked for, so a name without a file stays known as
    // null and is reported only the first time.
    auto const [entry, isNew] = known.try_emplace(name);
    if (!isNew) return entry->second;
    std::string const file = "animations/" + name + ".xml";
    if (auto text = Packaged::Read(file))
        entry->second = Parse(file, std::move(*text));
    else
        CrashReporter::Report("AnimationController", "There is no " + file);
    return entry->second;
}
