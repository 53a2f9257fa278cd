/*
 * Plays keyframe clips on scene objects and chooses them by name or by a small state machine. A
 * ClipPlayer collects the curves and events of one clip; Step moves its time, Sample writes the
 * curves' values into the objects, and ReportEvents then notifies listeners, which may start
 * another clip from there. Animation drives a single player, while Animator has one for each layer
 * and enters states as its parameters demand. Animation's list of states and Animator's rules are
 * gathered once, at first use, so components added later don't appear in them.
 */
#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "engine/rect_object.h"
#include "engine/template.h"

FIELDS(AnimationTrack, FIELD_AS("clip", clip_), FIELD_AS("of", of_), FIELD_AS("keys", keysText_))
FIELDS(AnimationEvent, FIELD(clip), FIELD(time), FIELD(call), FIELD(with))
FIELDS(Animation, FIELD_AS("clip", clip_), FIELD_AS("moves", moves_), FIELD_AS("loop", loop_),
       FIELD(playAutomatically), FIELD(fade))
FIELDS(AnimatorState, FIELD(state), FIELD(clip), FIELD(when), FIELD(loop), FIELD(stays), FIELD(next),
       FIELD(layer))
FIELDS(Animator, FIELD_AS("moves", moves_), FIELD(speed), FIELD(fade))

void RegisterAnimation() {
    RegisterComponents<AnimationTrack, AnimationEvent, Animation, AnimatorState, Animator>();
}

// The text of the keys is parsed at the first call and the curve is then shared by all who ask.
// Changing the fields afterwards has no effect on it.
const Ref<AnimationCurve>& AnimationTrack::Curve() {
    if (!curve_) curve_ = make<AnimationCurve>(of_, keysText_);
    return curve_;
}

// ---- One value

AnimatedValue::AnimatedValue(const Ref<AnimationCurve>& curve, SceneObject& owner) : curve_(curve) {
    // The last dot separates object and property: "Ring.scale" is the scale of the object Ring,
    // and a plain "scale" belongs to the owner itself.
    const std::string& target = curve->of;
    const auto dot = target.rfind('.');
    const std::string property = target.substr(dot + 1);   // npos + 1 is 0
    SceneObject* const object =
        dot == target.npos ? &owner : owner.Find(std::string_view(target).substr(0, dot));
    if (!object) throw std::invalid_argument("unknown object '" + target.substr(0, dot) + "'");
    target_ = object;
    // Fields of components take precedence over the built-in properties below, and the first
    // component with a matching field wins. A field named "scale" would thus hide the object's own
    // scale.
    for (const Ref<Component>& component : object->Components())
        if (const auto [field, member] = FindField(*component, property); field) {
            component_ = component.get();
            member_ = static_cast<float*>(member);
            // Sample treats the field as an array of this many floats, so only shapes that consist
            // of nothing but floats may be listed here.
            size_ = field->shape == &shapeOf<float>                                        ? 1
                    : field->shape == &shapeOf<Vector2>                                    ? 2
                    : field->shape == &shapeOf<Vector3>                                    ? 3
                    : field->shape == &shapeOf<Color> || field->shape == &shapeOf<Vector4> ? 4
                                                                                           : 0;
            if (!size_) throw std::invalid_argument("'" + property + "' can't be animated");
            return;
        }
    // Only a RectObject gets the kinds At and Size. Sample relies on this when it casts the target
    // without a check.
    const bool isRect = dynamic_cast<RectObject*>(object);
    if (property == "scale")
        kind_ = Kind::Scale;
    else if (property == "rotation")
        kind_ = Kind::Rotation;
    else if (property == "position")
        kind_ = Kind::Position;
    else if (isRect && property == "at")
        kind_ = Kind::At;
    else if (isRect && property == "size")
        kind_ = Kind::Size;
    else
        throw std::invalid_argument("'" + property + "' can't be animated");
}

void AnimatedValue::Sample(float time, float part) {
    if (!target_ || curve_->Length() < 0) return;
    const Vector4 value = curve_->At(time);
    const Vector3 vector{value.x, value.y, value.z};
    SceneObject& object = *target_;
    switch (kind_) {
    case Kind::Field: {
        // member_ points into the component, so it mustn't be touched once the component is gone.
        if (!component_) return;
        const float* const numbers = &value.x;
        bool hasChanged = false;
        for (int i = 0; i < size_; ++i) {
            // A full part copies the number instead of interpolating, so the curve's value arrives
            // without rounding.
            const float number = part < 1 ? std::lerp(member_[i], numbers[i], part) : numbers[i];
            hasChanged |= std::exchange(member_[i], number) != number;
        }
        // The component is notified only if a number really differs, which spares it the work
        // while a curve holds its value.
        if (hasChanged) component_->WhenAnimated();
        return;
    }
    case Kind::Scale: return object.SetScale(part < 1 ? Lerp(object.Scale(), vector, part) : vector);
    case Kind::Rotation: {
        // Curves store angles, but the blend is made between quaternions, so a transition turns
        // directly from the present rotation to the new one.
        const Quaternion rotation = Quaternion::Euler(vector);
        return object.SetRotation(part < 1 ? Slerp(object.Rotation(), rotation, part) : rotation);
    }
    case Kind::Position: return object.SetPosition(part < 1 ? Lerp(object.Position(), vector, part) : vector);
    case Kind::At: return static_cast<RectObject&>(object).SetAnchoredPosition({value.x, value.y});
    case Kind::Size: return static_cast<RectObject&>(object).SetSizeDelta({value.x, value.y});
    }
}

// ---- A clip

void ClipPlayer::Choose(SceneObject& object, const Moves* moves, std::string_view clip) {
    // Resets everything but loop and fade, which the callers set afterwards. An unknown clip
    // leaves no values and a length of 0.
    values.clear();
    events.clear();
    time = length = step_ = 0;
    const auto add = [&](const Ref<AnimationCurve>& curve) {
        values.emplace_back(curve, object);
        length = std::max(length, curve->Length());
    };
    for (const Ref<Component>& component : object.Components())
        if (auto* const event = dynamic_cast<AnimationEvent*>(component.get())) {
            if (event->clip == clip) events.emplace_back(event);
        } else if (auto* const track = dynamic_cast<AnimationTrack*>(component.get())) {
            if (track->Clip() == clip) add(track->Curve());
        }
    // Shared curves come after the object's own tracks. As Sample applies the values in this
    // order, a shared curve prevails if both change the same property.
    if (const Moves::Clip* const shared = moves ? moves->Find(clip) : nullptr)
        for (const Ref<AnimationCurve>& curve : shared->curves) add(curve);
}

bool ClipPlayer::Step(float seconds) {
    time += seconds;
    step_ = seconds;
    if (time >= length) {
        // A clip without length ends at once even if it should loop, as fmod by 0 would make the
        // time NaN.
        if (!loop || length <= 0) {
            time = length;
            return false;
        }
        // Keeps the excess, so that loops don't drift: with a length of 0.6, a step of 0.2 from
        // 0.5 leads to 0.1.
        time = std::fmod(time, length);
    }
    return true;
}

void ClipPlayer::Sample(float part) {
    if (fade > 0) {
        // Takes the share of the remaining transition that this step covers. With a fade of 0.3
        // and steps of 0.1 the parts are 1/3, 1/2 and 1, which approaches a constant target
        // evenly. Right after Choose, step_ is 0, so the values that can be blended stay as they
        // are.
        part *= std::min(step_ / fade, 1.f);
        fade -= step_;
    }
    for (AnimatedValue& value : values) value.Sample(time, part);
}

// Expects the time from before Step. An event at exactly the new time waits for the next call, so
// none is reported twice. Events passed in one step are reported in the order of their components,
// not by time.
void ClipPlayer::ReportEvents(float before) const {
    if (events.empty()) return;
    std::vector<Ref<AnimationEvent>> passedEvents;
    const auto gather = [&](float from, float to) {
        for (const Ref<AnimationEvent>& event : events)
            if (event && event->time >= from && event->time < to) passedEvents.push_back(event);
    };
    constexpr float end = std::numeric_limits<float>::infinity();
    // With a length of 0.6, going from 0.5 to 0.1 reports events at 0.55 and then at 0.05.
    if (time < before) {   // the clip has restarted
        gather(before, end);
        gather(0, time);
    } else
        gather(before, before < length && time == length ? end : time);
    // The events were copied first because a listener may choose another clip, which clears
    // `events`. The components are copied too, as a listener may add or remove some.
    for (const Ref<AnimationEvent>& event : passedEvents) {
        const auto beside = event->Owner().Components();
        for (const Ref<Component>& component : std::vector(beside.begin(), beside.end()))
            if (auto* const listener = dynamic_cast<AnimationListener*>(component.get()))
                listener->OnAnimationEvent(*event);
    }
}

// ---- Animation

void Animation::Choose(std::string_view clip) {
    present_ = clip;
    player_.Choose(Owner(), moves_.get(), clip);
    const Moves::Clip* const shared = moves_ ? moves_->Find(clip) : nullptr;
    // The file's setting decides for shared clips; loop_ applies only to clips made of tracks
    // alone.
    player_.loop = shared ? shared->loop : loop_;
    player_.fade = 0;
}

// The first clip appears at once, later ones blend in over `fade`. A clip without curves doesn't
// play, so its events aren't reported either.
void Animation::Play(std::string_view clip) {
    const bool hasPreviousClip = !present_.empty();
    Choose(clip.empty() ? std::string_view(clip_) : clip);
    if (hasPreviousClip) player_.fade = fade;
    playing_ = !player_.values.empty();
    player_.Sample();
}

// Shows nothing until the next frame, and unlike Play it doesn't replace an empty name by the
// default clip.
void Animation::CrossFade(std::string_view clip, float seconds) {
    Choose(clip);
    player_.fade = seconds;
    playing_ = !player_.values.empty();
}

// Works before any Play by choosing the default clip. In a loop of length 2, a time of 5 becomes
// 1; otherwise it is clamped. Events that are skipped this way aren't reported, and playing_ stays
// as it is.
void Animation::SetTime(float time) {
    if (player_.values.empty()) Choose(clip_);
    player_.time = player_.loop && player_.length > 0 ? std::fmod(std::max(time, 0.f), player_.length)
                                                      : std::clamp(time, 0.f, player_.length);
    player_.fade = 0;
    player_.Sample();
}

void Animation::SampleAll() {
    ClipPlayer other;
    for (const State& state : States())
        if (state.name != present_) {
            // A separate player leaves the state of player_ alone. The current clip comes last so
            // that its values remain.
            other.Choose(Owner(), moves_.get(), state.name);
            other.Sample();
        }
    SetTime(0);
}

// The list doesn't grow after the first call, so pointers from Find stay valid and a speed set
// through them is kept. Tracks of 0.4 and 0.6 seconds with the same clip name form one state of
// 0.6.
std::vector<Animation::State>& Animation::States() {
    if (std::exchange(gathered_, true)) return states_;
    const auto add = [&](const std::string& clip, float length) {
        const auto found = std::ranges::find(states_, clip, &State::name);
        if (found == states_.end())
            states_.push_back({clip, length});
        else
            found->length = std::max(found->length, length);
    };
    for (AnimationTrack* const track : Owner().GetAll<AnimationTrack>())
        add(track->Clip(), track->Curve()->Length());
    if (moves_)
        for (const Moves::Clip& clip : moves_->clips)
            for (const Ref<AnimationCurve>& curve : clip.curves) add(clip.clip, curve->Length());
    return states_;
}

Animation::State* Animation::Find(std::string_view clip) {
    std::vector<State>& states = States();
    const auto found = std::ranges::find(states, clip, &State::name);
    return found == states.end() ? nullptr : &*found;
}

void Animation::WhenStarted() {
    // A clip that other code has already started goes on.
    if (playAutomatically && !playing_) Play();
}

void Animation::EveryFrame() {
    if (!playing_) return;
    const float previousTime = player_.time;
    const State* const state = Find(present_);
    // playing_ is set before the events are reported, so that a listener's call of Play or Stop
    // has the last word.
    playing_ = player_.Step(Engine::Get().DeltaTime() * (state ? state->speed : 1));
    player_.Sample();
    player_.ReportEvents(previousTime);
}

// ---- Animator

Animator::Value& Animator::Find(std::string_view name) {
    // Creates a missing parameter with value 0. Parameters are never removed, so rules can refer
    // to them by index, but a returned reference is valid only until another one is added.
    const auto found = std::ranges::find(parameters_, name, &Value::name);
    if (found != parameters_.end()) return *found;
    parameters_.push_back({std::string(name)});
    return parameters_.back();
}

void Animator::SetTrigger(std::string_view name) {
    Value& value = Find(name);
    value.value = 1;
    value.trigger = true;
}

void Animator::ResetTrigger(std::string_view name) { Find(name).value = 0; }

std::vector<std::string> Animator::Triggers() const {
    std::vector<std::string> names;
    for (const Value& value : parameters_)
        if (value.trigger) names.push_back(value.name);
    return names;
}

bool Animator::HasParameter(std::string_view name) {
    Gather();
    return std::ranges::any_of(rules_, [&](const Rule& rule) {
        // A rule without a condition has the default index 0, which says nothing about the first
        // parameter.
        return !rule.rule->when.empty() && parameters_[rule.parameter].name == name;
    });
}

void Animator::Gather() {
    if (std::exchange(gathered_, true)) return;
    // The order of the rules matters, as the first match wins: components of the object come
    // before shared clips.
    for (const Ref<Component>& component : Owner().Components()) {
        if (auto* const state = dynamic_cast<AnimatorState*>(component.get())) Add(*state, component);
        if (dynamic_cast<AnimatorStateListener*>(component.get())) listeners_.push_back(component);
    }
    if (moves_)
        for (const Moves::Clip& clip : moves_->clips) Add(clip, moves_);
}

// Splits a condition at its sign: "Level>2" gives the parameter Level, the sign > and the
// threshold 2. "Open" has no sign and holds while its value isn't 0. The reference to the owner
// keeps the rule's address valid.
void Animator::Add(const AnimatorRule& rule, const Ref<Object>& owner) {
    Rule added{&rule, owner};
    const auto sign = std::min(rule.when.find_first_of("=<>"), rule.when.size());
    if (!rule.when.empty()) {
        const std::string_view name = std::string_view(rule.when).substr(0, sign);
        Find(name);
        added.parameter = std::ranges::find(parameters_, name, &Value::name) - parameters_.begin();
    }
    if (sign < rule.when.size()) {
        added.sign = rule.when[sign];
        added.threshold = std::strtof(rule.when.c_str() + sign + 1, nullptr);
    }
    if (!rule.layer.empty()) {
        const auto layer = std::ranges::find(layers_, rule.layer, &Layer::name);
        // For a new layer this is already the index it is about to get. It starts with weight 0
        // and stays invisible until SetLayerWeight; rules without a layer belong to the base layer
        // 0.
        added.layer = layer - layers_.begin();
        if (layer == layers_.end()) layers_.push_back({.name = rule.layer, .weight = 0});
    }
    rules_.push_back(std::move(added));
}

bool Animator::Holds(const Rule& rule) const {
    const float value = parameters_[rule.parameter].value;
    return rule.sign == 0     ? value != 0
           : rule.sign == '=' ? value == rule.threshold
           : rule.sign == '<' ? value < rule.threshold
                              : value > rule.threshold;
}

void Animator::Tell(const std::string& state, void (AnimatorStateListener::*hook)(Animator&)) {
    for (std::size_t i = 0; i < listeners_.size(); ++i)
        if (const Ref<Component> component = listeners_[i])
            if (auto* const listener = dynamic_cast<AnimatorStateListener*>(component.get());
                listener->FollowsState(state))
                (listener->*hook)(*this);
}

void Animator::Enter(Layer& layer, const AnimatorRule& rule) {
    const bool isBaseLayer = &layer == &layers_[0];
    // During a transition, listeners have already been told of entering next_, so that is the
    // state to leave. If Full interrupts the fade from Idle to Open, Open is left and Full
    // entered.
    const std::string last = isBaseLayer && !next_.empty() ? std::exchange(next_, "") : layer.state;
    layer.player.Choose(Owner(), moves_.get(), rule.clip);
    layer.player.loop = rule.loop;
    layer.player.fade = last.empty() ? 0 : fade;
    layer.rule = &rule;
    if (isBaseLayer && layer.player.fade > 0) {
        // State() keeps naming the old state until EveryFrame finds the transition over.
        layer.state = last;
        next_ = rule.state;
    } else {
        layer.state = rule.state;
        if (layer.weight > 0) layer.player.Sample(layer.weight);
    }
    // Listeners follow the base layer only. They are told last, when the layer is consistent, as
    // their hooks may change the animator.
    if (!isBaseLayer) return;
    Tell(last, &AnimatorStateListener::OnStateExit);
    Tell(rule.state, &AnimatorStateListener::OnStateEnter);
}

int Animator::LayerIndex(std::string_view name) {
    Gather();
    const auto layer = std::ranges::find(layers_, name, &Layer::name);
    return layer == layers_.end() ? -1 : int(layer - layers_.begin());
}

void Animator::SetLayerWeight(int index, float weight) {
    // Doesn't gather the layers itself, so the index should come from LayerIndex; its -1 is
    // ignored here.
    if (index >= 0 && index < int(layers_.size())) layers_[index].weight = weight;
}

void Animator::Rebind() {
    Gather();
    for (Value& value : parameters_) value.value = 0;
    next_.clear();
    // With the states cleared, Enter starts without a transition. The weights of layers are kept.
    for (Layer& layer : layers_) {
        layer.state.clear();
        layer.rule = nullptr;
        layer.player = {};
    }
    std::vector<bool> hasBegun(layers_.size());
    // The first suitable rule of each layer begins: one without a condition, or one that holds
    // with zeros, such as "Level<1".
    for (const Rule& rule : rules_)
        if ((rule.rule->when.empty() || Holds(rule)) && !hasBegun[rule.layer]) {
            hasBegun[rule.layer] = true;
            Enter(layers_[rule.layer], *rule.rule);
        }
}

void Animator::SetTime(float time) {
    ClipPlayer& player = layers_[0].player;
    player.time = std::clamp(time, 0.f, player.length);
    player.Sample();
}

void Animator::WhenStarted() {
    Gather();
    // Rebind would erase parameters set before the start. In that case the first EveryFrame
    // chooses a state from them.
    if (State().empty() && std::ranges::none_of(parameters_, [](const Value& v) { return v.value != 0; }))
        Rebind();
}

// Leaves out triggers, which Choose consumes, and rules without a condition, which serve as
// initial states or are reached through `next`.
const AnimatorRule* Animator::RequestedRule(std::size_t layer) const {
    for (const Rule& rule : rules_)
        if (rule.layer == layer && !rule.rule->when.empty() && !parameters_[rule.parameter].trigger &&
            Holds(rule))
            return rule.rule;
    return nullptr;
}

void Animator::Choose() {
    for (const Rule& rule : rules_)   // triggers first: they apply in every state
        if (Value& parameter = parameters_[rule.parameter];
            !rule.rule->when.empty() && parameter.trigger && Holds(rule)) {
            // Reset before Enter, so that a hook can set the same trigger again. Only one trigger
            // is used per frame; others remain set for the next ones.
            parameter.value = 0;
            return Enter(layers_[rule.layer], *rule.rule);
        }
    // A state that stays isn't left because of flags or numbers. Comparing names keeps a flag that
    // remains set from restarting its clip every frame.
    for (std::size_t i = 0; i < layers_.size(); ++i)
        if (const AnimatorRule* const now = layers_[i].rule; !now || !now->stays)
            if (const AnimatorRule* const rule = RequestedRule(i);
                rule && (!now || rule->state != now->state))
                Enter(layers_[i], *rule);
}

void Animator::EveryFrame() {
    Gather();
    Choose();
    const float seconds = Engine::Get().DeltaTime() * speed;
    for (std::size_t i = 0; i < layers_.size(); ++i) {
        Layer& layer = layers_[i];
        if (layer.weight <= 0 || !layer.rule) continue;
        const float previousTime = layer.player.time;
        const bool isPlaying = layer.player.Step(seconds);
        layer.player.Sample(layer.weight);
        // Sample has just used up the transition, so the new state becomes the current one before
        // listeners of events ask for it.
        if (i == 0 && layer.player.fade <= 0 && !next_.empty()) layer.state = std::exchange(next_, "");
        layer.player.ReportEvents(previousTime);
        if (isPlaying || !layer.rule || layer.rule->next.empty()) continue;
        // At the clip's end, a state that flags or numbers call for takes precedence over `next`,
        // even if the present one stays. If it is the same state, its clip starts again.
        const AnimatorRule* nextRule = RequestedRule(i);
        for (const Rule& rule : rules_)
            if (!nextRule && rule.rule->state == layer.rule->next) nextRule = rule.rule;
        if (nextRule) Enter(layer, *nextRule);
    }
    // During a transition the new state gets the updates, in line with the hooks that Enter has
    // called.
    Tell(next_.empty() ? State() : next_, &AnimatorStateListener::OnStateUpdate);
}
