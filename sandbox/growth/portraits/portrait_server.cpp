/*
 * Keeps the portraits that a role has won or bought, and lets him wear one. A boss kill and a
 * purchase both end in own, which files the portrait as owned and as fresh. The list reply sends
 * both sets to the client, and wearing a portrait clears its fresh mark. The plain portrait is
 * open to everyone, so listing and wearing treat it apart from the owned set.
 */
#include "sandbox/growth/portraits/portrait_server.h"

#include "config/json_db.h"
#include "messages/headIcon.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/world/land.h"
#include "tables/headiconDB.h"

namespace sandbox {

static constexpr int32_t portraitWindow = 95, plainPortrait = 0;

void PortraitServer::onOpen()
{
    answer("headIcon", 100, &PortraitServer::list, Request::Form::Message);
    answer("headIcon", 200, &PortraitServer::wear);
    answer("headIcon", 300, &PortraitServer::sell);
}

// Without the check for ownership, a later kill would mark the portrait as fresh again even after
// it had been worn.
void PortraitServer::onKill(Session& session, const Thing& monster)
{
    constexpr int32_t wolfKing = 1;
    const bool isBoss = monster.effects & 1;
    if (isBoss && !session.role->state<Portraits>().owned.contains(wolfKing))
        own(session, wolfKing);
}

void PortraitServer::own(Session& session, int32_t portrait)
{
    Portraits& portraits = session.role->state<Portraits>();
    portraits.owned.insert(portrait);
    portraits.fresh.insert(portrait);
}

void PortraitServer::list(Session& session)
{
    const Portraits& portraits = session.role->state<Portraits>();
    const auto owned = make<headIcon::S_C_HeadIconActivateList>();
    // Added here because it is not looked up in the owned set, so a role that owns nothing still
    // gets one entry.
    owned->headIconID.add(plainPortrait);
    for (const int32_t portrait : portraits.owned)
        owned->headIconID.add(portrait);
    session.replyToWindow(portraitWindow, 1, owned);

    const auto marked = make<headIcon::S_C_HeadIconRedPoint>();
    for (const int32_t portrait : portraits.fresh)
        marked->headIconID.add(portrait);
    session.replyToWindow(portraitWindow, 2, marked);
}

void PortraitServer::wear(Session& session, const headIcon::C_S_DressHeadIcon& request)
{
    Portraits& portraits = session.role->state<Portraits>();
    // A portrait that the role does not own is ignored without a reply.
    if (request.headIconID != plainPortrait && !portraits.owned.contains(request.headIconID))
        return;
    portraits.fresh.erase(request.headIconID);
    part<LooksServer>().show(session, Looks::Portrait, request.headIconID);
}

void PortraitServer::sell(Session& session, const headIcon::C_S_ActHeadIcon& request)
{
    enum { Done = 1, NotForSale = 2, Short = 3 };
    constexpr int32_t forSale = 2;
    const Ref<headiconDB> row = JsonDB::headiconDBDict.get(request.headIconID);
    const auto result = make<headIcon::S_C_ActHeadIconResult>();
    result->headIconID = request.headIconID;
    // Payment comes last, so an unknown, unsaleable or already owned portrait costs nothing.
    if (!row || row->_act_type != forSale ||
        session.role->state<Portraits>().owned.contains(request.headIconID))
        result->nResult = NotForSale;
    else if (!take(session, row->_material))
        result->nResult = Short;
    else {
        own(session, request.headIconID);
        result->nResult = Done;
    }
    session.replyToWindow(portraitWindow, 3, result);
}

}
