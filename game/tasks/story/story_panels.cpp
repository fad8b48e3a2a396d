#include "tasks/story/story_panels.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "core/text/number_in.h"
#include "engine/base/clock.h"
#include "engine/widgets/tweener.h"
#include "protocol/records/character.h"
#include "tables/storyBossPictureConfigDB.h"
#include "tables/storyNarrationConfigDB.h"
#include "tables/storyTalkConfigDB.h"
#include "tasks/story/story_manager.h"
#include "ui/kit/common_picture.h"
#include "world/map/current_map.h"

void StoryTalkPanelData::Init(const Value& param)
{
    const auto line = param.to<ValueMap>();
    ShowDialog(line.at("dialogID").to<int32_t>(), line.at("isSelf").to<bool>());
}

void StoryTalkPanelData::ShowDialog(int32_t dialogID, bool isSelf)
{
    slideIn();
    const Ref<storyTalkConfigDB> line = JsonDB::Get_storyTalkConfigDB(dialogID);
    if (!line)
        return;
    showSpeaker(line->_modelID, isSelf);
    labelNpcName->setText(line->_name);
    SetTalkContent(line->_word);
}

void StoryTalkPanelData::slideIn()
{
    constexpr Vec3 below{-379, -31, 0}, inSight{-379, 409, 0};
    objContent->node()->setLocalPosition(below);
    objContent->node()->setActive(true);
    Tweens::fade(objContent, 1, 0.5f);
    Tweens::moveLocal(objContent->node(), inSight, 0.4f)->ease(Ease::OutQuart);
}

void StoryTalkPanelData::showSpeaker(int32_t modelID, bool isSelf)
{
    constexpr int32_t storyLayer = 8, talkingPose = 2;
    const Ref<UI3DModel> slot = modelSlot(modelTran->node(), false);
    const Ref<PlayerSculptParam> speaker = modelOn(modelTran, UI3DModelMgr::NpcTalkPanelSystem,
                                                   isSelf ? PlayerSculptParam::none : modelID);
    speaker->objlayer = storyLayer;
    if (!isSelf) {
        speaker->defaultAni = talkingPose;
        return slot->LoadOtherModel(speaker);
    }
    wearHeroClothes(*speaker);
    speaker->wingID = world::self()->GetWingModelID();
    slot->LoadClothModel(speaker);
}

void StoryTalkPanelData::SetTalkContent(const Text& words)
{
    autoShowCor.start(AutoShowTalkContent(words));
}

Routine StoryTalkPanelData::AutoShowTalkContent(Text words)
{
    const auto isWithinCharacter = [&](size_t at) { return (words[at] & 0xC0) == 0x80; };
    for (size_t end = 1; end <= words.size(); ++end) {
        if (isWithinCharacter(end))
            continue;
        labelTalkContent->setText(words.substr(0, end));
        co_await seconds(0.05);
    }
}

void StoryNarrationPanelData::Init(const Value& param)
{
    ShowDialog(numberIn(param));
}

void StoryNarrationPanelData::ShowDialog(int32_t narrationID)
{
    constexpr int32_t poem = 1001;
    const Ref<storyNarrationConfigDB> row = JsonDB::Get_storyNarrationConfigDB(narrationID);
    if (!row)
        return;
    for (const Ref<Node>& child : node()->children())
        child->setActive(poetryObjects.contains(child) == (narrationID == poem));
    if (narrationID == poem)
        showPoem(row->_narration);
    labelTalkContent->setText(row->_narration);
}

void StoryNarrationPanelData::showPoem(const Text& poem)
{
    const List<Ref<Label>> labels = poetryTrans->node()->allBelow<Label>(true);
    const List<Text> lines = TableText::entries(poem, '#');
    while (labels.size() < lines.size())
        labels.add(instantiate(labels.back()->node(), poetryTrans->node())->component<Label>());
    for (int32_t i = 0; i < lines.size(); ++i)
        labels[i]->setText(lines[i]);
    poetryTrans->reposition();
}

void StoryFadePanelData::Init(const Value& param)
{
    const auto fade = param.to<ValueMap>();
    curve = fade.get("curve").to<Ref<Curve>>();
    duration = fade.at("duration").to<float>();
    cover();
}

void StoryFadePanelData::onFrame()
{
    curveTime += duration > 0 ? Clock::frameTime() / duration : 1;
    cover();
}

void StoryFadePanelData::cover()
{
    if (curve)
        bg_spr->setAlpha(curve->at(curveTime));
}

void StoryBossPicturePanelData::Init(const Value& param)
{
    ShowBossPicture(numberIn(param));
}

void StoryBossPicturePanelData::ShowBossPicture(int32_t pictureID)
{
    const Ref<storyBossPictureConfigDB> row = JsonDB::Get_storyBossPictureConfigDB(pictureID);
    if (!row)
        return;
    const auto placeOf = [](const auto& point) { return Vec3(point.x, point.y, point.z); };
    const Ref<Node> picture = picture_tex->node();
    picture->setLocalPosition(placeOf(row->_startPos));
    showCommonPicture(picture_tex, row->_textureID, [picture, end = placeOf(row->_endPos)] {
        picture->setActive(true);
        PositionTween::begin(picture, 1, end);
    });
}

void StorySkipPanelData::BgClick()
{
    StoryManager::_instance()->Skip();
}
