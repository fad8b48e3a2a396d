/*
 * Decodes the server's mail messages and passes their contents on as events. The handlers read the
 * stream from front to back, so the order of a field list is the wire format, and they keep
 * nothing on the client: the payload of the event is their only result. Messages about enclosed
 * items take the event's id from the command argument, while the others name it outright.
 * DeletEmail is the one request that goes the other way.
 */
#include "core/text/parse.h"
#include "net/records.h"
#include "net/replies/reply.h"

static const Replies mailReplies = {
    {Id::cNotifyNewMail, &InterClient::netNotifyNewMail},
    {Id::cNotifyDeleteMessages, &InterClient::netNotifyDeleteMessages},
    {Id::cResMail, &InterClient::netNotifyMail},
    {Id::cResMailTitle, &InterClient::netNotifyMailTitle},
    {Id::cResMailData, &InterClient::netNotifyMailData},
    {Id::cResMailItem, &InterClient::netNotifyMailItem},
    {Id::cNotifyEmailChangePack, &InterClient::netNotifyEmailChangePack},
    {Id::S_C_EmailItem_StrongInfo_Ntfy, &InterClient::netNotifyEmailItemStrongInfo},
    {Id::S_C_EmailItem_WashPrayInfo_Ntfy, &InterClient::netNotifyEmailItemWashPrayInfo},
    {Id::S_C_EmailItem_RefineInfo_Ntfy, &InterClient::netNotifyEmailItemRefineInfo},
    {Id::S_C_EmailItem_PurifyInfo_Ntfy, &InterClient::netNotifyEmailItemPurifyInfo},
    {Id::S_C_EmailItem_CommonInfo_Ntfy, &InterClient::netNotifyEmailItemCommonInfoInfo},
    {Id::S_C_EmailItem_AttrInfo_Ntfy, &InterClient::netNotifyEmailItemAttrInfoInfo},
};

void InterClient::DeletEmail(int32_t index)
{
    // Only the request leaves here and no list changes; listeners hear of removed mails through
    // netNotifyDeleteMessages.
    send(Id::C_S_Delete_Mail, index);
}

void InterClient::netNotifyNewMail(ByteArray& msg)
{
    dispatchMsg(Id::cNotifyNewMail,
                readFields(msg, {{"index", Int}, {"strTitle", String}, {"content_type", Int}}));
}

void InterClient::netNotifyDeleteMessages(ByteArray& msg)
{
    // The list is read once into a local because the event needs both it and its size; a second
    // read would take bytes beyond it. Indexes 4, 7 and 9 give size 3.
    const List<int32_t> deleted = readValues<int32_t>(msg);
    dispatchMsg(Id::cNotifyDeleteMessages, ValueMap{{"size", deleted.size()}, {"index", deleted}});
}

void InterClient::netNotifyMail(ByteArray& msg)
{
    dispatchMsg(
        Id::cResMail,
        readFieldMaps(msg,
                      {{"index", Int}, {"istate", Int}, {"mailtime", Int}, {"content_type", Int}}));
}

void InterClient::netNotifyMailTitle(ByteArray& msg)
{
    dispatchMsg(Id::cResMailTitle,
                readFields(msg, {{"index", Int}, {"istate", Int}, {"strTitle", String}}));
}

void InterClient::netNotifyMailData(ByteArray& msg)
{
    const ValueMap mail = readFields(
        msg, {{"strContent", String}, {"index", Int}, {"istate", Int}, {"recivetime", Int}});
    // The items follow the mail's own fields in the stream, so they can be read only after the map
    // above is filled. A const ValueMap still accepts new entries, here and in the item handlers
    // below.
    mail.set("items", readFieldMaps(msg, {{"type_id", Int}, {"num", Int}, {"flag", Int}}));
    dispatchMsg(Id::cResMailData, mail);
}

void InterClient::netNotifyMailItem(ByteArray& msg)
{
    dispatchMsg(Id::cResMailItem,
                readFields(msg, {{"index", Int}, {"openstate", Int}, {"mailnewstate", Int}}));
}

void InterClient::netNotifyEmailChangePack(ByteArray& msg)
{
    ValueMap states;
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        // The index is read in its own statement because C++ leaves the order of argument
        // evaluation open; two reads inside one call could swap index and state.
        const auto index = msg.read<int32_t>();
        states.set(index, msg.readInt());
    }
    dispatchMsg(Id::cNotifyEmailChangePack, states);
}

// Details of an item that is enclosed in a mail.

void InterClient::netNotifyEmailItemStrongInfo(ByteArray& msg, int32_t command)
{
    dispatchMsg(command, readFields(msg, {{"mailIndex", Int},
                                          {"subItemIndex", Int},
                                          {"itemTypeId", Int},
                                          {"upgrade_count", Int},
                                          {"sub_upgrade_count", Int},
                                          {"strongVitality", Long},
                                          {"strongDef", Int},
                                          {"strongMDef", Int},
                                          {"strongPower", Int},
                                          {"strongAccuracy", Int},
                                          {"strongDodge", Int},
                                          {"strongCritRate", Int},
                                          {"strongAntiCritRate", Int}}));
}

void InterClient::netNotifyEmailItemWashPrayInfo(ByteArray& msg, int32_t command)
{
    // The third integer has no name, yet it must stay in the list: without it each later field
    // would be read four bytes too early.
    dispatchMsg(command, readFields(msg, {{"mailIndex", Int},
                                          {"subItemIndex", Int},
                                          Int,
                                          {"WashPrayAdd1", Int},
                                          {"WashPrayflags1", Int},
                                          {"WashPrayAdd2", Int},
                                          {"WashPrayflags2", Int},
                                          {"WashPrayAdd3", Int},
                                          {"WashPrayflags3", Int},
                                          {"WashPrayAdd4", Int},
                                          {"WashPrayflags4", Int},
                                          {"WashPrayAdd5", Int},
                                          {"WashPrayflags5", Int},
                                          {"WashPrayAdd6", Int},
                                          {"WashPrayflags6", Int}}));
}

void InterClient::netNotifyEmailItemRefineInfo(ByteArray& msg, int32_t command)
{
    const ValueMap item = readFields(msg, {{"mailIndex", Int}, {"subItemIndex", Int}, Int});
    item.set("attrTb", readValues<int32_t>(msg));
    dispatchMsg(command, item);
}

void InterClient::netNotifyEmailItemPurifyInfo(ByteArray& msg, int32_t command)
{
    dispatchMsg(command, readFields(msg, {{"mailIndex", Int},
                                          {"subItemIndex", Int},
                                          {"ItemTypeId", Int},
                                          {"PurifyLevel", Int}}));
}

// Reads blocks that consist of a kind and its pairs, and keeps just the values that a known kind
// defines. Unused pairs are consumed too, so that the next block starts at the right byte. After
// the loops, kind is that of the last block, or 0 if there was none, and it decides which extra
// entries the event gets.
void InterClient::netNotifyEmailItemCommonInfoInfo(ByteArray& msg, int32_t command)
{
    enum { petEquipment = 3, systemEquipment = 5, excellentEquipment = 7 };
    const ValueMap item =
        readFields(msg, {{"mailIndex", Int}, {"subItemIndex", Int}, {"itemTypeId", Int}});
    int32_t kind = 0, isLocked = 0, upgrades = 0, mainAttribute = 0, exp = 0, state = 0, star = 0;
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        msg.read(kind);
        // A pair takes at least five bytes: four for the key and one for an empty text, since the
        // value arrives as text.
        for (int32_t pairs = msg.readCount(5); pairs > 0; --pairs) {
            const auto key = msg.read<int32_t>();
            const int32_t value = StringExpand::BQToInt(msg.readText());
            // For kind 5 the key does not matter and the last value wins; for kind 7 only key 201
            // counts. For kind 3 the key picks a variable by position: 103 gives index 2, which is
            // mainAttribute. The range check keeps the index within the four entries.
            if (kind == systemEquipment)
                state = value;
            else if (kind == excellentEquipment && key == 201)
                star = value;
            else if (kind == petEquipment && key >= 101 && key <= 104)
                *std::array{&isLocked, &upgrades, &mainAttribute, &exp}[size_t(key - 101)] = value;
        }
    }
    item.set("type", kind);
    if (kind == excellentEquipment)
        item.set("excellentStar", star);
    else if (kind == systemEquipment)
        item.set("sysEqpState", state);
    else if (kind == petEquipment) {
        item.set("petLockFlag", isLocked == 1);
        item.set("petUpgradeCount", upgrades);
        item.set("petMainAttributeKey", mainAttribute);
        item.set("petExp", exp);
    }
    dispatchMsg(command, item);
}

void InterClient::netNotifyEmailItemAttrInfoInfo(ByteArray& msg, int32_t command)
{
    const ValueMap item =
        readFields(msg, {{"mailIndex", Int}, {"subItemIndex", Int}, {"itemTypeId", Int}});
    int32_t kind = 0;
    // Two parallel lists: the value at a position belongs to the id at the same position, so both
    // must grow together. The pairs of all blocks run into one sequence.
    List<int32_t> ids;
    List<int64_t> values;
    for (int32_t left = msg.readCount(8); left > 0; --left) {
        msg.read(kind);
        // An entry has twelve bytes, a four-byte id and an eight-byte value.
        for (int32_t pairs = msg.readCount(12); pairs > 0; --pairs) {
            ids.add(msg.readInt());
            values.add(msg.readInt64());
        }
    }
    item.set("type", kind);
    item.set("propIDList", ids);
    item.set("propValList", values);
    dispatchMsg(command, item);
}
