/*
 * Keeps the client's records of NPCs, monsters, plants, items and players in step with the server,
 * and turns their messages into events. Records are found by id in two ways: ghostOrCreate makes
 * one when details come early, while ghost may give null, and then the change is dropped or only
 * the event is sent. A record is updated before its event, so listeners that look it up see the
 * new state. A death first settles the blows held in mDelayMsg, and an NPC's talk may wait in a
 * routine until no panel is in the way.
 */
#include "core/ask_game.h"
#include "net/records.h"
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/map.h"
#include "protocol/records/notices.h"
#include "protocol/records/social.h"
#include "ui/panels/ui_manager.h"
#include "ui/windows/bq_window_mgr.h"

using namespace InterMsg;

// Entries with Raise list their fields in place and need no method; the others name the method
// that decodes the body.
static const Replies mapObjectReplies = {
    {Id::S_C_DynamicOwnerInfoChange, &InterClient::netNotifyDynamicOwnerInfoChange},
    {Id::S_C_SKILLBUFF_PICTURE_Ntfy, &InterClient::netNotifySkillBuffPicture},
    {Id::cNotifyItemTalk, &InterClient::netNotifyItemTalk},
    {Id::cNotifyDie, &InterClient::netNotifyPlayerDie},
    {Id::cNotifyActiveObjAttChange, &InterClient::netNotifyActiveObjAttChange},
    {Id::cNotifyPKStateChange, &InterClient::netNotifyPKStateChange},
    {Id::cNotifyPlayEffect, &InterClient::netNotifyPlayEffect},
    {Id::cNotifyPlayerTalk, &InterClient::netNotifyPlayerTalk},
    {Id::cNtyPickUpEffect, &InterClient::netNotifyPickUpEffect},
    {Id::cResNPCTalk,
     Raise{{"srcid", UInt}, {"flags", Int}, {"param", Int}, {"title", String}, {"msg", String}}},
    {Id::S_C_NPCProtoTalk, &InterClient::OnS_C_NPCProtoTalk},
    {Id::cResNPCTalkWindow,
     Raise{{"srcid", UInt}, {"windowid", Int}, {"talkid", Int}, {"msg", String}}},
    {Id::cResNPCShop, &InterClient::onNpcShop},
    {Id::cNotifyMapMeet, &InterClient::netNotifyMapMeet},
    {Id::cNotifyNpcShowFlags, &InterClient::onNpcShowFlags},
    {Id::cNotifyMapItemOwner, &InterClient::netNotifyMapItemOwner},
    {Id::cNotifyMonsterAddInfo, &InterClient::netNotifyMonsterAddInfo},
    {Id::S_C_Monster_Title_Info_Ntfy, &InterClient::S_C_Monster_Title_Info_Ntfy},
    {Id::S_C_Plant_Add_InfoNtfy, &InterClient::netNotifyPlantAddInfo},
    {Id::cNotifyNameAdd, &InterClient::onNameAdd},
    {Id::cNotifyMonsterChat, &InterClient::netNotifyMonsterChat},
    {Id::cNotifySlaveAddInfo, &InterClient::netNotifySlaveAddInfo},
    {Id::cNotifyBossDie, &InterClient::netNotifyBossDie},
    {Id::S_C_Monster_Dead_Effect_Ntfy, &InterClient::S_C_Monster_Dead_Effect_Ntfy},
    {Id::cNotifyNpcName, Raise{{"srcid", UInt}, {"time", Int}, {"title", String}, {"msg", String}}},
    {Id::cNotifyNPCNameChange, &InterClient::netNotifyNPCNameChange},
    {Id::cNtyNpcAddInfo, &InterClient::netNotifyNpcAddInfo},
    {Id::S_C_NPC_Team_ID, &InterClient::S_C_GetNPCData},
    {Id::S_C_MapItemOwner_Ntfy, &InterClient::S_C_GetOwnerId},
};

void InterClient::netNotifyMapMeet(ByteArray& msg)
{
    // The limit itself is still plain: cloth 100000000 takes the usual path, 100000001 goes
    // through MapMeetSpecialHander.
    constexpr int32_t lastPlainCloth = 100000000;
    const auto id = msg.read<uint32_t>();
    Ref<InterGhost> met = ghostOrCreate(id);
    met->mID = id;
    int32_t unused = 0;
    msg.read(met->mType, met->mName, met->mCloth, met->mWeapon, met->mHair, unused, met->mX,
             met->mY, met->mDir, met->mHp, met->mMaxHp, met->mShowFlags, met->mTeXiao,
             met->mEquipEffect, met->mNameHeight);
    // MapMeetSpecialHander may hand back another record, so the result is stored under its own mID
    // and also used for the event; otherwise listeners and mGhosts could hold different objects.
    if (met->mCloth > lastPlainCloth) {
        met = MapMeetSpecialHander(met);
        mMap->mGhosts.set(met->mID, met);
    }
    dispatchMsg(Id::cNotifyMapMeet, met);
}

Ref<InterGhost> InterClient::MapMeetSpecialHander(const Ref<InterGhost>& record)
{
    return record;  // scripts may replace this method
}

// Further details of an NPC, a monster or a plant may come before it has appeared. They are kept
// then, but no event is sent.

void InterClient::netNotifyNpcAddInfo(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    // Asked before ghostOrCreate, which would add the record and so hide that it was new. The
    // monster and plant handlers keep the same order.
    const bool isKnown = ghost(id).get();
    InterGhost& npc = *ghostOrCreate(id);
    msg.read(npc.mGhostJob, npc.mWing, npc.mNpcDefId);
    // The unique id is the definition's number as decimal text: 1205 becomes "1205".
    npc.setMUniqueID(std::to_string(npc.mNpcDefId));
    if (isKnown)
        dispatchMsg(Id::cNtyNpcAddInfo, id);
}

void InterClient::netNotifyMonsterAddInfo(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const bool isKnown = ghost(id).get();
    InterGhost& monster = *ghostOrCreate(id);
    msg.read(monster.mLevel, monster.mWing, monster.mGhostJob, monster.mGhostGender,
             monster.mMonsterTypeID);
    monster.setMUniqueID(std::to_string(monster.mMonsterTypeID));
    // Each pair sets the value of its own system; systems that the message leaves out keep theirs.
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        const auto system = msg.read<int32_t>();
        monster.mPlayerSystem.set(system, msg.readInt());
    }
    if (isKnown)
        dispatchMsg(Id::cNotifyMonsterAddInfo, id);
}

void InterClient::netNotifyPlantAddInfo(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const bool isKnown = ghost(id).get();
    InterGhost& plant = *ghostOrCreate(id);
    msg.read(plant.mMonsterTypeID);
    plant.setMUniqueID(std::to_string(plant.mMonsterTypeID));
    if (isKnown)
        dispatchMsg(Id::S_C_Plant_Add_InfoNtfy, id);
}

void InterClient::netNotifySlaveAddInfo(ByteArray& msg)
{
    // The record is filled without an event, so whoever needs these values has to look them up.
    InterGhost& pet = *ghostOrCreate(msg.readUnsignedInt());
    msg.read(pet.mAI, pet.mOwnerID, pet.mPetQuality);
}

void InterClient::netNotifyMapItemOwner(ByteArray& msg)
{
    InterGhost& item = *ghostOrCreate(msg.readUnsignedInt());
    msg.read(item.mMapItemOwner, item.mMapItemType, item.mFromSrcid, item.mNumber);
}

void InterClient::S_C_GetOwnerId(ByteArray& msg)
{
    // Owners are kept by id in a map of their own, so no ghost record has to exist. Each number is
    // read in its own statement, since the order of reads among the arguments of one call would be
    // open.
    const auto id = msg.read<uint32_t>();
    const auto group = msg.read<int32_t>();
    const auto team = msg.read<int32_t>();
    mMapItemOwnerIdDic.set(id, make<MapItemOwner>(group, team));
}

void InterClient::S_C_Monster_Title_Info_Ntfy(ByteArray& msg)
{
    InterGhost& monster = *ghostOrCreate(msg.readUnsignedInt());
    // Titles are kept in 16 bits, so an id keeps its value up to 32767.
    monster.mUsedTitles[0] = int16_t(msg.readInt());
}

void InterClient::netNotifyDynamicOwnerInfoChange(ByteArray& msg, int32_t command)
{
    const auto id = msg.read<int32_t>();
    InterGhost& monster = *ghostOrCreate(uint32_t(id));
    // A pointer in the list makes the value go into the record as well as into the map, and the
    // member's type takes the place of Int or String. The id is read ahead because the record must
    // exist before its members can be pointed at.
    const ValueMap owner = readFields(msg, {{"nType", &monster.mOwnerType},
                                            {"strOwnerName", &monster.mOwnerName},
                                            {"nOwnerGroupFlag", &monster.mOwnerGroupFlag}});
    owner.set("nSrcID", id);
    dispatchMsg(command, owner);
}

void InterClient::onNameAdd(ByteArray& msg)
{
    constexpr std::string_view icon = "##icon##";
    const auto id = msg.read<uint32_t>();
    InterGhost& named = *ghostOrCreate(id);
    msg.read(named.mNamePre, named.mNamePro);
    // Searches again from the start after each cut, so repeated markers all go; the text gets
    // shorter each time, which ends the loop. "##icon##King" becomes "King" with mIconAdd 1.
    for (size_t at; (at = named.mNamePre.find(icon)) != Text::npos;) {
        named.mIconAdd = 1;
        named.mNamePre.erase(at, icon.size());
    }
    dispatchMsg(Id::cNotifyNameAdd, id);
}

void InterClient::netNotifyActiveObjAttChange(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    // Read into locals because the object may be unknown; unlike the handlers for further details,
    // this one then makes no record and sends nothing.
    int64_t maxHp = 0, maxMp = 0, hp = 0, mp = 0;
    msg.read(maxHp, maxMp, hp, mp);
    if (const Ref<InterGhost> changed = ghost(id)) {
        changed->mMaxHp = maxHp;
        changed->mMaxMp = maxMp;
        changed->mHp = hp;
        changed->mMp = mp;
        dispatchMsg(Id::cNotifyActiveObjAttChange, id);
    }
}

void InterClient::netNotifyPKStateChange(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const auto value = msg.read<int32_t>();
    const auto state = msg.read<int32_t>();
    if (const Ref<InterGhost> player = ghost(id)) {
        player->mPKValue = value;
        player->mPKState = state;
        dispatchMsg(Id::cNotifyPKStateChange, id);
    }
}

void InterClient::netNotifyNPCNameChange(ByteArray& msg)
{
    const auto id = msg.read<int32_t>();
    const auto name = msg.read<Text>();
    if (const Ref<InterGhost> npc = ghost(uint32_t(id))) {
        npc->mName = name;
        dispatchMsg(Id::cNotifyNPCNameChange, id);
    }
}

void InterClient::onNpcShowFlags(ByteArray& msg)
{
    const auto id = msg.read<uint32_t>();
    const auto flags = msg.read<int32_t>();
    if (const Ref<InterGhost> npc = ghost(id)) {
        npc->mNpcShowFlags = flags;
        dispatchMsg(Id::cNotifyNpcShowFlags, npc);
    }
}

namespace InterMsg {

// Gives the members of a shop item in the order in which they arrive; moving one changes which
// bytes it receives.
static auto wireFields(InterGoods& goods)
{
    return std::tie(goods.pos, goods.good_id, goods.type_id, goods.number, goods.price_type,
                    goods.price, goods.oldprice);
}

}

void InterClient::onNpcShop(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t page = 0;
    const ValueMap shop = readFields(msg, {{"srcid", &id}, {"msg", String}, {"page", &page}});
    const List<Ref<InterGoods>> goods = readRecords<InterGoods>(msg);
    shop.set("num", goods.size());
    shop.set("data", goods);
    // Two records can need the goods: the one on the map, and mVcoinShopNpc when the shop is that
    // NPC's. Either may be null and is skipped, and the event is sent even if both are.
    for (const Ref<InterGhost>& npc : {ghost(id), id == mVcoinShopNpcID ? mVcoinShopNpc : nullptr})
        if (npc) {
            npc->mNpcGoodPage = page;
            npc->mNpcGoods = goods;
        }
    dispatchMsg(Id::cResNPCShop, shop);
}

void InterClient::netNotifyPlayerDie(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t delay = 0;
    const ValueMap death =
        readFields(msg, {{"srcid", &id}, {"ttdelay", &delay}, {"attacker", Int}});
    death.set("msgid", Id::cNotifyDie);
    // The moment of death is the present plus the delay: at 1000 with a delay of 5 it is 1005.
    death.set("tttime", int32_t(getcurtime()) + delay);
    death.set("change", 0);
    dispatchMsg(Id::cReqDebug, "ttdelay:" + std::to_string(delay));

    // Blows that still wait are shown before the death to which they have led.
    List<ValueMap> blows;
    // Takes out everything that waits for the dead object but saves the injuries; its other
    // delayed messages are dropped. The blows are settled after the removal, so settleInjury does
    // not run while mDelayMsg is being walked.
    mDelayMsg.removeIf([&](const ValueMap& message) {
        const bool isOfDead = message.at("srcid") == Value(id);
        if (isOfDead && message.at("msgid") == Value(Id::cNotifyInjury))
            blows.add(message);
        return isOfDead;
    });
    for (const ValueMap& blow : blows)
        settleInjury(blow);

    if (const Ref<InterGhost> dead = ghost(id)) {
        // Must come before mHp is cleared: with 120 points left, change is -120. Whatever the
        // settled blows did to the record is already counted. Without a record, change stays 0.
        death.set("change", -dead->mHp);
        dead->mHp = 0;
        dead->mDead = 1;
    }
    dispatchMsg(Id::cNotifyDie, death);
}

void InterClient::netNotifyBossDie(ByteArray& msg)
{
    uint32_t id = 0;
    int32_t countDown = 0;
    const ValueMap death =
        readFields(msg, {{"srcID", &id}, {"countDown", &countDown}, {"resourceID", Int}});
    if (const Ref<InterGhost> boss = ghost(id))
        boss->mBossDieCountDown = countDown;
    dispatchMsg(Id::cNotifyBossDie, death);
}

void InterClient::S_C_Monster_Dead_Effect_Ntfy(ByteArray& msg, int32_t commond)
{
    dispatchMsg(commond,
                readFields(msg, {{"srcId", Int}, {"deadEffectType", Int}, {"effectId", String}}));
}

void InterClient::netNotifyPickUpEffect(ByteArray& msg)
{
    dispatchMsg(Id::cNtyPickUpEffect, readFields(msg, {{"srcID", UInt}, {"toSrcID", UInt}}));
}

void InterClient::netNotifyPlayEffect(ByteArray& msg)
{
    int32_t skill = 0;
    const ValueMap effect = readFields(msg, {{"srcid", UInt},
                                             {"skill_type", &skill},
                                             {"paramX", Int},
                                             {"paramY", Int},
                                             {"paramID", UInt},
                                             {"ownerID", UInt},
                                             {"resID", Int}});
    // The number is read into a local as well, so that the name can be built from it: type 12
    // gives "skill12".
    effect.set("skill_name", "skill" + std::to_string(skill));
    dispatchMsg(Id::cNotifyPlayEffect, effect);
}

void InterClient::netNotifySkillBuffPicture(ByteArray& msg)
{
    // One structure is refilled for each entry, so nSrcID, read once, applies to all of them; a
    // count of 0 sends no event.
    SkillBuffFlyPicture picture;
    msg.read(picture.nSrcID);
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        msg.read(picture.nType, picture.nTypeId);
        dispatchMsg(Id::S_C_SKILLBUFF_PICTURE_Ntfy, picture);
    }
}

void InterClient::netNotifyMonsterChat(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyMonsterChat, readFields(msg, {{"srcid", UInt}, {"msg", String}}));
}

void InterClient::netNotifyItemTalk(ByteArray& msg)
{
    dispatchMsg(
        Id::cNotifyItemTalk,
        readFields(msg, {{"item_id", Int}, {"seed", Int}, {"title", String}, {"msg", String}}));
}

void InterClient::netNotifyPlayerTalk(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyPlayerTalk, readFields(msg, {{"seed", Int}, {"msg", String}}));
}

void InterClient::S_C_GetNPCData(ByteArray& msg)
{
    readFields(msg, {UInt, String, Int, String});
}

void InterClient::OnS_C_NPCProtoTalk(ByteArray& msg)
{
    int32_t length = 0;
    const ValueMap talk = readFields(msg, {{"npcID", UInt}, {"msgID", Int}, {"length", &length}});
    // If the talk has no text, this is an empty stream, not none.
    talk.set("msg", ByteArray::BytesToStream(msg.bytes, msg.rpos, length));
    // The stream above starts at rpos, so the position moves on only after it is made: from 12
    // with a length of 30 it goes to 42.
    msg.rpos += length;
    // A talk that still waits is given up, so the newer one takes its place and the old one does
    // not appear later.
    stopRoutine(NPCPanelTasklet);
    if (hasMainPanelOpen())
        NPCPanelTasklet = startRoutine(CheckCanShowNPCPanel(talk));
    else
        dispatchMsg(Id::S_C_NPCProtoTalk, talk);
}

// Looks again every 0.1 seconds and sends the talk once nothing is in the way. The parameter is
// taken by value because the coroutine outlives the call that starts it; a reference could dangle
// after the first wait.
Routine InterClient::CheckCanShowNPCPanel(Value param)
{
    while (hasMainPanelOpen())
        co_await seconds(0.1);
    dispatchMsg(Id::S_C_NPCProtoTalk, param);
}

// Returns whether an NPC's dialogue must wait, because a guide runs or a window or panel is open.
bool InterClient::hasMainPanelOpen()
{
    // There may be no window manager; that counts as no window open.
    const Ref<BqWindowMgr> windows = BqWindowMgr::Instance;
    return Game::isGuiding() || (windows && windows->curWindow) || UIManager::HasStopTaskPanel();
}
