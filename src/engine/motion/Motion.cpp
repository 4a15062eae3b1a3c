// The kinds of tweens: which value of which component each of them changes.
#include "engine/draw/GroupAlpha.h"
#include "engine/draw/Image.h"
#include "engine/motion/ValueTween.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/ScrollView.h"

namespace {
// The cast is not checked, so a Property must run only on the kind of component that it names. The
// functions below see to that by their parameters: Place and Turned hand over the object's
// Transform, Tint takes a Graphic, Fill an Image, Scroll a ScrollView.
template <class T>
T& As(Component& component) {
    return static_cast<T&>(component);
}
// A tween carries its value as a Vector4, whatever the type of the property. Places that a type
// lacks are 0, both in what a getter reads and in the target, so start and end agree there.
Vector4 Pack(Vector2 value) {
    return {value.x, value.y, 0, 0};
}
Vector4 Pack(Vector3 value) {
    return {value.x, value.y, value.z, 0};
}
// The order red, green, blue, alpha has to match the setter of Tone, which unpacks by place.
Vector4 Pack(Colour value) {
    return {value.r, value.g, value.b, value.a};
}
Vector4 Pack(float value) {
    return {value, 0, 0, 0};
}
// The way back from Pack(Vector2); z and w are dropped.
Vector2 Plane(const Vector4& value) {
    return {value.x, value.y};
}

// A property of the object's transform, read and written as the type that its getter gives.
template <auto Get, auto Set>
constexpr Property OfTransform{
    [](Component& of) { return Pack((As<Transform>(of).*Get)()); },
    [](Component& of, const Vector4& value) { (As<Transform>(of).*Set)(Plane(value)); }};
// One axis of such a property; the other one is left to whoever moves it.
template <auto Get, auto Set>
constexpr Property AlongX{[](Component& of) { return Pack((As<Transform>(of).*Get)().x); },
                          [](Component& of, const Vector4& value) {
                              (As<Transform>(of).*Set)({value.x, (As<Transform>(of).*Get)().y});
                          }};
// The number travels in x of the Vector4 here too, though it is the y of the property. MoveY to 50
// packs {50, 0, 0, 0}, and the setter writes {present x, 50}. As the other axis is read anew at
// each write, a MoveX and a MoveY can run on one object at the same time.
template <auto Get, auto Set>
constexpr Property AlongY{[](Component& of) { return Pack((As<Transform>(of).*Get)().y); },
                          [](Component& of, const Vector4& value) {
                              (As<Transform>(of).*Set)({(As<Transform>(of).*Get)().x, value.x});
                          }};

// Spelling out the type picks the form that takes a Vector2; with auto, an overloaded name could
// not be resolved.
constexpr void (Transform::*SetScale)(Vector2) = &Transform::SetScale;
constexpr auto GetScale = &Transform::GetScale;
// World means GetPosition and SetPosition, Local the pair of GetLocalPosition and
// SetLocalPosition. Getter and setter of a pair must speak of the same space, or a tween would
// start from a value that its setter reads differently.
constexpr auto GetWorld = &Transform::GetPosition;
constexpr auto SetWorld = &Transform::SetPosition;
constexpr auto GetLocal = &Transform::GetLocalPosition;
constexpr auto SetLocal = &Transform::SetLocalPosition;

// A reference to the one instance of the template, not a second Property.
constexpr const Property& World = OfTransform<GetWorld, SetWorld>;
constexpr const Property& Local = OfTransform<GetLocal, SetLocal>;

constexpr Property Angles{[](Component& of) { return Pack(As<Transform>(of).GetAngles()); },
                          [](Component& of, const Vector4& to) {
                              // All three angles are written together, so this one does not leave
                              // x and y to others as AngleZ does.
                              As<Transform>(of).SetAngles({to.x, to.y, to.z});
                          }};
// Only the turn about z, carried in x. It is read from the three angles but written through
// SetRotation, so the target of Rotate and the strength of PunchRotation must be packed as a
// single float.
constexpr Property AngleZ{
    [](Component& of) { return Pack(As<Transform>(of).GetAngles().z); },
    [](Component& of, const Vector4& to) { As<Transform>(of).SetRotation(to.x); }};

constexpr Property Tone{[](Component& of) { return Pack(As<Graphic>(of).GetColour()); },
                        [](Component& of, const Vector4& to) {
                            // The fourth place is alpha, so a Tint leads the alpha of the colour
                            // to that of its target as well. To keep it, pass a colour with the
                            // present alpha.
                            As<Graphic>(of).SetColour({to.x, to.y, to.z, to.w});
                        }};
constexpr Property Alpha{[](Component& of) { return Pack(As<Graphic>(of).GetAlpha()); },
                         [](Component& of, const Vector4& to) { As<Graphic>(of).SetAlpha(to.x); }};
// Reads and writes the field itself, as there is no getter or setter in between.
constexpr Property WholeAlpha{
    [](Component& of) { return Pack(As<GroupAlpha>(of).alpha); },
    [](Component& of, const Vector4& to) { As<GroupAlpha>(of).alpha = to.x; }};
constexpr Property FillPart{[](Component& of) { return Pack(As<Image>(of).GetFill()); },
                            [](Component& of, const Vector4& to) { As<Image>(of).SetFill(to.x); }};
constexpr Property ScrollPlace{
    [](Component& of) { return Pack(As<ScrollView>(of).GetNormalized()); },
    [](Component& of, const Vector4& to) { As<ScrollView>(of).SetNormalized(Plane(to)); }};

// The common end of the builders here. Everything must be set on the tween before Motion::Run
// takes it over, since the pointer is empty afterwards. A negative time counts as 0: -0.5 seconds
// become 0.
Tween Run(const Component& target, std::unique_ptr<ValueTween> tween, Vector4 to, float seconds) {
    tween->to = to;
    tween->seconds = std::max(0.0f, seconds);
    tween->BelongTo(target, target.GetObject());
    return Motion::Run(std::move(tween));
}

// Changes `part`, which is `target` itself or another component of its object.
Tween Change(const Component& target, Component& part, const Property& property, Vector4 to,
             float seconds, std::unique_ptr<Course> course = nullptr) {
    // The tween writes to `part` but is tied to `target`, the component that the caller named. For
    // a Move called with an Image, these are the image's transform and the image.
    auto tween = std::make_unique<PropertyTween>(part, property);
    tween->course = std::move(course);
    return Run(target, std::move(tween), to, seconds);
}

// For what belongs to the transform: a caller may name any component of the object, and the
// transform of that object is changed.
Tween Place(const Component& of, const Property& property, Vector4 to, float seconds,
            std::unique_ptr<Course> course = nullptr) {
    return Change(of, of.GetTransform(), property, to, seconds, std::move(course));
}

// Does not go through Change, because shortestTurn belongs to PropertyTween and has to be set
// before Run takes the tween as a plain ValueTween.
Tween Turned(const Component& of, const Property& property, Vector4 to, float seconds, Turn turn) {
    auto tween = std::make_unique<PropertyTween>(of.GetTransform(), property);
    tween->shortestTurn = turn == Turn::Shortest;
    return Run(of, std::move(tween), to, seconds);
}

// The target is the first point of the last three, so a piece names its end first and then two
// more points. With 7 points `whole` is 6: the target is points[3], the path gets points 0 to 5,
// and the last point is dropped.
Tween Along(const Component& of, const Property& property, std::span<const Vector2> points,
            float seconds) {
    // Three points make a piece; a rest that makes none is left out.
    const std::size_t whole = points.size() / 3 * 3;
    // Fewer than three points make a relative move by nothing. The caller still gets a tween of
    // the asked length, and points[whole - 3] is not read, whose index would wrap around.
    if (whole == 0) return Place(of, property, {}, seconds).Relative();
    return Place(of, property, Pack(points[whole - 3]), seconds,
                 std::make_unique<CurvedPath>(points.first(whole)));
}

// Ways that end where they began.
Tween Swing(const Component& of, const Property& property, float seconds,
            std::unique_ptr<Course> course) {
    // A relative target of zero makes the end equal to the start, so all that is seen comes from
    // the course. The linear ease hands the course an even time; another one would bend its
    // rhythm.
    return Place(of, property, {}, seconds, std::move(course)).Relative().Ease(Ease::Linear);
}
}  // namespace

// In world space; MoveLocal does the same with the position relative to the parent.
Tween Motion::Move(const Component& of, Vector2 to, float seconds) {
    return Place(of, World, Pack(to), seconds);
}
Tween Motion::MoveX(const Component& of, float to, float seconds) {
    return Place(of, AlongX<GetWorld, SetWorld>, Pack(to), seconds);
}
Tween Motion::MoveY(const Component& of, float to, float seconds) {
    return Place(of, AlongY<GetWorld, SetWorld>, Pack(to), seconds);
}
// The target is that of a plain Move; the hops come from the course alone.
Tween Motion::Jump(const Component& of, Vector2 to, float height, int count, float seconds) {
    return Place(of, World, Pack(to), seconds, std::make_unique<Hops>(height, count));
}

Tween Motion::MoveLocal(const Component& of, Vector2 to, float seconds) {
    return Place(of, Local, Pack(to), seconds);
}
Tween Motion::MoveLocalX(const Component& of, float to, float seconds) {
    return Place(of, AlongX<GetLocal, SetLocal>, Pack(to), seconds);
}
Tween Motion::MoveLocalY(const Component& of, float to, float seconds) {
    return Place(of, AlongY<GetLocal, SetLocal>, Pack(to), seconds);
}
Tween Motion::JumpLocal(const Component& of, Vector2 to, float height, int count, float seconds) {
    return Place(of, Local, Pack(to), seconds, std::make_unique<Hops>(height, count));
}
// Uses the template directly with its own getter and setter, since no other tween here needs this
// pair.
Tween Motion::MoveAnchored(const Component& of, Vector2 to, float seconds) {
    return Place(of, OfTransform<&Transform::GetAnchoredPosition, &Transform::SetAnchoredPosition>,
                 Pack(to), seconds);
}
Tween Motion::Resize(const Component& of, Vector2 to, float seconds) {
    return Place(of, OfTransform<&Transform::GetSize, &Transform::SetSize>, Pack(to), seconds);
}
Tween Motion::Path(const Component& of, std::span<const Vector2> points, float seconds) {
    return Along(of, World, points, seconds);
}
Tween Motion::PathLocal(const Component& of, std::span<const Vector2> points, float seconds) {
    return Along(of, Local, points, seconds);
}

// One factor for both axes: 1.5 becomes (1.5, 1.5).
Tween Motion::Scale(const Component& of, float to, float seconds) {
    return Scale(of, Vector2(to, to), seconds);
}
Tween Motion::Scale(const Component& of, Vector2 to, float seconds) {
    return Place(of, OfTransform<GetScale, SetScale>, Pack(to), seconds);
}
Tween Motion::ScaleX(const Component& of, float to, float seconds) {
    return Place(of, AlongX<GetScale, SetScale>, Pack(to), seconds);
}
Tween Motion::ScaleY(const Component& of, float to, float seconds) {
    return Place(of, AlongY<GetScale, SetScale>, Pack(to), seconds);
}
// Leaves x and y of the angles to SetRotation, while the form below sets all three.
Tween Motion::Rotate(const Component& of, float aboutZ, float seconds, Turn turn) {
    return Turned(of, AngleZ, Pack(aboutZ), seconds, turn);
}
Tween Motion::Rotate(const Component& of, Vector3 angles, float seconds, Turn turn) {
    return Turned(of, Angles, Pack(angles), seconds, turn);
}

// `seconds` goes in twice, as the length of the tween and as a number for Punch. Both must be the
// same, so change them together.
Tween Motion::PunchScale(const Component& of, Vector2 strength, float seconds, int vibrato,
                         float elasticity) {
    return Swing(of, OfTransform<GetScale, SetScale>, seconds,
                 std::make_unique<Punch>(Pack(strength), seconds, vibrato, elasticity));
}
// The degrees are packed into x, the place in which AngleZ carries its number.
Tween Motion::PunchRotation(const Component& of, float degrees, float seconds, int vibrato,
                            float elasticity) {
    return Swing(of, AngleZ, seconds,
                 std::make_unique<Punch>(Pack(degrees), seconds, vibrato, elasticity));
}
// Works on the local position, so a parent that moves meanwhile takes the shaken object along.
Tween Motion::ShakeLocal(const Component& of, Vector2 strength, float seconds, int vibrato,
                         bool fades) {
    return Swing(of, Local, seconds, std::make_unique<Shake>(strength, seconds, vibrato, fades));
}

Tween Motion::Tint(Graphic& graphic, Colour to, float seconds) {
    return Change(graphic, graphic, Tone, Pack(to), seconds);
}
Tween Motion::Fade(Graphic& graphic, float alpha, float seconds) {
    return Change(graphic, graphic, Alpha, Pack(alpha), seconds);
}
// Fades the single number of the group, where the form above fades one graphic.
Tween Motion::Fade(GroupAlpha& group, float alpha, float seconds) {
    return Change(group, group, WholeAlpha, Pack(alpha), seconds);
}
Tween Motion::Fill(Image& image, float to, float seconds) {
    return Change(image, image, FillPart, Pack(to), seconds);
}
Tween Motion::Scroll(ScrollView& view, Vector2 normalized, float seconds) {
    return Change(view, view, ScrollPlace, Pack(normalized), seconds);
}

// The start is given, so no getter is set; NumberFrom sets a getter and no start. The leading ::
// reaches the helper at the top, since a plain Run would find Motion::Run first.
Tween Motion::Number(const Component& of, float from, float to, float seconds, Action<float> set) {
    auto tween = std::make_unique<NumberTween>();
    tween->start = from;
    tween->set = std::move(set);
    return ::Run(of, std::move(tween), Pack(to), seconds);
}
// `get` hands over its number by writing to the reference that it receives.
Tween Motion::NumberFrom(const Component& of, Action<float&> get, float to, float seconds,
                         Action<float> set) {
    auto tween = std::make_unique<NumberTween>();
    tween->get = std::move(get);
    tween->set = std::move(set);
    return ::Run(of, std::move(tween), Pack(to), seconds);
}
