/*
 * Simulates a rival's score over a round and stores its progress as text. In records of version 1
 * a rival works through shuffled tasks, in stretches of work and rest, and the text is reloaded,
 * moved on and saved by Update. In other versions the text is a fixed curve, and an index moves
 * along it. Reading a score does not advance anything, so Update has to run first for scores to
 * match the clock.
 */
#include "events/masters/MergeMastersNPC.h"

#include <charconv>

#include "engine/base/Format.h"
#include "engine/base/Numbers.h"
#include "events/masters/DTMergeMasters.h"
#include "framework/util/Split.h"

namespace {
using State = MergeMastersNPC::State;
// In seconds. TimeFor stops looking through further stretches beyond it.
constexpr std::int64_t LongestWaitForATask = 3 * 86400;
constexpr int MostTasksInOneUpdate = 5000;  // no sound table or save comes near it

// Succeeds only if the whole text is a number. A text such as "12x" fails but may still have
// written 12, so callers must not use the number after a failure.
template <class Number>
bool Read(std::string_view text, Number& number) {
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size();
}

// Pieces that are not numbers are skipped, so "4#x#7#" gives 4 and 7.
std::vector<int> ReadList(std::string_view text) {
    std::vector<int> list;
    for (std::string_view piece : Split(text, '#'))
        if (int number = 0; Read(piece, number)) list.push_back(number);
    return list;
}

std::string WriteList(const std::vector<int>& list) {
    std::string text;
    for (int number : list) text += Format("{0}#", number);
    return text;
}

// Moves a rival on, task by task.
class Work {
public:
    Work(const RivalsRound& round, State& state) : round(round), state(state) {
        // Loads the phrases first, since the check below needs their count. Phrases alternate
        // between work and rest, so a valid index is even.
        TakeBehaviour(state.currBehaviourID);
        if (state.behaviourPhraseIndex < 0 || state.behaviourPhraseIndex % 2 != 0 ||
            state.behaviourPhraseIndex >= std::ssize(phrases))
            state.behaviourPhraseIndex = 0;
    }

    // The task that was under way is done; finds out when the next one will be.
    void BeginNextTask() {
        // score already includes the task under way, while currScore is what others see. Say both
        // stand at 200 and a task of 60 points takes 600 seconds from 1000: score becomes 260 and
        // the next time 1600, and only the call after that shows 260.
        state.currScore = state.score;
        const MergeMastersTaskData* task = TakeTask();
        const std::int64_t seconds = task ? TimeFor(std::max(task->npcCompleteTime, 1)) : -1;
        // A task that would end after the round is not waited for. Its points stay in score and
        // never reach currScore.
        const bool isInTime = seconds >= 0 && state.nextUpdateTime + seconds <= round.endTimestamp;
        state.nextUpdateTime = isInTime ? state.nextUpdateTime + seconds : MergeMastersNPC::Never;
        if (task) state.score = AddSaturated(state.score, task->masterScore);
    }

private:
    void TakeBehaviour(int id) {
        const MergeMastersNPCBehaviourData* row = round.table.FindBehaviour(id);
        state.currBehaviourID = id;
        // An unknown behaviour leaves no phrases; TimeFor then returns -1 and the rival stops.
        phrases = row ? row->BehaviourPhrases() : std::vector<int>();
    }

    void TakeNextGroup() {
        state.groupFinishNum = AddSaturated(state.groupFinishNum, 1);
        state.currTaskList = round.table.GetTasksOfGroupAt(round.groupIDList, state.groupFinishNum);
        ShuffleEvenly(state.currTaskList);
    }

    const MergeMastersTaskData* TakeTask() {
        // Drops tasks that a table update has removed since the text was saved.
        std::erase_if(state.currTaskList, [this](int id) { return !round.table.FindTask(id); });
        if (state.currTaskList.empty()) TakeNextGroup();
        if (state.currTaskList.empty()) return nullptr;
        const MergeMastersTaskData* task = round.table.FindTask(state.currTaskList.front());
        state.currTaskList.erase(state.currTaskList.begin());
        // Refills at once, so that the saved list already holds the next group.
        if (state.currTaskList.empty()) TakeNextGroup();
        return task;
    }

    // How long so much work takes with the rests between; -1 for a behaviour without work.
    std::int64_t TimeFor(int need) {
        std::int64_t elapsed = 0;
        while (!phrases.empty()) {
            const int working = phrases[state.behaviourPhraseIndex];
            // What is left of the current stretch of work after the part already used.
            const int available = working - std::clamp(state.phraseOffset, 0, working);
            // With phrases 100, 50, 200, 30, an offset of 80 and a need of 60, 20 seconds of work
            // and 50 of rest pass first. The remaining 40 fit into the next stretch, so the offset
            // becomes 40 and the result is 110.
            if (available < need) {
                elapsed += std::int64_t{available} + phrases[state.behaviourPhraseIndex + 1];
                need -= available;
                // Past this limit the loop ends here, and what is still needed is added without
                // further rests.
                if (elapsed <= LongestWaitForATask) {
                    GoToNextPhrase(state.nextUpdateTime + elapsed);
                    continue;
                }
            }
            state.phraseOffset = AddSaturated(state.phraseOffset, need);
            return need + elapsed;
        }
        return -1;
    }

    // The round's difficulty takes effect when a cycle ends after the check time.
    void GoToNextPhrase(std::int64_t time) {
        state.phraseOffset = 0;
        state.behaviourPhraseIndex += 2;
        if (state.behaviourPhraseIndex < std::ssize(phrases)) return;
        // Back to 0 before the behaviour may change, because the new one can have fewer phrases.
        state.behaviourPhraseIndex = 0;
        // Undecided and the first mode after it both use place 0. Placeholders have a single
        // behaviour, which the size check below allows for.
        const int place = std::max(static_cast<int>(round.mode) - 1, 0);
        if (time > round.npcCheckTimestamp && place < std::ssize(state.behaviourIDs))
            TakeBehaviour(state.behaviourIDs[place]);
    }

    const RivalsRound& round;
    State& state;
    std::vector<int> phrases;
};
}  // namespace

State State::Load(const std::string& text) {
    const std::vector<std::string_view> fields = SplitAll(text, '|');
    State state;
    // Read ahead of the rest, so that a text damaged elsewhere can still show its score.
    if (fields.size() > 6) Read(fields[6], state.currScore);
    const bool isSound = fields.size() >= 9 && Read(fields[1], state.behaviourPhraseIndex) &&
                         Read(fields[2], state.groupFinishNum) &&
                         Read(fields[4], state.phraseOffset) && Read(fields[5], state.score) &&
                         Read(fields[7], state.nextUpdateTime) &&
                         Read(fields[8], state.currBehaviourID);
    if (!isSound) {
        // Update returns early for such a state, so the text is not overwritten.
        state.nextUpdateTime = Never;
        return state;
    }
    state.behaviourIDs = ReadList(fields[0]);
    state.currTaskList = ReadList(fields[3]);
    return state;
}

std::string State::Save() const {
    // The order of fields must match the indices in Load. An example is
    // "3#33#|0|0|12#15#|0|260|200|1600|3".
    return Format("{0}|{1}|{2}|{3}|{4}|{5}|{6}|{7}|{8}", WriteList(behaviourIDs),
                  behaviourPhraseIndex, groupFinishNum, WriteList(currTaskList), phraseOffset,
                  score, currScore, nextUpdateTime, currBehaviourID);
}

void MergeMastersNPC::Update(const RivalsRound& round, std::int64_t time) {
    if (round.dataVersion != 1) {
        const std::vector<Period> curve = Periods(round.mode == MergeMastersMode::Easy);
        // The index only moves forward, and a period counts once its beginning lies strictly
        // before the time.
        while (currentPeriodIndex + 1 < std::ssize(curve) &&
               BeginOf(curve[currentPeriodIndex + 1]) < time)
            ++currentPeriodIndex;
        return;
    }
    State state = State::Load(periodDataString);
    // Nothing is due yet, so the stored text stays as it is.
    if (state.nextUpdateTime >= time) return;
    Work work(round, state);
    for (int tasks = 0; state.nextUpdateTime < time; ++tasks) {
        work.BeginNextTask();
        // Ends the loop for good, as the saved Never also stops later updates.
        if (tasks == MostTasksInOneUpdate) state.nextUpdateTime = Never;
    }
    periodDataString = state.Save();
}

int MergeMastersNPC::GetScore(const RivalsRound& round) const {
    if (round.dataVersion == 1) return State::Load(periodDataString).currScore;
    const std::vector<Period> curve = Periods(round.mode == MergeMastersMode::Easy);
    if (curve.empty()) return 0;
    // The index may lie beyond the curve, for instance when the easy part is shorter, and the last
    // period then counts.
    return curve[std::min<std::size_t>(currentPeriodIndex, curve.size() - 1)].score;
}

// Reads the normal curve, since this score helps to decide the mode. With periods at 0, 100 and
// 200 worth 10, 40 and 90, a check 150 seconds after the start gives 40.
int MergeMastersNPC::GetCheckTimeScore(std::int64_t checkTime) const {
    int score = 0;
    for (const Period& period : Periods(false))
        if (BeginOf(period) < checkTime) score = period.score;
    return score;
}

std::int64_t MergeMastersNPC::GetNextUpdateTime(const RivalsRound& round) const {
    if (round.dataVersion == 1) return State::Load(periodDataString).nextUpdateTime;
    const std::vector<Period> curve = Periods(round.mode == MergeMastersMode::Easy);
    return currentPeriodIndex + 1 < std::ssize(curve) ? BeginOf(curve[currentPeriodIndex + 1])
                                                      : Never;
}

// "common|normal|easy", each a run of "offset;score#".
std::vector<MergeMastersNPC::Period> MergeMastersNPC::Periods(bool isEasy) const {
    const std::vector<std::string_view> parts = SplitAll(periodDataString, '|');
    std::vector<Period> curve;
    if (parts.size() < 3) return curve;
    // The common part comes first and one branch continues it. From "0;10#60;25#|120;40#|120;30#"
    // the easy curve scores 10, 25, 30 and the normal one 10, 25, 40.
    for (std::string_view part : {parts[0], parts[isEasy ? 2 : 1]}) {
        for (std::string_view item : Split(part, '#')) {
            // An item that is not exactly two numbers is left out, and the rest of the curve still
            // counts.
            const std::vector<std::string_view> numbers = SplitAll(item, ';');
            Period period;
            if (numbers.size() == 2 && Read(numbers[0], period.timestampDelta) &&
                Read(numbers[1], period.score))
                curve.push_back(period);
        }
    }
    return curve;
}

std::int64_t MergeMastersNPC::BeginOf(const Period& period) const {
    // Periods are stored relative to the rival's own start, so moving startTimestamp shifts the
    // whole curve.
    return startTimestamp + period.timestampDelta;
}
