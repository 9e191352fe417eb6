#pragma once

#include <algorithm>
#include <functional>
#include <memory>
#include <vector>

#include "core/records/record_stream.h"

namespace game {

// Something that happened to a player at a moment of their own clock, and that the other clients show or play
// when they get there: a step of a reload, a jump. T says more about it.
template <class T>
struct TimedEventMessage {
    uint8_t Id = 0;
    float Time = 0;
    T Payload;

    void Serialize(RecordStream& stream) { stream(Id, Time, Payload); }
};

// The events of one snapshot, oldest first. They never change, and copies share them, so that whoever gets
// the same snapshot twice can tell.
template <class T>
class TimedEvents {
public:
    using Message = TimedEventMessage<T>;

    TimedEvents() = default;
    explicit TimedEvents(std::vector<Message> messages)
        : messages(std::make_shared<const std::vector<Message>>(std::move(messages))) {}

    size_t Count() const { return messages ? messages->size() : 0; }
    const Message* begin() const { return messages ? messages->data() : nullptr; }
    const Message* end() const { return begin() + Count(); }
    // Whether both are the events of the same snapshot, not only equal ones.
    bool IsSame(const TimedEvents& other) const { return messages == other.messages; }

    // Reads or writes one byte for the number, then the events; of more than 255 the newest travel.
    void Serialize(RecordStream& stream) {
        uint8_t count = uint8_t(std::min<size_t>(Count(), 255));
        stream(count);
        if (stream.IsReading()) {
            std::vector<Message> read(count);
            for (Message& message : read) stream(message);
            *this = TimedEvents(std::move(read));
        } else {
            for (Message message : std::vector<Message>(end() - count, end())) stream(message);
        }
    }

private:
    std::shared_ptr<const std::vector<Message>> messages;
};

// Sends and receives such events. Their owner's client collects them until the next snapshot takes them;
// every other one keeps those that arrive, and calls OnEvent when the replayed clock passes them.
template <class T>
class TimedEventBuffer {
public:
    using Message = TimedEventMessage<T>;

    // Most events kept in either direction: the newest ones.
    int MaxLength = 2;
    // The longest look back, in seconds. What arrives later than that is never told.
    float MaxWindow = 0.1f;
    // Called with each event whose time has come. It must not call the buffer.
    std::function<void(const Message&)> OnEvent;

    // --- events of others ---

    // The events of a snapshot; those that were given last are not taken again.
    void SetEvents(const TimedEvents<T>& events) {
        if (events.IsSame(lastEvents)) return;
        lastEvents = events;
        pendingEvents.insert(pendingEvents.end(), events.begin(), events.end());
        Trim(pendingEvents);
    }
    // Tells the events since the last call, up to and including this time.
    void HandleEvents(float time) {
        HandleEvents(time, time - lastTime);
        lastTime = time;
    }
    void HandleEvents(float time, float deltaTime) {
        const float from = time - std::min(MaxWindow, std::max(deltaTime, 0.0f));
        size_t told = 0;
        for (const Message& event : pendingEvents) {
            if (!(event.Time > from && event.Time <= time)) continue;
            if (OnEvent) OnEvent(event);
            ++told;
        }
        // As many as were told, oldest first: those before them are too late already.
        pendingEvents.erase(pendingEvents.begin(), pendingEvents.begin() + told);
    }

    // --- events of one's own ---

    void AddBufferedEvent(const Message& message) {
        bufferedEvents.push_back(message);
        Trim(bufferedEvents);
    }
    // Gives the collected events away, for a snapshot.
    TimedEvents<T> TakeBufferedEvents() {
        if (bufferedEvents.empty()) return {};
        return TimedEvents<T>(std::exchange(bufferedEvents, {}));
    }

    // Forgets all events and the time.
    void Reset() {
        pendingEvents.clear();
        lastEvents = {};
        bufferedEvents.clear();
        lastTime = 0;
    }

private:
    void Trim(std::vector<Message>& events) const {
        const int surplus = int(events.size()) - MaxLength;
        if (surplus > 0) events.erase(events.begin(), events.begin() + surplus);
    }

    std::vector<Message> pendingEvents;
    TimedEvents<T> lastEvents;
    std::vector<Message> bufferedEvents;
    float lastTime = 0;
};

}  // namespace game
