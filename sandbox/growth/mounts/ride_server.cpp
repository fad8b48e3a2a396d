/*
 * Lets the rider of a two-seat mount take a second player along, and keeps the two together until
 * the ride ends. An invitation is noted on the invited role. The answer uses it up, and agree
 * checks the conditions again before begin links both roles through SharedRide. For both of them,
 * sit then builds a notice, which is sent around and kept for describe. From then on onTick moves
 * the guest after the driver, and end clears both halves when one of them dismounts or leaves, or
 * when their maps differ.
 */
#include "sandbox/growth/mounts/ride_server.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "messages/Mount.h"
#include "sandbox/actors/looks_server.h"
#include "sandbox/server/names.h"
#include "sandbox/social/people_server.h"
#include "sandbox/world/map_server.h"

namespace sandbox {

namespace {

enum State { Alone, Driving, RidingAlong };

bool hasSecondSeat(const Role& role)
{
    const Looks& looks = role.state<Looks>();
    return looks.isRiding && Global::IsDoubleMount(looks.shown(Looks::Mount));
}

bool areTogether(const Role& one, const Role& other)
{
    const Whereabouts& here = one.state<Whereabouts>();
    const Whereabouts& there = other.state<Whereabouts>();
    // Both parts must match: the same map on another line counts as elsewhere.
    return here.map == there.map && here.line == there.line;
}

}

void RideServer::onOpen()
{
    answer("mount", 200, &RideServer::invite);
    answer("mount", 201, &RideServer::agree);
    answer("mount", 202, &RideServer::dismount);
    answer("mount", 203, &RideServer::decline);
}

void RideServer::onLeave(Session& session)
{
    end(session);
}

Bytes RideServer::describe(const Role& role)
{
    // This is empty while the role rides alone, because end resets the whole SharedRide.
    return role.state<SharedRide>().notice;
}

void RideServer::invite(Session& session, const Mount::Msg_C2S_Mount_Notify_Love& offer)
{
    Session* guest = part<PeopleServer>().sessionOf(BQUtil::ParseInt64(offer.strTargetRoleID));
    if (!guest || guest == &session || !hasSecondSeat(*session.role) ||
        !areTogether(*session.role, *guest->role))
        return session.refuse("对方现在不能与你同乘");
    if (session.role->state<SharedRide>().partner != 0 ||
        guest->role->state<SharedRide>().partner != 0)
        return session.refuse("正在与他人同乘");
    // A newer invitation replaces an older one. If role 5 and then role 7 invite this guest, only
    // an answer that names 7 succeeds.
    guest->role->state<SharedRide>().invitedBy = session.role->id;
    const auto invitation = make<Mount::Msg_S2C_Mount_Be_Notify_Love>();
    invitation->strSrcRoleID = std::to_string(session.role->id);
    invitation->strSrcRoleName = session.role->name;
    guest->replyToWindow(2012, 1, invitation);
}

// Returns the player whose invitation is answered, or null if he hasn't invited this one. Each
// invitation can be answered only once.
Session* RideServer::takeInviter(Session& session, const Text& role) const
{
    // The invitation is cleared before the ids are compared, so an answer that names the wrong
    // role uses it up too.
    const int64_t inviter = std::exchange(session.role->state<SharedRide>().invitedBy, 0);
    return inviter != 0 && inviter == BQUtil::ParseInt64(role)
               ? part<PeopleServer>().sessionOf(inviter)
               : nullptr;
}

void RideServer::agree(Session& session, const Mount::Msg_C2S_Mount_Agree_Love& answer)
{
    Session* driver = takeInviter(session, answer.strInviteRoleID);
    // Since the invitation the driver may have left, dismounted, moved to another map or taken
    // someone else along, so his side is checked anew.
    if (!driver || !hasSecondSeat(*driver->role) || !areTogether(*session.role, *driver->role) ||
        driver->role->state<SharedRide>().partner != 0)
        return session.refuse("对方已经离开");
    const Looks& looks = session.role->state<Looks>();
    begin(*driver, session, SharedRide::OnMount,
          {looks.shown(Looks::Cloth), looks.shown(Looks::Weapon), looks.shown(Looks::Wing)});
}

void RideServer::decline(Session& session, const Mount::Msg_C2S_Mount_Forbid_Love& answer)
{
    if (Session* driver = takeInviter(session, answer.strInviteRoleID))
        driver->refuse(inNotice(session.role->name) + "谢绝了你的邀请");
}

void RideServer::begin(Session& driver, Session& guest, SharedRide::Kind kind,
                       const Clothes& clothes)
{
    // Assigning the whole struct also sets invitedBy to 0. An invitation from before the ride
    // therefore can't be accepted during it, and agree needn't look at the guest's own partner.
    driver.role->state<SharedRide>() = {guest.role->id, kind, true};
    guest.role->state<SharedRide>() = {driver.role->id, kind, false};
    sit(driver, *guest.role, clothes);
    sit(guest, *driver.role, {});
}

void RideServer::sit(Session& session, const Role& partner, const Clothes& partnersClothes)
{
    const Role& role = *session.role;
    SharedRide& ride = role.state<SharedRide>();
    // The mount goes only into the driver's notice, and only for a ride on a mount. In the other
    // cases 0 is sent.
    const bool hasMount = ride.drives && ride.kind == SharedRide::OnMount;
    ride.notice = message(
        Id::S_C_DoubleMount_State_Ntfy, role.object(), int32_t(ride.drives ? Driving : RidingAlong),
        partner.object(), int32_t(ride.kind),
        hasMount ? role.state<Looks>().shown(Looks::Mount) : 0, partner.name, partner.job,
        partner.gender, partnersClothes.cloth, partnersClothes.weapon, partnersClothes.wing);
    part<MapServer>().tellAround(role.object(), ride.notice);
}

// The client sends this at every dismount, even if the player rides alone.
void RideServer::dismount(Session& session)
{
    // A role that rides alone has the default kind OnMount and passes this test, but end returns
    // when there is no partner. Rides in a boat or a parade aren't ended by this message.
    if (session.role->state<SharedRide>().kind == SharedRide::OnMount)
        end(session);
}

// Ends a shared ride. The guest steps down beside the driver.
void RideServer::end(Session& session)
{
    constexpr int32_t none = 0;
    // This must be a copy: the loop below resets the role's SharedRide, and ride.drives is still
    // needed after it.
    const SharedRide ride = session.role->state<SharedRide>();
    if (ride.partner == 0)
        return;
    Session* const partner = part<PeopleServer>().sessionOf(ride.partner);
    for (Session* rider : {&session, partner}) {
        if (!rider)
            continue;
        rider->role->state<SharedRide>() = {};
        const uint32_t id = rider->role->object();
        part<MapServer>().tellAround(id, message(Id::S_C_DoubleMount_State_Ntfy, id, int32_t(Alone),
                                                 none, none, none, Text(), none, none, none, none,
                                                 none));
    }
    if (!partner)
        return;
    MapServer& maps = part<MapServer>();
    // Either of the two can end the ride, so the roles are sorted out here. If the guest
    // dismounts, ride.drives is false and the partner is the driver.
    const auto& [driver, guest] =
        ride.drives ? std::tie(session, *partner) : std::tie(*partner, session);
    if (&maps.landOf(driver) == &maps.landOf(guest))
        maps.join(guest, driver);
}

// A guest always has the driver's position. On different maps the ride ends.
void RideServer::onTick(double)
{
    for (Session* session : server().players()) {
        const SharedRide& ride = session->role->state<SharedRide>();
        // Skipping drivers means that a pair is handled once, from the guest's side.
        if (ride.partner == 0 || ride.drives)
            continue;
        // If the driver's session is gone, end clears the guest's half alone.
        const Session* driver = part<PeopleServer>().sessionOf(ride.partner);
        if (!driver || !areTogether(*session->role, *driver->role))
            end(*session);
        else if (session->role->x != driver->role->x || session->role->y != driver->role->y)
            part<MapServer>().place(*session, driver->role->x, driver->role->y);
    }
}

}
