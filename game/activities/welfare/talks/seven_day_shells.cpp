/*
 * Connects a seven-day window to script objects and draws the rows of a recharge list. The window
 * sends its creation, its end and its clicks out as messages, while an item cell calls methods of
 * the logic object that it holds in typeObj. A recharge row uses no such object: SetData reads its
 * text, LingQu asks for the reward, and SuccessLq marks it as claimed.
 */
#include "activities/welfare/talks/seven_day_shells.h"

#include "config/table_text.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/controls.h"
#include "items/cells/item_cells.h"
#include "net/inter_client.h"
#include "ui/buttons/sdt_button_data.h"

void SevenDayTargetData::onCreate()
{
    // The logic has to be set up before the message, or it could not hear that the window is
    // awake.
    HotInterface::InitObject("LogicLibrary.SevenDayTargetLogic");
    MsgDispatch::SendMsg("SevenDayTarget_Awake", Ref(this), true);
}

void SevenDayTargetData::onDestroy()
{
    MsgDispatch::SendMsg("SevenDayTarget_OnDestroy", {}, true);
}

void SevenDayTargetData::Click_LButton(const Ref<SDTButtonData>& button)
{
    MsgDispatch::SendMsg("SevenDayTarget_Click_LButton", button, true);
}

void SevenDayTargetData::Click_TButton(const Ref<SDTButtonData>& button)
{
    MsgDispatch::SendMsg("SevenDayTarget_Click_TButton", button, true);
}

static constexpr const char* itemLogic = "LogicLibrary.SevenDayItemLogic";

void SevenDayItemData::call(const char* method, const Value& param)
{
    // typeObj is set in onCreate, so nothing may be passed on before that has run.
    HotInterface::CallMethod(typeObj, itemLogic, method, param);
}

void SevenDayItemData::onCreate()
{
    typeObj = HotInterface::InitObject(itemLogic);
    call("OnAwake", Ref(this));
}

void SevenDayItemData::onStart()
{
    call("OnStart");
}

void SevenDayItemData::onFrame()
{
    call("OnUpdate");
}

void SevenDayItemData::init(const Ref<Node>& target, int32_t pos)
{
    // call() takes a single parameter, so both values travel in one map under these names.
    call("init", ValueMap{{"target", target}, {"pos", pos}});
}

void SevenDayItemData::OnClick()
{
    call("On_Click");
}

void SevenDayItemData::Selected()
{
    call("On_Selected");
}

void SevenDayItemData::PlaySound()
{
    call("ButtonSound");
}

void SevenDayItemData::ClearItemObj()
{
    call("ClearItemObj");
}

void SevenDayScroll::onStart()
{
    constexpr float size = 0.1414f;
    Scroll->setBarSize(size);
    Scroll->Bram_IsChange = true;
}

namespace {

// claimSign is more than a picture: LingQu compares the sprite's name with it to learn whether the
// row can be claimed.
constexpr const char *claimSign = "lingqu_a", *claimedSign = "yilingqu";
constexpr std::pair<const char*, const char*> rechargeStates[] = {
    {"1", "weikaiqi"}, {"2", "lingqu_b"}, {"3", "yijisu"}, {"4", claimSign}, {"5", claimedSign}};

void setOwnSize(const Ref<Sprite>& sprite, const Text& name)
{
    sprite->setSpriteName(name);
    sprite->fitToPixels();
}

// More than five rewards are drawn smaller, so that they end before the button.
Vec3 sizeFor(int32_t rewards)
{
    // Five rewards keep size 1, six get 0.8 and seven get 0.7. From eight on the size stays at
    // 0.6.
    const float size = rewards <= 5 ? 1 : std::max(1.4f - 0.1f * float(rewards), 0.6f);
    return {size, size, 1};
}

}

void SevenDayCzObj::SetData(const Text& msg, int32_t index, const Text& day)
{
    mIndex = index;
    mDay = day;
    for (const Ref<Sprite>& digit : {m_DaySp, m_DaySpRight})
        setOwnSize(digit, "num_" + std::to_string(index));
    const List<Text> fields = TableText::entries(msg, '_');
    // "4001*5_4002*1_4_key" has four fields, so two are rewards, fields[2] is the state "4" and
    // the last is the key. With fewer than two fields the row keeps its former key, state and
    // rewards.
    const int32_t rewardCount = fields.size() - 2;
    if (rewardCount < 0)
        return;
    mLqStr = fields.back();
    for (const auto& [code, picture] : rechargeStates)
        if (fields[rewardCount] == code)
            setOwnSize(m_LqStateSp, picture);
    Rewards rewards;
    for (int32_t at = 0; at < rewardCount; ++at)
        if (const List<Text> item = TableText::entries(fields[at], '*'); item.size() >= 2)
            rewards.entries.push_back({BQUtil::ParseInt(item[0]), BQUtil::ParseInt(item[1])});
    showRewards(m_ItemTransform, rewards);
    m_ItemTransform->setLocalScale(sizeFor(rewardCount));
}

void SevenDayCzObj::LingQu()
{
    // The picture is checked first, so that a click on a row that can't be claimed does not take
    // the slot.
    if (m_LqStateSp->spriteName() == claimSign && claiming.ask())
        Global::mInterClient->IconTalk("qtcz", {}, mLqStr);
}

void SevenDayCzObj::SuccessLq()
{
    setOwnSize(m_LqStateSp, claimedSign);
}
