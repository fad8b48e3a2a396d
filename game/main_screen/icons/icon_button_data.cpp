/*
 * Keeps one icon in step with the game: its visibility, picture, red point, glow, count-down and
 * token text. Init gives it a function number, UID, which is the key for nearly all lookups.
 * Events then ask for a check through UpdateView, and HandleUIDOpen carries it out and tells the
 * manager when the icon appears or goes. The big event is the exception: its picture, name and
 * time come from BigNewIconLogic through UpdateBigNewEventData.
 */
#include "main_screen/icons/icon_button_data.h"

#include "assets/cache/assets_manager.h"
#include "config/json_db.h"
#include "core/diagnostics/log.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/scene/attachments.h"
#include "core/text/string_helper.h"
#include "core/text/time_format.h"
#include "economy/fashion/super_fashion_logic.h"
#include "engine/widgets/tweener.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "main_screen/icons/icons_manager_logic.h"
#include "messages/GameActivity.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "settings/big_event/big_new_icon_logic.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "tables/activity_name_configDB.h"
#include "tables/bigdealDB.h"
#include "tables/main_btn_configDB.h"
#include "tables/system_openDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/current_map.h"

using InterMsg::InterProtocol;
using LogicLibrary::BigNewIconLogic;
using LogicLibrary::IconsManagerLogic;

namespace {

constexpr int32_t superFashion = 133710;
constexpr int32_t matching = 1203, matchingRedPoint = 1401;

Ref<GameActivity::IconPic> listedIcon(int32_t function)
{
    // Null both before there is an inter client and when the server doesn't list the function, so
    // callers test the result.
    return Global::mInterClient ? Global::mInterClient->mSubIcons.get(function) : nullptr;
}

}

void IconButtonData::onCreate()
{
    listen(LocalMsgType::ICON_OPEN_EFFECT, &IconButtonData::HandleOpenEffect);
    for (const int32_t change :
         {LocalMsgType::LEVELUP, LocalMsgType::FRESH_SUB_ICON, InterProtocol::cNotifyWindowIcon,
          InterProtocol::cNotifyCharacterLoad})
        listen(change, &IconButtonData::UpdateView);
    listen("ChaoJiShiZhuangPanelData", &IconButtonData::UpdateView);
    listen(LocalMsgType::FRESH_RED_POINT, &IconButtonData::OnUpdateRedPoint);
    listen(LocalMsgType::UPDATABIGNEW, &IconButtonData::UpdateBigNewEventData);
    listen(InterProtocol::cNotifyGameMoneyChange, &IconButtonData::GameMoneyChange);
    // The token text needs the player's own character, so it is filled in once that has loaded.
    listen(InterProtocol::cNotifyCharacterLoad, &IconButtonData::GameMoneyChange);
    listen(LocalMsgType::ResetGameData, &IconButtonData::dropPress);
    if (const auto spin = objOpenEffect ? objOpenEffect->component<RotationTween>() : nullptr)
        destroy(spin);
}

void IconButtonData::onStart()
{
    // Reads the present state once, since changes from before the icon began to listen were
    // missed.
    UpdateView();
    UpdateBigNewEventData();
    OnUpdateRedPoint();
    GameMoneyChange();
    if (const Ref<Sprite> holder = effectHolder())
        CreatEffect(holder);
}

void IconButtonData::onDisable()
{
    TweenStop();
    // A press that is cut off here is completed, not killed: OnButtonScale then finds the picture
    // hidden, restores its scale and still carries the click on.
    if (mICON)
        Tweens::complete(mICON);
}

void IconButtonData::Init(int32_t uid, int32_t limittime)
{
    // UID comes first, as all later steps look things up with it. isUnlisted must be cleared too,
    // because HandleUIDOpen does nothing while it is set.
    UID = uid;
    isUnlisted = false;
    UpdateView();
    HandleOpenEffect();
    TimeActive(limittime);
    showName();
    takePicture();
}

void IconButtonData::takePicture()
{
    if (UID != FunctionId::bigEvent)
        showPicture(picturePath());
}

void IconButtonData::Unlist()
{
    // Set so that a check that is already requested can't show the icon again.
    isUnlisted = true;
    count.stop();
    node()->setActive(false);
}

void IconButtonData::showName()
{
    const Ref<system_openDB> function = JsonDB::system_openDBDict.get(UID);
    if (name_lbl && function)
        name_lbl->setText(function->_t_system_name);
}

Text IconButtonData::picturePath() const
{
    const Text& folder = AssetsManager::data_GoodIconPath;
    // The first source that has a picture wins: the fixed one, the server's record, the wheel's,
    // and last the function number, so that 1031 alone leads to the file "1031" in the folder.
    if (!fixedPicture.empty())
        return folder + fixedPicture;
    if (const Ref<GameActivity::IconPic> listed = listedIcon(UID); listed && !listed->nPic.empty())
        return folder + listed->nPic;
    if (const Text* wheel = Global::uiMsgReceive->ZhuanPanDic.find(UID))
        return folder + *wheel;
    return GetTexPath(UID, 0);
}

Text IconButtonData::GetTexPath(int32_t uid, int32_t) const
{
    return AssetsManager::data_GoodIconPath + std::to_string(uid);
}

void IconButtonData::showPicture(const Text& path)
{
    const Ref<TextureWidget> picture = mICON ? mICON->component<TextureWidget>() : nullptr;
    if (!picture)
        return;
    // The old picture goes first, so that an empty path leaves the icon blank. The big event uses
    // this while none is running.
    UITextureManager::Instance().ClearTexture(picture);
    if (!path.empty())
        UITextureManager::Instance().show(picture, path);
}

void IconButtonData::UpdateView()
{
    // Only asks for the check. Callers can't count on the icon's active state being up to date
    // when this returns.
    openCheck.request(0.02);
}

void IconButtonData::HandleUIDOpen()
{
    // UID is 0 until Init has run, unless it was set beforehand.
    if (UID == 0 || isUnlisted)
        return;
    // A boss icon stays visible while its function is closed and wears the lock suo_go instead;
    // other icons are hidden.
    const bool open = isOpen(), shown = open || isBoss();
    if (isBoss() && suo_go)
        suo_go->setActive(!open);
    // Only a real change is reported, because the message makes the manager lay out the icons
    // anew.
    if (shown != node()->active()) {
        node()->setActive(shown);
        MsgDispatch::SendMsg("IconsManager_IconMoved", {}, true);
        OnUpdateRedPoint();
    }
    // The effect is loaded only into an empty holder, so that repeated checks don't pile up
    // effects.
    if (UID == superFashion && shown && particleEffectParent &&
        particleEffectParent->childCount() == 0)
        CreatEffect(particleEffectParent->component<Sprite>());
    if (UID == FunctionId::downloads)
        MsgDispatch::SendMsg("GamePanelController_btnDownLoad", {}, true);
}

bool IconButtonData::isOpen() const
{
    if (UID == superFashion)
        return ModelManager::Get<LogicLibrary::ChaoJiShiZhuangLogic>()->timer > 0;
    // One icon stands for both functions, so either of them is enough to show it.
    if (UID == FunctionId::storyline || UID == FunctionId::debris)
        return isFunctionOpen(FunctionId::storyline) || isFunctionOpen(FunctionId::debris);
    return isFunctionOpen(UID);
}

bool IconButtonData::isBoss() const
{
    return UID == 1236 || UID == 1237;
}

void IconButtonData::HandleOpenEffect()
{
    // The red point takes precedence over the glow, but only on icons that have a red point
    // object. One without it glows even if its function has something to report.
    if (UID != premium)
        ShowEffect(SystemOpenUtil::CheckOpenEffect(UID) &&
                   !(objRedPoint && RedPointTipsData::HasRedPoint(UID)));
}

void IconButtonData::ShowEffect(bool show)
{
    if (objOpenEffect)
        objOpenEffect->setActive(show || !ownEffect().empty());
}

void IconButtonData::CreatEffect(const Ref<Sprite>& sprite)
{
    const Text own = ownEffect();
    Global::LoadEffect(own.empty() ? "guangquan_effect" : own, sprite);
}

Text IconButtonData::ownEffect() const
{
    const Ref<main_btn_configDB> row = JsonDB::main_btn_configDBDict.get(UID);
    // "0" in the table means no effect, just like a missing row.
    return row && row->_effect_name != "0" ? row->_effect_name : Text();
}

Ref<Sprite> IconButtonData::effectHolder() const
{
    if (UID == premium && effectsprite)
        return effectsprite;
    if (!objOpenEffect)
        return nullptr;
    // The sprite may sit on the glow's node itself or on the node that its TransformConnect points
    // to. Null means that onStart creates no effect.
    if (const Ref<Sprite> own = objOpenEffect->component<Sprite>())
        return own;
    const Ref<TransformConnect> link = objOpenEffect->component<TransformConnect>();
    return link && link->target ? link->target->component<Sprite>() : nullptr;
}

void IconButtonData::OnUpdateRedPoint()
{
    // The debris icon is always red, and matching has its red point under another number than its
    // function: 1203 looks up 1401.
    const bool red = UID == FunctionId::debris ||
                     RedPointTipsData::HasRedPoint(UID == matching ? matchingRedPoint : UID);
    if (objRedPoint)
        objRedPoint->setActive(red);
    if (red && UID != premium)
        ShowEffect(false);
    if (UID == 1032 || UID == 1025)
        MsgDispatch::SendMsg("DownController_ShowBecomeStrBtn", true, true);

    // Only icons that fold away have an entry here. It feeds the red point on the folding arrow,
    // and a closed function counts as not red there.
    if (bool* const foldedRed = IconsManagerLogic::pickUpRedPointDic.find(UID)) {
        *foldedRed = red && isFunctionOpen(UID);
        MsgDispatch::SendMsg("IconsManager_RefreshRedPoint", *foldedRed, true);
    }
}

void IconButtonData::TimeActive(int32_t seconds)
{
    count.stop();
    counted = listedIcon(UID);
    if (!TimeObj)
        return;
    TimeObj->setActive(seconds > 0);
    // With no time left a running big event is ended. Init passes 0 for this icon too, but at
    // first eventID is still 0, so nothing is ended by that.
    if (seconds > 0)
        count.start(seconds, {this, &IconButtonData::CountTime}, {this, &IconButtonData::timeIsUp});
    else if (UID == FunctionId::bigEvent && eventID != 0)
        ModelManager::Get<BigNewIconLogic>()->EndEvent();
}

void IconButtonData::CountTime(int32_t seconds)
{
    TimeLabel->setText(TimeFormatHelper::Second2Display(seconds, true, true, true));
    UpdateCountDownSpecified(seconds);
}

void IconButtonData::timeIsUp()
{
    TimeActive(0);
}

// Notes how many seconds are left, so that an icon that is placed anew goes on from there.
void IconButtonData::UpdateCountDownSpecified(int32_t seconds)
{
    if (counted && counted->nCountDownSpecified())
        counted->nCountDown = seconds;
}

void IconButtonData::UpdateBigNewEventData()
{
    if (UID != FunctionId::bigEvent)
        return;
    const auto running = ModelManager::Get<BigNewIconLogic>();
    eventID = running->eventID;
    // Called directly and not through the slot, so that visibility is settled before the picture
    // and the count-down are set.
    HandleUIDOpen();
    if (eventID == 0)
        return showPicture({});

    const Ref<bigdealDB> event = JsonDB::Get_bigdealDB(eventID);
    if (!event)
        return LoggerHelper::Debug(
            fmt::format("BigNewIconLogic.CreataEvent，大事件配置表找不到，eventID:{}", eventID));
    const auto activity = JsonDB::activity_name_configDBDict.get(event->_activityID);
    // 0 stands for an activity that the table doesn't know; ParseBigNewEvent then opens the big
    // event's usual panel.
    activityID = activity ? activity->_id : 0;
    showPicture(AssetsManager::data_GoodIconPath + event->_icon);
    bob();
    BigNewName->setText(event->_name);
    // eventID is set by now, so a limitTime of 0 or less ends the event, provided the icon has a
    // TimeObj.
    TimeActive(running->limitTime);
}

void IconButtonData::bob()
{
    // The picture swings between heights 8 and 15, one second each way. The tween is added once
    // and restarted for later events.
    Ref<PositionTween> tween = mICON->component<PositionTween>();
    if (!tween) {
        tween = mICON->add<PositionTween>();
        tween->from = {0, 8};
        tween->to = {0, 15};
    }
    tween->duration = 1;
    tween->style = Tweener::Style::PingPong;
    tween->toBeginning();
    tween->playForward();
}

void IconButtonData::GameMoneyChange()
{
    if (UID == premium && world::self())
        ChangeDaiBi(StringHelper::GetMoneyShortNum(world::self()->mGMPanelToken));
}

void IconButtonData::ChangeDaiBi(const Text& text)
{
    if (daibi_lbl)
        daibi_lbl->setText(text);
}
