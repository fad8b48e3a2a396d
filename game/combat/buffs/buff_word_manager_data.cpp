/*
 * Shows a sign for each new buff that has a row in the effect table, in one of six places. A
 * PLAY_BUFF_WORD event creates the sign, and buffWordDic then gives it the place of a sign of its
 * type, or else the first free one. Each sign counts its own time and asks the manager to remove
 * it at the end. A reset of the game data removes all signs at once.
 */
#include "combat/buffs/buff_word_manager_data.h"

#include "config/json_db.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "engine/widgets/widget.h"
#include "tables/buff_ui_effectDB.h"

using LogicLibrary::BuffWordManagerLogic;

namespace {

// The position in this array is the key in buffWordDic. Places fill in this order: middle, left
// and right of one row, then the same in the other.
constexpr Vec3 buffWordPlaces[] = {{0, -35, 0}, {-210, -35, 0}, {210, -35, 0},
                                   {0, 35, 0},  {-210, 35, 0},  {210, 35, 0}};

}

void BuffWord::Begin(const Ref<BuffWordManagerData>& owner, const Text& bgName, const Text& fgName,
                     float time, const Text& kind)
{
    manager = owner;
    spriteBg->setSpriteName(bgName);
    spriteFg->setSpriteName(fgName);
    allTime = time;
    type = kind;
}

Text BuffWord::GetType() const
{
    return type;
}

bool BuffWord::IsType(const Text& targetType) const
{
    return type == targetType;
}

void BuffWord::SetIndex(int32_t place)
{
    index = place;
}

int32_t BuffWord::GetIndex() const
{
    return index;
}

void BuffWord::onFrame()
{
    nowTime += Clock::frameTime();
    // With 10 seconds in all and 4 gone, 0.6 of the sign stays filled. A time of 0 never gets to
    // the division, as the sign is removed on its first frame.
    if (nowTime < allTime)
        spriteFg->setFillAmount(1 - nowTime / allTime);
    else if (manager)
        manager->Remove(this);
}

void BuffWordManagerData::onCreate()
{
    pairWith("BuffWordManagerLogic", "BuffWordManagerData_Awake");
}

void BuffWordManagerData::Remove(const Ref<BuffWord>& buffWord)
{
    LogicRemove(buffWord);
}

void BuffWordManagerData::onDestroy()
{
    LogicOnDestroy({});
}

BuffWordManagerLogic::BuffWordManagerLogic() : ViewLogic("BuffWordManagerData_Awake") {}

void BuffWordManagerLogic::bind()
{
    Data->LogicRemove = {this, &BuffWordManagerLogic::LogicRemove};
    Data->LogicOnDestroy = {this, &BuffWordManagerLogic::LogicOnDestroy};
    listen(LocalMsgType::PLAY_BUFF_WORD, &BuffWordManagerLogic::OnPlayBuffWord);
    listen(LocalMsgType::ResetGameData, &BuffWordManagerLogic::removeAll);
}

void BuffWordManagerLogic::OnPlayBuffWord(const Ref<BuffWordManagerData::PlayParam>& param)
{
    const Ref<buff_ui_effectDB> row = JsonDB::buff_ui_effectDBDict.get(param->buffID);
    if (!row)
        return;
    const auto word =
        Global::AddWidget<BuffWord>(Data->blueprintParent, Data->buffWordBlueprint->node());
    word->Begin(Data, row->_bg_name, row->_fg_name, float(param->time), row->_type);
    const int32_t place = AddInDic(word);
    // All six places are taken by other types, so the new sign is thrown away and the older ones
    // stay.
    if (place < 0)
        return destroy(word->node());
    // The index must equal the sign's key, because LogicRemove and FindSameTypeBuff find its place
    // through it.
    word->SetIndex(place);
    word->node()->setLocalPosition(buffWordPlaces[place]);
}

void BuffWordManagerLogic::LogicRemove(const Ref<BuffWord>& buffWord)
{
    if (buffWordDic.get(buffWord->GetIndex()) == buffWord)  // unless another has taken its place
        buffWordDic.remove(buffWord->GetIndex());
    destroy(buffWord->node());
}

void BuffWordManagerLogic::removeAll()
{
    for (const Ref<BuffWord>& word : buffWordDic.values())
        LogicRemove(word);
}

void BuffWordManagerLogic::LogicOnDestroy()
{
    unlistenAll();
}

int32_t BuffWordManagerLogic::AddInDic(const Ref<BuffWord>& buffWord)
{
    int32_t place = FindSameTypeBuff(buffWord->GetType());
    // Only the old widget is destroyed here; its entry is overwritten by the set below, so the
    // place never becomes free in between.
    if (place >= 0)
        destroy(buffWordDic.at(place)->node());
    // Skipped when a sign of the same type has already given its place.
    for (int32_t free = 0; place < 0 && free < std::ssize(buffWordPlaces); ++free)
        if (!buffWordDic.has(free))
            place = free;
    if (place >= 0)
        buffWordDic.set(place, buffWord);
    return place;
}

int32_t BuffWordManagerLogic::FindSameTypeBuff(const Text& targetType) const
{
    for (const Ref<BuffWord>& word : buffWordDic.values())
        if (word->IsType(targetType))
            return word->GetIndex();
    return -1;
}
