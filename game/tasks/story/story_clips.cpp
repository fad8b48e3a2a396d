#include "tasks/story/story_clips.h"

#include "tasks/story/story_manager.h"

namespace BrindleEngine::Timeline {

Ref<ClipBehaviour> NarrationPlayableAsset::createBehaviour()
{
    const auto clip = make<NarrationClip>();
    clip->narrationID = narrationID;
    return clip;
}

void NarrationClip::onPlay()
{
    MsgDispatch::SendMsg(StoryManager::STORY_SHOW_NARRATION, narrationID);
}

void NarrationClip::onPause()
{
    MsgDispatch::SendMsg(StoryManager::STORY_OVER_NARRATION);
}

Ref<ClipBehaviour> DialogPlayableAsset::createBehaviour()
{
    const auto clip = make<DialogClip>();
    clip->dialogID = dialogID;
    clip->isSelf = isSelf;
    return clip;
}

void DialogClip::onPlay()
{
    MsgDispatch::SendMsg(StoryManager::STORY_SHOW_DIALOG,
                         ValueMap{{"dialogID", dialogID}, {"isSelf", isSelf}});
}

void DialogClip::onPause()
{
    MsgDispatch::SendMsg(StoryManager::STORY_OVER_DIALOG);
}

Ref<ClipBehaviour> StoryAudioPlayableAsset::createBehaviour()
{
    const auto clip = make<StoryAudioClip>();
    clip->audioID = audioID;
    return clip;
}

void StoryAudioClip::onPlay()
{
    if (!audioID.empty())
        MsgDispatch::SendMsg(STORY_PLAY_SOUND, audioID);
}

void StoryAudioClip::onPause()
{
    if (!audioID.empty())
        MsgDispatch::SendMsg(STORY_STOP_SOUND, audioID);
}

Ref<ClipBehaviour> FadeInOutPlayableAsset::createBehaviour()
{
    const auto clip = make<FadeInOutClip>();
    clip->curve = curve;
    return clip;
}

void FadeInOutClip::onPlay()
{
    MsgDispatch::SendMsg(StoryManager::STORY_SHOW_FADE,
                         ValueMap{{"curve", curve}, {"duration", float(duration())}});
}

void FadeInOutClip::onPause()
{
    MsgDispatch::SendMsg(StoryManager::STORY_OVER_FADE);
}

Ref<ClipBehaviour> BossPicturePlayableAsset::createBehaviour()
{
    const auto clip = make<BossPictureClip>();
    clip->pictureID = pictureID;
    return clip;
}

void BossPictureClip::onPlay()
{
    MsgDispatch::SendMsg(StoryManager::STORY_SHOW_BOSS_PICTURE, pictureID);
}

void BossPictureClip::onPause()
{
    MsgDispatch::SendMsg(StoryManager::STORY_OVER_BOSS_PICTURE);
}

}
