/*
 * Washes a piece: one attribute drawn from a material's list goes into a chosen slot, for gold and
 * one unit of the material. The player's LastWash ties the steps together: wash() fills it,
 * restore() puts the old list back for diamonds, and keep() ends the chance to undo. Both changes
 * go through setAttributes(), which corrects the piece's fight power and tells the client of the
 * item. The character's new attributes wait for keep() or for onTick() to count the delay down.
 */
#include "sandbox/equipment/refine/refine_server.h"

#include "config/json_db.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/base/clock.h"
#include "sandbox/actors/character_server.h"
#include "tables/itemdefDB.h"
#include "tables/rand_attr_defDB.h"

namespace sandbox {

static constexpr int32_t refineWindow = 89, refiningMaterial = 34;
static constexpr double longestDraw = 5;  // the page shows its draw for at most so many seconds

// An attribute counts 120 for each of its levels, so levels 1 and 3 beside an empty slot make 120
// + 360 = 480.
static int64_t refinedPower(const List<int32_t>& attributes)
{
    int64_t sum = 0;
    for (const int32_t id : attributes)
        if (id != 0)  // an empty slot
            sum += 120 * JsonDB::Get_rand_attr_defDB(id)->_attr_level;
    return sum;
}

Belongings::Item RefineServer::makeMaterial(int32_t type, const List<int32_t>& attributes)
{
    const Belongings::Item material = Belongings::makeItem(type);
    material->refineData = make<item::RefineData>();
    material->refineData->refineIdList = attributes;
    return material;
}

void RefineServer::onOpen()
{
    answer("refine", 100, &RefineServer::wash);
    answer("refine", 101, &RefineServer::restore);
    answer("refine", 102, &RefineServer::keep, Request::Form::Blank);
}

// Swaps the refining materials held for ones that offer the whole attribute table.
void RefineServer::makeVeteran(Role& role)
{
    for (auto& [position, item] : role.state<Belongings>().items)
        if (JsonDB::Get_itemdefDB(item->typeId)->_sub_type == refiningMaterial)
            item = makeMaterial(item->typeId, JsonDB::rand_attr_defDBDict.keys());
}

void RefineServer::wash(Session& session, const AllTargetSpace::CSMsg_Refine_Wash& request)
{
    const Belongings& own = session.role->state<Belongings>();
    const Belongings::Item piece = own.at(request.iDestPos), material = own.at(request.iSrcPos);
    const int32_t slot = request.iDestRefineAttrIndex;
    // Pointers are tested before they are used, and take() comes last, so that a refused request
    // costs no gold.
    if (!piece || piece->typeId != request.iDestItemTypeID || !material ||
        material->typeId != request.iSrcItemTypeID || !material->refineData ||
        material->refineData->refineIdList.empty() || slot < 0 ||
        slot >= JsonDB::Get_itemdefDB(piece->typeId)->_refine_cnt ||
        !take(session, ItemType::gold, JsonDB::Get_itemdefDB(material->typeId)->_refine_price))
        return session.replyToWindow(refineWindow, 1);
    part<BelongingsServer>().subtractAt(session, request.iSrcPos, 1);

    LastWash& last = session.role->state<LastWash>();
    // Overwrites the former wash, so only the latest can be undone, and starts the delay anew.
    last = {last.id + 1, request.iDestPos, piece, piece->refineData->refineIdList, longestDraw};
    // Cloned, because the new list is changed below while last.before must keep the old
    // attributes.
    const List<int32_t> offered = material->refineData->refineIdList, after = last.before.clone();
    const auto result = make<AllTargetSpace::SCMsg_Refine_Wash_Result>();
    result->iNewAttrID = offered[Random::index(offered.size())];
    result->uiRecID = last.id;
    // Washing slot 2 of a piece with one attribute makes the list three long, and slot 1 stays
    // empty.
    after.resize(std::max(after.size(), slot + 1));
    after[slot] = result->iNewAttrID;
    setAttributes(session, request.iDestPos, after);
    session.replyToWindow(refineWindow, 0, result);
}

void RefineServer::restore(Session& session,
                           const AllTargetSpace::CSMsg_Refine_Wash_Recover& request)
{
    const LastWash& last = session.role->state<LastWash>();
    const int32_t price = BQUtil::ParseInt(Global::GetGlobalConfig("LIANHUA_RES_MONEY"));
    if (uint32_t(request.uiRecID) == last.id && !last.before.empty() &&
        session.role->state<Belongings>().at(last.position) == last.piece &&
        take(session, ItemType::diamonds, price))
        setAttributes(session, last.position, last.before);
    else
        session.alert("无法还原，新属性已保留");
    // Runs after a refusal too. It must follow setAttributes(), because it empties last.before; a
    // second undo then finds nothing to put back.
    keep(session);
    session.replyToWindow(refineWindow, 1);
}

// Tells the client the new fight power only after the page's draw, because it would give away the
// result. A player who leaves the page early must hear of it too.
void RefineServer::onTick(double seconds)
{
    // Fires once, on the tick that crosses zero: 0.3 left less 0.5 gives -0.2, which the first
    // test skips from then on.
    for (Session* session : server().players())
        if (double& left = session->role->state<LastWash>().untoldSeconds;
            left > 0 && (left -= seconds) <= 0)
            part<CharacterServer>().tellAttributes(*session);
}

void RefineServer::keep(Session& session)
{
    LastWash& last = session.role->state<LastWash>();
    last.before = {};
    last.untoldSeconds = 0;
    part<CharacterServer>().tellAttributes(session);
}

void RefineServer::setAttributes(Session& session, int32_t position,
                                 const List<int32_t>& attributes)
{
    const Belongings::Item piece = session.role->state<Belongings>().at(position);
    // Only the difference is added, so it must be worked out before the list is replaced: level 2
    // giving way to level 5 adds 360.
    Belongings::addPower(piece,
                         refinedPower(attributes) - refinedPower(piece->refineData->refineIdList));
    piece->refineData->refineIdList = attributes;
    part<BelongingsServer>().tellItem(session, position);
}

}
