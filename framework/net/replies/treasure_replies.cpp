/*
 * Reads treasure lists. A leading number says which list follows and so where it goes: into one of
 * the client's lists, or, for treasures already taken, into removals from the main character's
 * items. The news list is the only one announced by an event.
 */
#include "net/replies/reply.h"
#include "protocol/records/character.h"
#include "protocol/records/item.h"

static const Replies treasureReplies = {
    {Id::cResTreasuresFind, &InterClient::netNotifyTreasuresList},
};

void InterClient::netNotifyTreasuresList(ByteArray& msg)
{
    enum { found = 1, all, recent, news, taken };
    const auto kind = msg.read<int32_t>();
    msg.readInt();
    // The lists share one layout and differ only in the name given to the last number.
    const auto read = [&](const char* third) {
        return readFieldMaps(msg, {{"type_id", Int}, {"treasure_name", String}, {third, Int}});
    };
    switch (kind) {
    case found: std::exchange(mTreasureFindResult, read("treasure_color")).clear(); break;
    case all: mTreasureList = read("treasure_color"); break;
    case recent: mTreasureRecentList = read("treasure_color"); break;
    case news:
        mTreasureFindNews = read("treasure_color");
        dispatchMsg(Id::cResTreasuresFind);
        break;
    case taken:
        for (const ValueMap& treasure : read("position"))
            mMainCharacter->mItems.remove(treasure.at("position").to<int32_t>());
        break;
    default: msg.readInt();  // of an unknown list only the count is read
    }
}
