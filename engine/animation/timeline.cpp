/*
 * Plays timelines by turning each track into a mixer and each of its clips into a behaviour.
 * play() builds these when there are none, and stepAll() then moves the playing timelines forward
 * once per frame. In each step passClips() starts and ends clips in the order of their times, and
 * showFrame() calls the behaviours that are playing. pause() keeps what was built, while stop()
 * drops it and goes back to time 0.
 */
#include "engine/animation/timeline.h"

#include "engine/base/clock.h"
#include "engine/base/guard.h"
#include "engine/scene/scene.h"

namespace engine {

static List<Ref<TimelinePlayer>> playingTimelines;

// The flag changes before the callback runs, and a call that changes nothing is ignored, so
// onPlay() and onPause() take turns.
void ClipBehaviour::setPlaying(bool playing)
{
    if (playing != std::exchange(playing_, playing))
        guard([&] { return typeName(typeid(*this)); }, [&] { playing ? onPlay() : onPause(); });
}

namespace {
// The bound node is active while at least one clip has a weight above 0, and inactive otherwise.
class ActivationMixer final : public ClipBehaviour {
public:
    void onFrame(Ref<Object> bound) override
    {
        bool active = false;
        for (int i = 0; i < inputCount(); ++i)
            active |= weight(i) > 0;
        if (const auto node = bound.as<Node>())
            node->setActive(active);
    }
};
}

Ref<ClipBehaviour> ActivationTrack::createMixer(int)
{
    return make<ActivationMixer>();
}

// The latest end of a clip: clips at 0 for 2 seconds and at 1 for 3 give 4. Without clips it is 0.
double Timeline::duration() const
{
    double end = 0;
    for (const Output& output : outputs)
        if (output.track)
            for (const Track::Clip& clip : output.track->clips)
                end = std::max(end, clip.start + clip.duration);
    return end;
}

List<Timeline::Output> TimelinePlayer::outputs() const
{
    return timeline ? timeline->outputs : List<Timeline::Output>();
}

// A track has at most one binding; a new one replaces the old.
void TimelinePlayer::bind(Ref<Track> track, Ref<Object> object)
{
    bindings_.removeIf([&](const Binding& binding) { return binding.track == track; });
    bindings_.add({std::move(track), std::move(object)});
}

Ref<Object> TimelinePlayer::boundTo(const Ref<Track>& track) const
{
    for (const Binding& binding : bindings_)
        if (binding.track == track)
            return binding.object;
    return nullptr;
}

void TimelinePlayer::play()
{
    if (*playing_ || !timeline)
        return;
    // A timeline that has run to its end starts over; a paused one goes on from its time.
    if (*time_ >= duration())
        *time_ = 0;
    if (tracks_->empty())
        build();
    *playing_ = true;
    static const bool inFrame = (App::addToFrame(App::Stage::Timelines, stepAll), true);
    (void)inFrame;
    playingTimelines.add(this);

    for (const Running& track : *tracks_)
        track.mixer->setPlaying(true);
    // An empty span of time starts the clips that cover the present moment. The player must
    // already count as playing, or passClips() would pass nothing on.
    passClips(*time_, *time_);
    showFrame();
}

void TimelinePlayer::build()
{
    for (const Timeline::Output& output : timeline->outputs)
        guard([&] { return "the track " + output.streamName; },
              [&] {
                  const auto& clips = output.track->clips;
                  const Ref<ClipBehaviour> mixer = output.track->createMixer(clips.size());
                  mixer->duration_ = duration();
                  for (const Track::Clip& clip : clips) {
                      const auto behaviour =
                          clip.asset ? clip.asset->createBehaviour() : make<ClipBehaviour>();
                      behaviour->start_ = clip.start;
                      behaviour->duration_ = clip.duration;
                      mixer->inputs_.add(behaviour);
                  }
                  // The track is added last, so one whose mixer or behaviours throw is left out as
                  // a whole.
                  tracks_->add({output.track, mixer, node()->findBelow(output.streamName)});
              });
}

void TimelinePlayer::pause()
{
    // The flag is cleared before the clips hear of it, so a clip that calls pause() from its
    // callback returns at once.
    if (!std::exchange(*playing_, false))
        return;
    playingTimelines.remove(this);
    for (const Running& track : *tracks_) {
        for (const Ref<ClipBehaviour>& clip : track.mixer->inputs_)
            clip->setPlaying(false);
        track.mixer->setPlaying(false);
    }
}

void TimelinePlayer::stop()
{
    // Must come before the tracks are dropped, because pause() goes through them to end the clips.
    pause();
    *time_ = 0;
    *tracks_ = {};
}

void TimelinePlayer::setTime(double seconds)
{
    *time_ = std::max(seconds, 0.0);
    if (!*playing_)
        return;
    // Ends the clips that don't cover the new time. Those that cover both the old and the new time
    // play on without another onPlay(), and clips that were jumped over don't start.
    for (const Running& track : *tracks_)
        for (const Ref<ClipBehaviour>& clip : track.mixer->inputs_)
            if (*time_ < clip->start_ || *time_ >= clip->start_ + clip->duration_)
                clip->setPlaying(false);
    passClips(*time_, *time_);
}

void TimelinePlayer::stepAll()
{
    for (const Ref<TimelinePlayer>& player : playingTimelines)
        if (player && *player->playing_)
            player->step(Clock::frameTime());
}

void TimelinePlayer::step(double seconds)
{
    const double from = *time_, end = duration();
    *time_ = std::min(from + seconds, end);
    passClips(from, *time_);
    showFrame();
    // A callback may have paused or stopped the player in the meantime.
    if (*playing_ && *time_ >= end)
        pause();
}

// Clips begin and end in the order of their times, even if several do so within one frame. If one
// ends when another starts, the end comes first, because a panel must close before it can open
// again.
void TimelinePlayer::passClips(double from, double to)
{
    struct Passed {
        double time;
        bool starts;
        Ref<ClipBehaviour> clip;
    };
    std::vector<Passed> passed;
    for (const Running& track : *tracks_)
        for (const Ref<ClipBehaviour>& clip : track.mixer->inputs_) {
            clip->time_ = to - clip->start_;
            const double end = clip->start_ + clip->duration_;
            // A clip from 1.1 to 1.3 starts and ends in a step from 1.0 to 1.5, so even a clip
            // shorter than a frame gets both calls.
            const bool starts = !clip->playing_ && clip->start_ <= to && end > from;
            if (starts)
                passed.push_back({clip->start_, true, clip});
            if (end <= to && (starts || clip->playing_))
                passed.push_back({end, false, clip});
        }
    // False sorts before true, which puts ends before starts at equal times. A clip without
    // duration thus starts after its own end was ignored, and plays until a later call or pause()
    // ends it.
    std::ranges::stable_sort(passed, {},
                             [](const Passed& one) { return std::pair(one.time, one.starts); });
    for (const Passed& one : passed)
        if (*playing_)  // a clip may stop the player
            one.clip->setPlaying(one.starts);
}

void TimelinePlayer::showFrame()
{
    const auto show = [&](const Ref<ClipBehaviour>& behaviour, const Ref<Object>& bound) {
        if (behaviour->playing_)
            guard([&] { return typeName(typeid(*behaviour)); }, [&] { behaviour->onFrame(bound); });
    };
    // A copy, because onFrame() may call stop(), which empties the player's list during the loop.
    // Behaviours ended that way are no longer playing and are skipped.
    const List<Running> tracks = *tracks_;
    for (const Running& track : tracks) {
        // An object bound by bind() goes before the node that was found by the track's name.
        Ref<Object> bound = boundTo(track.track);
        if (!bound)
            bound = track.named;
        show(track.mixer, bound);
        for (const Ref<ClipBehaviour>& clip : track.mixer->inputs_)
            show(clip, bound);
    }
}

}
