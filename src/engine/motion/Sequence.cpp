/*
 * Plays tweens and calls on one time line. Sequence is a thin handle; the work is in SequenceBody,
 * itself a tween that Motion runs. Putting something in files it by time and notes its start and
 * end as moments. Show turns a place into a loop and a position, Travel walks there from moment to
 * moment, and Reach has the items follow. Callbacks may end the sequence or move it, so Reach and
 * Travel answer false once their goal no longer holds, and Show then gives up.
 */
#include <deque>

#include "engine/motion/Sequence.h"
#include "engine/motion/TweenBody.h"
#include "engine/scene/SceneObject.h"

using Motion::Hair;

namespace {
// An action at a moment of a sequence: a tween of no length that changes nothing.
class CallTween : public Tween::Body {
public:
    double Length() const override { return 0; }
    // A call has no target that could vanish, so MoveItem does not end it for that reason.
    bool HasTarget() const override { return true; }

private:
    void Begin() override {}
    void Show(double place, bool tell) override {}
};

class SequenceBody : public Tween::Body {
public:
    SequenceBody() { ease = Ease::Linear; }

    void Put(double at, std::shared_ptr<Tween::Body> tween);
    void PutCall(double at, Action<> action);
    void Wait(double seconds);
    double LatestStart() const { return latestStart; }

    double Length() const override { return length; }
    double NextMoment() const override;
    void Drop() override;
    void Renew() override;
    bool IsOn(const Living& target) const override;
    void KillOn(const Living& target, bool completeFirst) override;

private:
    struct Item {
        double at;
        std::shared_ptr<Tween::Body> tween;
        bool isCall;
        bool told = false;  // it has completed in this loop
    };

    void Begin() override {}
    void Show(double place, bool tell) override;
    void EndInside() override;

    // False when a callback ended the sequence or moved it elsewhere.
    bool Travel(double to, bool tell);
    bool Reach(double to, bool tell);
    void MoveItem(Item& item, bool tell);
    void NextLoop();
    void Rewind();
    void ReadAnew();

    // Items are put at 0 or later, so from here even a call at 0 still lies ahead. Given to
    // MoveTo, it takes a tween back to before its beginning.
    static constexpr double BeforeAll = -1;

    std::deque<Item> items;  // as they were put in; stays in place while callbacks add more
    // Pointers into `items`, sorted by `at`; growth at the end of a deque leaves them valid.
    std::vector<Item*> byTime;
    std::vector<double> moments;  // where an item starts or ends, rising
    double length = 0;
    double latestStart = 0;
    std::int64_t lap = 0;
    double position = BeforeAll;  // within this loop
    double shown = 0;             // the place that was last moved to
};

void SequenceBody::Put(double at, std::shared_ptr<Tween::Body> tween) {
    at = std::max(at, 0.0);
    // Joins a moment that is nearer than Hair, so that rounding in sums of lengths does not split
    // one moment into two.
    const auto near = std::lower_bound(moments.begin(), moments.end(), at - Hair);
    if (near != moments.end() && *near < at + Hair) at = *near;

    // The mark keeps the tween from being put in a second time. A loop count below 1 becomes 1,
    // because the end on the time line is worked out from Total() just below.
    tween->inSequence = true;
    tween->loops = std::max(tween->loops, 1);
    tween->Renew();
    const double start = at + tween->delay, end = start + tween->Total();
    const bool isCall = dynamic_cast<CallTween*>(tween.get());
    Item& item = items.emplace_back(Item{at, std::move(tween), isCall});
    // Behind those with the same `at`, so equal times keep the order in which they were put in.
    const auto after = std::upper_bound(byTime.begin(), byTime.end(), at,
                                        [](double at, const Item* each) { return at < each->at; });
    byTime.insert(after, &item);
    // At 2 with a delay of 0.5 and a total of 1, the moments are 2.5 and 3.5. Equal ones are kept
    // once, so a call adds one at most.
    for (double moment : {start, end}) {
        const auto place = std::lower_bound(moments.begin(), moments.end(), moment);
        if (place == moments.end() || *place != moment) moments.insert(place, moment);
    }
    // Without the delay: a tween joined to the one above begins at 2, not at 2.5.
    latestStart = at;
    length = std::max(length, end);
}

void SequenceBody::PutCall(double at, Action<> action) {
    auto call = std::make_shared<CallTween>();
    call->onComplete = std::move(action);
    Put(at, std::move(call));
}

void SequenceBody::Wait(double seconds) {
    // A Join after a pause begins with the pause, an Append after it. With length 3, Wait(2) puts
    // them at 3 and 5.
    latestStart = length;
    length += std::max(seconds, 0.0);
}

// Counted over all loops: in loop 2 of length 3, a next moment at 2.5 gives 8.5. On the way back
// of a Yoyo only the end of the loop is named.
double SequenceBody::NextMoment() const {
    const double begin = static_cast<double>(lap) * length;
    const auto next = std::upper_bound(moments.begin(), moments.end(), position);
    const bool forward = loop != Loop::Yoyo || lap % 2 == 0;
    return begin + (forward && next != moments.end() ? *next : length);
}

void SequenceBody::Show(double place, bool tell) {
    const Lap goal = LapAt(place);
    // Whoever moves it back without a word may play the same time once more, callbacks and all.
    const bool again = place < std::exchange(shown, place) && !tell;
    // An earlier loop cannot be reached backward. Everything is rewound to loop 0 and played up to
    // the goal without callbacks.
    if (again || goal.index < lap) {
        Rewind();
        lap = 0;
        tell = false;
    }
    if (place < 0 && position == BeforeAll) return;
    // An ease such as OutBack leaves the range from 0 to 1; the clamp keeps the position on the
    // time line.
    const auto at = [this](double part) {
        return std::clamp(ease.At(static_cast<float>(part)), 0.0f, 1.0f) * length;
    };
    // Each loop on the way is played to its end, which is 0 on the way back of a Yoyo. With length
    // 3, place 7 finishes loops 0 and 1 and then goes a third into loop 2.
    while (lap < goal.index) {
        const bool back = loop == Loop::Yoyo && lap % 2 == 1;
        if (!Travel(at(back ? 0 : 1), tell)) return;
        NextLoop();
    }
    Travel(at(goal.part), tell);
}

// Stops at each moment on the way, so that a long frame keeps the order of many short ones.
bool SequenceBody::Travel(double to, bool tell) {
    // A goal that rounding left just short of a moment is moved onto it, or what is due there
    // would wait for another frame.
    const auto near = std::lower_bound(moments.begin(), moments.end(), to - Hair);
    if (near != moments.end() && *near < to + Hair) to = *near;
    while (position != to) {
        double stop = to;
        // The search is for a moment strictly beyond the position, so each step advances. From 0
        // to 1 with moments at 0.2 and 0.6, the stops are 0.2, 0.6 and 1.
        if (to > position) {
            const auto next = std::upper_bound(moments.begin(), moments.end(), position);
            if (next != moments.end()) stop = std::min(*next, to);
        } else {
            const auto next = std::lower_bound(moments.begin(), moments.end(), position);
            if (next != moments.begin()) stop = std::max(*(next - 1), to);
        }
        if (!Reach(stop, tell)) return false;
    }
    return true;
}

// Forward the earliest item is moved first, backward the latest.
bool SequenceBody::Reach(double to, bool tell) {
    // Set before any callback runs. A callback that moves the sequence changes it again, and the
    // comparison below notices that.
    const double from = std::exchange(position, to);
    const bool forward = to > from;
    const std::size_t count = byTime.size();
    for (std::size_t i = 0; i < count; ++i) {
        Item& item = *byTime[forward ? i : count - 1 - i];
        if (forward && item.at > to) break;
        // Backward, a call runs only if it was passed: from 3 to 1, one at 1 runs and one at 3
        // does not. Tweens are all visited, as MoveItem finds out by itself what changes.
        if (forward || !item.isCall || (item.at >= to && item.at < from)) MoveItem(item, tell);
        if (ended || position != to) return false;
    }
    return true;
}

void SequenceBody::MoveItem(Item& item, bool tell) {
    Tween::Body& tween = *item.tween;
    if (tween.ended) return;
    // Only this tween ends when its target is gone; the rest plays on.
    if (!tween.HasTarget()) return tween.End(false);
    if (!item.isCall) {
        // For a tween at 2 with delay 0.5 and total 1, position 3 gives 0.5 and position 9 gives
        // 1. Position 2.2 gives a negative place, which matters only if the tween had begun and
        // must be taken back.
        const double place = std::min(position - item.at - tween.delay, tween.Total());
        if (place >= 0 && (!tween.begun || place != tween.place)) {
            tween.MoveTo(place, tell);
        } else if (place < 0 && tween.begun && tween.place >= 0) {
            tween.MoveTo(BeforeAll, tell);
        }
        if (!tween.AtEnd()) return;
    }
    // Marked even when silent, so a completion that was passed without callbacks is not told later
    // in the same loop.
    if (!std::exchange(item.told, true) && tell) tween.TellComplete();
}

void SequenceBody::NextLoop() {
    ++lap;
    if (loop == Loop::Yoyo) {
        // An action at the turning point runs once, not on the way back too.
        for (Item& item : items) item.told = item.isCall && item.at == position;
    } else if (loop == Loop::Restart) {
        Rewind();
    } else {
        // Values stay where the loop left them; the tweens are renewed instead of being moved
        // back.
        ReadAnew();
    }
}

// Back to where everything began, the latest first, without callbacks.
void SequenceBody::Rewind() {
    // If two tweens change the same value, the earlier one has to write last, so that its start is
    // what remains.
    for (std::size_t i = byTime.size(); i-- > 0;) {
        Tween::Body& tween = *byTime[i]->tween;
        if (tween.begun && tween.HasTarget()) tween.MoveTo(BeforeAll, false);
        byTime[i]->told = false;
    }
    position = BeforeAll;
}

void SequenceBody::ReadAnew() {
    for (Item& item : items) {
        item.tween->Renew();
        item.told = false;
    }
    position = BeforeAll;
}

void SequenceBody::Drop() {
    Body::Drop();
    for (Item& item : items) item.tween->Drop();
}

void SequenceBody::Renew() {
    Body::Renew();
    ReadAnew();
    lap = 0;
}

void SequenceBody::EndInside() {
    for (std::size_t i = 0; i < items.size(); ++i) items[i].tween->End(false);
}

// Also true if only an unfinished tween within is on the target.
bool SequenceBody::IsOn(const Living& target) const {
    return Body::IsOn(target) ||
           (!ended && std::any_of(items.begin(), items.end(), [&](auto& item) {
               return !item.tween->AtEnd() && item.tween->IsOn(target);
           }));
}

void SequenceBody::KillOn(const Living& target, bool completeFirst) {
    // If the sequence itself is on the target, all of it goes; otherwise only the tweens within
    // that are.
    if (Body::IsOn(target)) return Body::KillOn(target, completeFirst);
    // By index, since a callback may put in more, and growth of a deque invalidates its iterators.
    for (std::size_t i = 0; i < items.size(); ++i) items[i].tween->KillOn(target, completeFirst);
}

// The cast holds because the constructor of Sequence puts a SequenceBody there. Null for an ended
// one makes later calls on the handle do nothing.
SequenceBody* Inside(const std::shared_ptr<Tween::Body>& body) {
    return body && !body->ended ? static_cast<SequenceBody*>(body.get()) : nullptr;
}

void Put(SequenceBody* sequence, double at, const std::shared_ptr<Tween::Body>& tween) {
    // A tween can be in one sequence only, and a sequence not in itself; such requests are
    // ignored.
    if (sequence && tween && tween.get() != sequence && !tween->ended && !tween->inSequence) {
        sequence->Put(at, tween);
    }
}
}  // namespace

Sequence::Sequence(const Component& owner) {
    auto made = std::make_shared<SequenceBody>();
    made->BelongTo(owner, owner.GetObject());
    body = made;
    // `body` has taken its share before, as this move empties `made`.
    Motion::Run(std::move(made));
}

Sequence& Sequence::Append(const Tween& tween) {
    Put(Inside(body), Duration(), tween.GetBody());
    return *this;
}

Sequence& Sequence::Join(const Tween& tween) {
    if (auto* sequence = Inside(body)) Put(sequence, sequence->LatestStart(), tween.GetBody());
    return *this;
}

Sequence& Sequence::Insert(float at, const Tween& tween) {
    Put(Inside(body), at, tween.GetBody());
    return *this;
}

Sequence& Sequence::Wait(float seconds) {
    if (auto* sequence = Inside(body)) sequence->Wait(seconds);
    return *this;
}

Sequence& Sequence::Call(Action<> action) {
    return InsertCall(Duration(), std::move(action));
}

Sequence& Sequence::InsertCall(float at, Action<> action) {
    if (auto* sequence = Inside(body)) sequence->PutCall(at, std::move(action));
    return *this;
}
