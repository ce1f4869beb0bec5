/*
 * Plays the states of a controller on an object and those below it, one state at a time in each
 * layer. StepAll visits the enabled animators; for each layer Advance first asks Wanted for a
 * state to change to, then AdvanceLayer moves the time, shows the tracks, calls the events that
 * are due and goes on to what follows at the end. States are entered through Enter, which sets
 * state, time and event count together. Layers point into the controller, so changing it must
 * rebuild them through Rebind.
 */
#include "engine/motion/Animator.h"

#include "engine/assets/Registered.h"
#include "engine/assets/Template.h"
#include "engine/frame/Guard.h"
#include "engine/services/CrashReporter.h"

template <> struct Describe<Animator> {
    static constexpr std::string_view name = "Animator";
    // The template says "controller" for what is kept in `file`; the member called controller
    // holds the loaded animation.
    static constexpr FieldList fields{Field{"controller", &Animator::file, Existing<AnimationController::Exists>},
                                      Member<&Animator::speed>};
};
template struct Registered<Animator>;

// Allocated and never freed, so the list outlives static destruction and can still be used while
// the program shuts down.
static std::vector<Ref<Animator>>& Active() {
    static auto& active = *new std::vector<Ref<Animator>>;
    return active;
}

// The first component that is not destroyed and knows the operation wins. `owner` is written only
// on success.
static OperationAccess const* FindOperation(SceneObject const& object, std::string_view name, Component*& owner) {
    for (auto const& component : object.Components()) {
        ComponentEntry const* const entry = component->Destroyed() ? nullptr : ComponentRegistry::Of(*component);
        if (OperationAccess const* const operation = entry ? entry->Operation(name) : nullptr) {
            owner = component.get();
            return operation;
        }
    }
    return nullptr;
}

// Where an object is, as keyframes name it.
static bool IsPlace(std::string_view field) {
    static constexpr std::string_view places[]{"offset", "size", "scale", "rotation", "turn", "active"};
    return std::find(std::begin(places), std::end(places), field) != std::end(places);
}

// A component of that object and one of its fields: "CanvasGroup.alpha". None when there is no such thing to move.
static std::pair<Component*, FieldAccess const*> FindField(SceneObject const& object, std::string_view path) {
    // Without a dot, substr takes the whole path as the component's name, and the test against
    // npos below then leaves the field null.
    std::size_t const dot = path.find('.');
    ComponentEntry const* const wanted = ComponentRegistry::Find(path.substr(0, dot));
    FieldAccess const* const field = wanted && dot != path.npos ? wanted->Field(path.substr(dot + 1)) : nullptr;
    // Only fields that can be reached as floats can be moved by keys; others count as not found.
    if (field && field->floats)
        for (auto const& component : object.Components())
            if (&component->Type() == wanted->type) return {component.get(), field};
    return {};
}

// What is misspelt is found when the template is checked, not when the clip plays.
void Animator::FieldsChanged() {
    // With no file named, a controller that was given through SetController stays in place.
    if (file.empty()) return;
    // Get returns the same pointer for the same name and SetController ignores it, so a further
    // change of fields does not restart the animation, though the checks below run again.
    SetController(AnimationController::Get(file));
    if (!controller) return;
    for (State const& state : controller->states) {
        auto const refuse = [&](std::string const& why) {
            throw TemplateError("animations/" + file + ".xml: " + state.name + " " + why);
        };
        for (auto const& event : state.events)
            if (Component* able = nullptr; !FindOperation(Owner(), event.call, able))
                refuse("calls " + event.call + ", which nothing on " + Owner().Name() + " can do");
        for (auto const& track : state.tracks) {
            SceneObject const* const moved = track.object.empty() ? &Owner() : Owner().Find(track.object);
            if (!moved) refuse("moves " + track.object + ", which is not below " + Owner().Name());
            if (!IsPlace(track.field) && !FindField(*moved, track.field).first)
                refuse("changes " + track.field + ", which " + moved->Name() + " does not have");
        }
    }
}

void Animator::SetController(std::shared_ptr<AnimationController const> to) {
    if (to == controller) return;
    controller = std::move(to);
    Rebind();
}

void Animator::Rebind() {
    triggers.clear();
    values.clear();
    // This replaces the layers, so a reference to one held further up the call stack is no longer
    // valid; AdvanceLayer watches for that.
    layers.assign(controller ? static_cast<std::size_t>(controller->LayerCount()) : 0, {});
    for (std::size_t i = 0; i < layers.size(); ++i) Enter(layers[i], controller->Default(static_cast<int>(i)));
}

void Animator::SetTrigger(std::string_view name) {
    bool const known = controller && std::any_of(controller->states.begin(), controller->states.end(),
                                                 [&](State const& state) { return state.trigger == name; });
    // A trigger that no state answers to is not kept, since nothing would ever use it up.
    if (!known)
        CrashReporter::Report("Animator", "No animation of " + Owner().Path() + " answers to " + std::string(name));
    // Set twice before it is used, a trigger still counts once.
    if (known && std::find(triggers.begin(), triggers.end(), name) == triggers.end()) triggers.emplace_back(name);
}
void Animator::ResetTrigger(std::string_view name) { std::erase(triggers, name); }
// Flags live among the numbers as 1 and 0, so conditions have one map to look in.
void Animator::SetBool(std::string_view name, bool on) { SetFloat(name, on ? 1 : 0); }
void Animator::SetFloat(std::string_view name, float to) { values.insert_or_assign(std::string(name), to); }

void Animator::Play(std::string_view name, float from) {
    State const* const state = controller ? controller->Find(name) : nullptr;
    if (!state) {
        CrashReporter::Report("Animator", Owner().Path() + " has no animation " + std::string(name));
        return;
    }
    // Goes there directly: the state's own trigger, condition and `from` are not asked. The index
    // fits, as Rebind made layers for the highest layer in the controller.
    Enter(layers[static_cast<std::size_t>(state->layer)], state, from);
}

std::string Animator::CurrentState(int layer) const {
    // at() throws for a layer that does not exist; a negative one turns into a huge index and
    // throws as well.
    auto const& at = layers.at(static_cast<std::size_t>(layer));
    return at.state ? at.state->name : "";
}
float Animator::CurrentLength(int layer) const {
    auto const& at = layers.at(static_cast<std::size_t>(layer));
    return at.state ? at.state->length : 0;
}

// Shown again, it begins anew.
void Animator::OnEnable() {
    Active().push_back(*this);
    // Without a controller there are no layers, so it is not dereferenced. Triggers and values set
    // earlier are kept, unlike in Rebind.
    for (std::size_t i = 0; i < layers.size(); ++i) Enter(layers[i], controller->Default(static_cast<int>(i)));
}
// Blanks the entry instead of erasing it: StepAll may be walking the list, and erasing would shift
// the animators after this one.
void Animator::OnDisable() { std::replace(Active().begin(), Active().end(), Ref<Animator>(*this), Ref<Animator>()); }

void Animator::StepAll(float seconds) {
    auto& active = Active();
    // Walks by index because an animator enabled on the way is appended and may move the storage.
    // The count is taken beforehand, so such a newcomer waits for the next call.
    for (std::size_t i = 0, count = active.size(); i < count; ++i)
        if (Ref<Animator> const animator = active[i])
            Guard([&] { return "an animation of " + animator->Owner().Path(); }, [&] { animator->Advance(seconds); });
    std::erase_if(active, [](auto& animator) { return !animator; });
}

void Animator::Advance(float seconds) {
    // Both conditions are tested again for each layer, since an event may have switched the object
    // off or brought a controller with fewer layers.
    for (std::size_t i = 0; i < layers.size() && ActiveAndEnabled(); ++i) {
        if (State const* const next = Wanted(layers[i])) Enter(layers[i], next);
        // Stopping halts only the time; triggers and conditions above still change states.
        if (!stopped) AdvanceLayer(layers[i], seconds * speed);
    }
}

void Animator::Enter(Layer& layer, State const* state, float from) {
    // `from` is a share of the length: 0.5 of 0.35 starts at 0.175. Events before that moment are
    // passed over, while one exactly at it is still called on the next advance.
    layer = {state, state ? from * state->length : 0, 0};
    if (!state) return;
    while (layer.called < state->events.size() && state->events[layer.called].at < layer.time) ++layer.called;
    // Shown at once, so the object does not keep the look of the state before until time moves on.
    Show(*state, layer.time);
}

bool Animator::Holds(std::string const& condition) const {
    auto const value = [&](std::string_view name) {
        auto const found = values.find(name);
        // A value nobody has set counts as 0, so "!ready" holds from the start.
        return found == values.end() ? 0 : found->second;
    };
    if (condition.starts_with('!')) return value(std::string_view(condition).substr(1)) == 0;
    std::size_t const sign = condition.find_first_of("<>");
    if (sign == condition.npos) return value(condition) != 0;
    float limit = 0;
    // For "progress>0.5" the sign is at 8 and reading starts at 9. Text that is no number leaves
    // the limit at 0, and so does a space after the sign, which from_chars does not skip.
    std::from_chars(condition.data() + sign + 1, condition.data() + condition.size(), limit);
    float const now = value(std::string_view(condition).substr(0, sign));
    return condition[sign] == '>' ? now > limit : now < limit;
}

// The first state that a trigger or condition leads to now; a trigger is used up by it.
Animator::State const* Animator::Wanted(Layer const& layer) {
    for (State const& state : controller->states) {
        // A layer does not know its number and is recognised by its address, so the caller must
        // pass the element of `layers` itself and not a copy.
        if (&layer != &layers[static_cast<std::size_t>(state.layer)]) continue;
        if (!state.from.empty() && (!layer.state || layer.state->name != state.from)) continue;
        if (!state.trigger.empty()) {
            auto const trigger = std::find(triggers.begin(), triggers.end(), state.trigger);
            // A trigger whose extra condition fails is not used up; it waits until the condition
            // holds or it is reset.
            if (trigger == triggers.end() || (!state.when.empty() && !Holds(state.when))) continue;
            // Layers are asked in turn, so if states in two layers answer to one trigger, only the
            // lower layer gets it.
            triggers.erase(trigger);
            return &state;
        }
        // A condition can hold for many steps, so the state already playing is left out or it
        // would restart each time. A trigger may restart it.
        if (!state.when.empty() && layer.state != &state && Holds(state.when)) return &state;
    }
    return nullptr;
}

void Animator::AdvanceLayer(Layer& layer, float seconds) {
    State const* const state = layer.state;
    if (!state) return;
    // What is shown and called may lead elsewhere, or to another controller, which has other layers.
    auto const playing = controller;
    // `playing` keeps the old controller alive, so `state` stays valid. The controllers are
    // compared first because after a change `layer` may refer to storage that is gone.
    auto const leftIt = [&] { return controller != playing || layer.state != state; };

    float const before = layer.time;
    // Time stops at the length and the excess is dropped: 0.3 plus 0.1 in a state of 0.35 gives
    // 0.35.
    layer.time = std::min(layer.time + seconds * state->speed, state->length);
    // A state that has come to rest writes nothing more, so the game can change the same fields
    // afterwards.
    if (layer.time != before) Show(*state, layer.time);
    // One long step calls all events it passes, in order. The count goes up before the call, so an
    // event is not called again if its own call leads back here.
    while (!leftIt() && layer.called < state->events.size() && state->events[layer.called].at <= layer.time)
        Call(state->events[layer.called++]);
    if (leftIt() || layer.time < state->length) return;
    // `then` goes before `loop`, and Parse has made sure that it names a state. A looping state of
    // length 0 is not entered again, or its events would be called on every step.
    if (!state->then.empty())
        Enter(layer, controller->Find(state->then));
    else if (state->loop && state->length > 0)
        Enter(layer, state);
}

void Animator::Call(AnimationController::Event const& event) {
    Component* component = nullptr;
    // Looked up anew for each call, as components may have gone since FieldsChanged checked them;
    // in that case nothing happens.
    OperationAccess const* const operation = FindOperation(Owner(), event.call, component);
    if (operation) Guard("an animation's call of " + event.call, [&] { operation->call(*component, event.number); });
}

using KeyValue = std::array<float, 4>;

static KeyValue ValueAt(AnimationController::Track const& track, float time) {
    // Takes the first key strictly later than the time. On a key's exact moment that key's value
    // holds, of several keys at one moment the last one counts, and the division below never has a
    // zero span.
    auto const next = std::find_if(track.keys.begin(), track.keys.end(), [&](auto& key) { return key.at > time; });
    auto const numbers = [](AnimationController::Key const& key) {
        KeyValue value{};
        // At most four numbers are taken; places without one stay 0.
        std::copy_n(key.value.begin(), std::min(key.value.size(), value.size()), value.begin());
        return value;
    };
    // Before the first key its value already holds. The track must have a key, or this would
    // dereference the end; Show skips tracks without one.
    if (next == track.keys.begin()) return numbers(*next);
    KeyValue value = numbers(*(next - 1));
    // An object is on or off, so it switches at the key and not on the way there.
    if (next == track.keys.end() || track.field == "active") return value;
    KeyValue const aim = numbers(*next);
    // The ease belongs to the key being approached. Between keys at 0 and 0.35, the time 0.175
    // gives 0.5 before easing.
    float const t = Eased(next->ease, (time - (next - 1)->at) / (next->at - (next - 1)->at));
    for (std::size_t i = 0; i < value.size(); ++i) value[i] = Lerp(value[i], aim[i], t);
    return value;
}

static void WritePlace(SceneObject& object, std::string_view field, KeyValue const& value) {
    RectTransform& place = object.Transform();
    // The names tested below must match the list in IsPlace: one that stands only there would pass
    // the check and move nothing.
    Vector2 const point{value[0], value[1]};
    if (field == "offset") place.SetAnchoredPosition(point);
    if (field == "size") place.SetSizeDelta(point);
    if (field == "scale") place.SetScale(point);
    if (field == "rotation") place.SetRotation(value[0]);
    if (field == "turn") place.SetTurn(value[0]);
    if (field == "active") object.SetActive(value[0] != 0);
}

static void WriteField(SceneObject& object, std::string_view path, KeyValue const& value) {
    auto const [component, field] = FindField(object, path);
    if (!component) return;
    // Copies no more than the field holds: a field of one float takes the first number and leaves
    // its neighbours in the component alone.
    std::copy_n(value.begin(), std::min(value.size(), static_cast<std::size_t>(field->floatCount)),
                field->floats(component));
    // The floats were written past the component's setters, so it has to be told, here on every
    // write.
    component->FieldsChanged();
}

void Animator::Show(State const& state, float time) {
    for (auto const& track : state.tracks) {
        // Found by name each time and not remembered, so an object that has been removed is
        // skipped and a new one of that name is picked up.
        SceneObject* const object = track.object.empty() ? &Owner() : Owner().Find(track.object);
        if (!object || track.keys.empty()) continue;
        if (IsPlace(track.field))
            WritePlace(*object, track.field, ValueAt(track, time));
        else
            WriteField(*object, track.field, ValueAt(track, time));
    }
}
