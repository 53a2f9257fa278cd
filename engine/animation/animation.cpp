#include "engine/animation/animation.h"
#include "engine/engine.h"
#include "engine/rect_object.h"
#include "engine/template.h"

FIELDS(AnimationTrack, FIELD_AS("clip", clip_), FIELD_AS("of", of_), FIELD_AS("keys", keysText_))
FIELDS(AnimationEvent, FIELD(clip), FIELD(time), FIELD(call), FIELD(with))
FIELDS(Animation, FIELD_AS("clip", clip_), FIELD_AS("loop", loop_), FIELD(playAutomatically))
FIELDS(AnimatorState, FIELD(state), FIELD(clip), FIELD(when), FIELD(loop))
constinit const Record Animator::fields{"Animator", nullptr, {}};

void RegisterAnimation() {
    RegisterComponent<AnimationTrack>("AnimationTrack");
    RegisterComponent<AnimationEvent>("AnimationEvent");
    RegisterComponent<Animation>("Animation");
    RegisterComponent<AnimatorState>("AnimatorState");
    RegisterComponent<Animator>("Animator");
}

namespace {
float* Numbers(Vector4& value) { return &value.x; }

// One number stands for all of a size or scale.
bool ReadValue(std::string_view text, Vector4& value) {
    Color color;
    Vector3 three;
    Vector2 two;
    float one = 0;
    if (text.starts_with('#') && ParseValue(text, color))
        value = {color.r, color.g, color.b, color.a};
    else if (ParseField(shapeOf<float>, text, &one))
        value = {one, one, one, one};
    else if (ParseValue(text, two))
        value = {two.x, two.y, 0, 0};
    else if (ParseValue(text, three))
        value = {three.x, three.y, three.z, 0};
    else
        return ParseValue(text, value);
    return true;
}
}   // namespace

void AnimationTrack::Read() {
    if (std::exchange(read_, true)) return;
    const auto dot = of_.rfind('.');
    property_ = of_.substr(dot + 1);   // npos + 1 is 0
    SceneObject* const object =
        dot == of_.npos ? &Owner() : Owner().Find(std::string_view(of_).substr(0, dot));
    if (!object) throw std::invalid_argument("nothing is called '" + of_.substr(0, dot) + "'");
    target_ = object;
    for (const std::string& word : SplitNonEmpty(keysText_, " ")) {
        const auto colon = std::min(word.find(':'), word.size());
        Key key{std::strtof(word.c_str(), nullptr), {}};
        if (!ReadValue(std::string_view(word).substr(std::min(colon + 1, word.size())), key.value))
            throw std::invalid_argument("'" + word + "' is no key of an animation");
        keys_.push_back(key);
    }
    for (const Ref<Component>& component : object->Components())
        if (const auto [field, member] = FindField(*component, property_); field) {
            component_ = component.get();
            member_ = static_cast<float*>(member);
            size_ = field->shape == &shapeOf<float>                                        ? 1
                    : field->shape == &shapeOf<Vector2>                                    ? 2
                    : field->shape == &shapeOf<Vector3>                                    ? 3
                    : field->shape == &shapeOf<Color> || field->shape == &shapeOf<Vector4> ? 4
                                                                                           : 0;
            if (!size_) throw std::invalid_argument("'" + property_ + "' can't be animated");
            return;
        }
}
float AnimationTrack::Length() {
    Read();
    return keys_.empty() ? 0 : keys_.back().time;
}

void AnimationTrack::Sample(float time) {
    Read();
    if (keys_.empty() || !target_) return;
    const auto next = std::ranges::find_if(keys_, [&](const Key& key) { return key.time > time; });
    Vector4 value = next == keys_.begin() ? keys_.front().value : (next - 1)->value;
    if (next != keys_.begin() && next != keys_.end()) {
        const Key& last = *(next - 1);
        Vector4 to = next->value;
        const float part = (time - last.time) / (next->time - last.time);
        for (int i = 0; i < 4; ++i) Numbers(value)[i] = std::lerp(Numbers(value)[i], Numbers(to)[i], part);
    }
    if (component_) {
        std::copy_n(Numbers(value), size_, member_);
        return component_.get()->WhenAnimated();
    }
    SceneObject& object = *target_.get();
    auto* const rect = dynamic_cast<RectObject*>(&object);
    if (property_ == "scale")
        object.SetScale({value.x, value.y, value.z});
    else if (property_ == "rotation")
        object.SetRotation(Quaternion::Euler({value.x, value.y, value.z}));
    else if (property_ == "position")
        object.SetPosition({value.x, value.y, value.z});
    else if (rect && property_ == "at")
        rect->SetAnchoredPosition({value.x, value.y});
    else if (rect && property_ == "size")
        rect->SetSizeDelta({value.x, value.y});
    else
        throw std::invalid_argument("'" + property_ + "' can't be animated");
}

void ClipPlayer::Choose(const SceneObject& object, std::string_view clip) {
    tracks.clear();
    events.clear();
    time = length = 0;
    for (AnimationEvent* const event : object.GetAll<AnimationEvent>())
        if (event->clip == clip) events.emplace_back(event);
    for (AnimationTrack* const track : object.GetAll<AnimationTrack>())
        if (track->Clip() == clip) {
            tracks.emplace_back(track);
            length = std::max(length, track->Length());
        }
}
bool ClipPlayer::Step(float seconds) {
    time += seconds;
    if (time >= length) {
        if (!loop || length <= 0) {
            time = length;
            return false;
        }
        time = std::fmod(time, length);
    }
    return true;
}
void ClipPlayer::Sample() {
    for (const Ref<AnimationTrack>& track : tracks)
        if (track) track->Sample(time);
}
void ClipPlayer::Tell(float before) const {
    std::vector<Ref<AnimationEvent>> passed;
    const auto gather = [&](float from, float to) {
        for (const Ref<AnimationEvent>& event : events)
            if (event && event->time >= from && event->time < to) passed.push_back(event);
    };
    constexpr float end = std::numeric_limits<float>::infinity();
    if (time < before)
        gather(before, end), gather(0, time);   // it began anew
    else
        gather(before, before < length && time == length ? end : time);
    for (const Ref<AnimationEvent>& event : passed) {
        const auto beside = event->Owner().Components();
        for (const Ref<Component>& component : std::vector(beside.begin(), beside.end()))
            if (auto* const listener = dynamic_cast<AnimationListener*>(component.get()))
                listener->OnAnimationEvent(*event);
    }
}

void Animation::Choose(std::string_view clip) {
    present_ = clip;
    player_.Choose(Owner(), clip);
    player_.loop = loop_;
}
void Animation::Play(std::string_view clip) {
    Choose(clip.empty() ? std::string_view(clip_) : clip);
    playing_ = !player_.tracks.empty();
    player_.Sample();
}
void Animation::SetTime(float time) {
    if (player_.tracks.empty()) Choose(clip_);
    player_.time = std::clamp(time, 0.f, player_.length);
    player_.Sample();
}
void Animation::SampleAll() {
    for (AnimationTrack* const track : Owner().GetAll<AnimationTrack>())
        if (track->Clip() != present_) track->Sample(0);
    SetTime(0);
}
void Animation::WhenStarted() {
    if (playAutomatically && !playing_) Play();
}
void Animation::EveryFrame() {
    if (!playing_) return;
    const float before = player_.time;
    playing_ = player_.Step(Engine::Get().DeltaTime());
    player_.Sample();
    player_.Tell(before);
}

Animator::Parameter& Animator::Find(std::string_view name) {
    const auto found = std::ranges::find(parameters_, name, &Parameter::name);
    if (found != parameters_.end()) return *found;
    parameters_.push_back({std::string(name)});
    return parameters_.back();
}
void Animator::SetTrigger(std::string_view name) { Find(name) = {std::string(name), 1, true}; }
void Animator::ResetTrigger(std::string_view name) { Find(name).value = 0; }
bool Animator::Holds(const std::string& when) {
    const auto sign = std::min(when.find_first_of("=<>"), when.size());
    const float value = Find(std::string_view(when).substr(0, sign)).value;
    if (sign == when.size()) return value != 0;
    const float wanted = std::strtof(when.c_str() + sign + 1, nullptr);
    return when[sign] == '=' ? value == wanted : when[sign] == '<' ? value < wanted : value > wanted;
}
void Animator::Enter(const AnimatorState& state) {
    state_ = state.state;
    player_.Choose(Owner(), state.clip);
    player_.loop = state.loop;
    player_.Sample();
}
void Animator::Rebind() {
    parameters_.clear();
    state_.clear();
    player_ = {};
    for (const AnimatorState* const state : Owner().GetAll<AnimatorState>())
        if (state->when.empty()) return Enter(*state);
}
void Animator::SetTime(float time) {
    player_.time = std::clamp(time, 0.f, player_.length);
    player_.Sample();
}
void Animator::WhenStarted() {
    if (state_.empty() && parameters_.empty()) Rebind();
}
void Animator::EveryFrame() {
    for (const AnimatorState* const state : Owner().GetAll<AnimatorState>()) {
        if (state->when.empty() || !Holds(state->when)) continue;
        Parameter& cause = Find(std::string_view(state->when).substr(0, state->when.find_first_of("=<>")));
        if (cause.trigger) {
            cause.value = 0;
            Enter(*state);
        } else if (state->state != state_) {
            Enter(*state);
        }
        break;
    }
    const float before = player_.time;
    player_.Step(Engine::Get().DeltaTime());
    player_.Sample();
    player_.Tell(before);
}
