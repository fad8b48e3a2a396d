/*
 * Keeps each player's Wardrobe and answers the requests of the fashion window: activating, wearing
 * and raising single pieces, and describing pages. Every request changes the Wardrobe first and
 * then sends the new state, since the messages are built from what the Wardrobe holds at that
 * moment. Changes to pieces pass through tellPieces, which also renews the power and the
 * attributes. Once a second, onTick removes expired pieces and sets the red points. The handlers
 * for whole suits are in fashion_suits.cpp and share the same Wardrobe.
 */
#include "sandbox/growth/fashion/fashion_server.h"

#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "engine/base/clock.h"
#include "messages/fashion.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/items/belongings_server.h"
#include "sandbox/main_screen/red_point_server.h"
#include "tables/fashionpartDB.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"

namespace sandbox {

namespace {

constexpr int32_t fashionWindow = 21;
// Ids of tabs with red points. The first stands for all parts in hasNextPiece, the second is
// compared with _system_id.
constexpr int32_t surfaceTab = 1224, illusionTab = 1223;
constexpr int32_t frames = 20, bubbles = 21;  // the parts for portrait frames and chat bubbles

// The look that the pieces of each part change.
constexpr std::pair<int32_t, Looks::System> looksOfParts[] = {
    {1, Looks::Weapon},     {2, Looks::Cloth}, {3, Looks::Wing},       {4, Looks::Mount},
    {5, Looks::MagicArray}, {7, Looks::Step},  {frames, Looks::Frame}, {bubbles, Looks::Bubble},
};

// The key joins the piece and its stars: piece 2001 with 2 stars is row 2001002. This leaves room
// for 999 stars before the key runs into the next piece. The result is null if there is no such
// row.
Ref<fashionsystem_attri_csv_jsonDB> fashionLevel(int32_t piece, int32_t stars)
{
    return JsonDB::fashionsystem_attri_csv_jsonDBDict.get(piece * 1000 + stars);
}

// A key of 0 means that there is no material, so the answer is no, even though a count of 0 would
// be enough for an amount of 0.
bool holds(const Role& role, const DBVector2& material)
{
    return material._key > 0 && role.state<Belongings>().count(material._key) >= material._value;
}

}

// An entry alone doesn't mean that something is worn, because wear leaves a 0 behind when a piece
// is taken off. So the piece itself is compared: 2001 is worn if part 2 holds 2001, not 2002.
bool Wardrobe::isWorn(int32_t piece) const
{
    const auto one = worn.find(partOf(piece));
    return one != worn.end() && one->second == piece;
}

int32_t Wardrobe::wornOver(Looks::System system) const
{
    // The table is searched by look here, while worn is kept by part, so the row's part leads from
    // one to the other.
    for (const auto& [figurePart, changed] : looksOfParts)
        if (const auto one = worn.find(figurePart); changed == system && one != worn.end())
            return one->second;
    return 0;
}

void FashionServer::onOpen()
{
    answer("fashion", 100, &FashionServer::describePage);
    answer("fashion", 101, &FashionServer::markPage);
    answer("fashion", 102, &FashionServer::handle);
    answer("fashion", 103, &FashionServer::wearSuit);
    answer("fashion", 104, &FashionServer::wearHalo);
    answer("fashion", 105, &FashionServer::sumUp);
    answer("fashion", 106, &FashionServer::raise);
    answer("fashion", 107, &FashionServer::activateTiers);
    answer("fashion", 108, &FashionServer::listProgress, Request::Form::Blank);
}

// The plain frame and the plain bubble belong to everybody.
void FashionServer::onCreateRole(Role& role)
{
    Wardrobe& wardrobe = role.state<Wardrobe>();
    for (const int32_t part : {frames, bubbles}) {
        // These are 20001 for the frame and 21001 for the bubble. They are written straight into
        // the Wardrobe, as there is no session to tell yet.
        const int32_t plain = part * 1000 + 1;
        wardrobe.pieces[plain] = {};
        wardrobe.worn[part] = plain;
    }
}

// Adds three pieces without wearing them, the robe with 2 stars. Setting hasFirstGift keeps
// onLevelChange from giving the robe's item as well. The pieces bypass tellPieces, so the power
// has to be noted here.
void FashionServer::makeVeteran(Role& role)
{
    constexpr int32_t silkRobe = 2001, jadeWings = 3001, waveFrame = 20002;
    for (const int32_t piece : {silkRobe, jadeWings, waveFrame})
        role.state<Wardrobe>().pieces[piece] = {.stars = piece == silkRobe ? 2 : 0};
    role.state<Wardrobe>().hasFirstGift = true;
    notePower(role);
}

// The player gets an item when the window of fashion opens to him, so that he finds something to
// activate.
void FashionServer::onLevelChange(Session& session)
{
    constexpr int32_t opening = 25, silkRobeItem = 12101;
    bool& hasFirstGift = session.role->state<Wardrobe>().hasFirstGift;
    // The order matters: below level 25 the exchange isn't reached, so the flag stays false. At 25
    // or above it becomes true at once, and later level changes give nothing.
    if (session.role->level >= opening && !std::exchange(hasFirstGift, true))
        give(session, silkRobeItem, 1);
}

// Sends the stars of all owned pieces under number 8. Later changes of a single piece go out under
// 9, from own and raise.
void FashionServer::onEnter(Session& session)
{
    std::vector<int32_t> owned;
    for (const auto& [piece, _] : session.role->state<Wardrobe>().pieces)
        owned.push_back(piece);
    tellStars(session, 8, owned);
}

void FashionServer::onTick(double seconds)
{
    constexpr int32_t suitTab = 122401;
    constexpr double interval = 1;
    // Short ticks add up: with 0.4 seconds each, the third reaches 1.2 and the work is done. The
    // rest of 0.2 is dropped, so the interval is at least a second, not exactly one.
    if ((sinceLook_ += seconds) < interval)
        return;
    sinceLook_ = 0;
    for (Session* session : server().players()) {
        // Expired pieces go first, so that the red points below count only what is left.
        expire(*session);
        for (const int32_t tab : {surfaceTab, illusionTab})
            part<RedPointServer>().set(*session, tab, hasNextPiece(*session->role, tab));
        part<RedPointServer>().set(*session, suitTab, hasSuitTier(*session->role));
    }
}

// Returns whether a piece of the tab can be activated or raised. The tab 装扮 has all parts.
bool FashionServer::hasNextPiece(const Role& role, int32_t tab)
{
    return std::ranges::any_of(JsonDB::fashionpartDBDict.values().view(), [&](const auto& row) {
        return role.level >= row->_openLevel && (tab == surfaceTab || row->_system_id == tab) &&
               std::ranges::any_of(TableText::numbers(row->_param).view(),
                                   [&](int32_t piece) { return hasNextStep(role, piece); });
    });
}

// The best suits have a panel of their own.
bool FashionServer::hasSuitTier(const Role& role)
{
    return std::ranges::any_of(JsonDB::fashionsuitDBDict.values().view(), [&](const auto& suit) {
        return suit->_type == 1 && role.level >= suit->_open_level && hasNextTier(role, *suit);
    });
}

bool FashionServer::hasBestTier(const Role& role)
{
    // Unlike hasSuitTier, this takes the suits of all types but 1 and doesn't look at the player's
    // level.
    return std::ranges::any_of(JsonDB::fashionsuitDBDict.values().view(), [&](const auto& suit) {
        return suit->_type != 1 && hasNextTier(role, *suit);
    });
}

void FashionServer::expire(Session& session)
{
    Wardrobe& wardrobe = session.role->state<Wardrobe>();
    // The ended pieces are collected first, because erasing from the map inside its own loop would
    // invalidate the iterator. An endTime of 0 means that the piece never expires.
    std::vector<int32_t> ended;
    for (const auto& [piece, held] : wardrobe.pieces)
        if (held.endTime > 0 && held.endTime <= Clock::unixSeconds())
            ended.push_back(piece);
    for (const int32_t piece : ended) {
        if (wardrobe.isWorn(piece))
            wear(session, piece, false);
        // The piece is taken off before it is erased, otherwise worn would still point to a piece
        // that the player no longer has. The message after the erasure then reports it as locked.
        wardrobe.pieces.erase(piece);
        tellPieces(session, {piece});
    }
}

// Starts the piece afresh with no stars, and with an end if its row has a time: 30 minutes give an
// endTime 1800 seconds from now. The piece must be in the Wardrobe before the two messages, since
// tellStars reads it with at.
void FashionServer::own(Session& session, int32_t piece)
{
    const int32_t minutes = JsonDB::Get_fashionsystemDB(piece)->_time;
    session.role->state<Wardrobe>().pieces[piece] = {
        .endTime = minutes > 0 ? Clock::unixSeconds() + 60 * minutes : 0};
    tellPieces(session, {piece});
    tellStars(session, 9, {piece});
}

// Puts a piece on or takes it off. A part holds one piece, so putting on 2002 over 2001 also
// changes the state of 2001, and both are reported. If the part was empty or held this same piece,
// one report is enough. It doesn't check whether the player owns the piece.
void FashionServer::wear(Session& session, int32_t piece, bool isOn)
{
    int32_t& worn = session.role->state<Wardrobe>().worn[Wardrobe::partOf(piece)];
    const int32_t before = std::exchange(worn, isOn ? piece : 0);
    showPart(session, Wardrobe::partOf(piece));
    tellPieces(session,
               before == 0 || before == piece ? std::vector{piece} : std::vector{piece, before});
}

// Frames and bubbles are known by the piece, all other looks by a model.
void FashionServer::showPart(Session& session, int32_t figurePart)
{
    // After a piece is taken off this is 0. Without a row for it, 0 goes on to LooksServer as the
    // look.
    const int32_t piece = session.role->state<Wardrobe>().worn[figurePart];
    const Ref<fashionsystemDB> row = JsonDB::fashionsystemDBDict.get(piece);
    for (const auto& [changing, system] : looksOfParts)
        if (changing == figurePart)
            part<LooksServer>().dress(session, system,
                                      row && row->_avata > 0 ? row->_avata : piece);
}

// One request serves for activating and for wearing. An owned piece is put on, or taken off if it
// is worn. One not yet owned is activated with its material if the player holds enough, and only
// otherwise for diamonds, if it has a price. Activating doesn't put it on; that takes a second
// request.
void FashionServer::handle(Session& session, const fashion::C_S_ReqDressFashion& request)
{
    const int32_t piece = request.nFashionID;
    const Ref<fashionsystemDB> row = JsonDB::fashionsystemDBDict.get(piece);
    if (!row)
        return;
    const Wardrobe& wardrobe = session.role->state<Wardrobe>();
    if (wardrobe.pieces.contains(piece))
        wear(session, piece, !wardrobe.isWorn(piece));
    else if (holds(*session.role, row->_material_id)) {
        take(session, row->_material_id._key, row->_material_id._value);
        own(session, piece);
    } else if (row->_price > 0 && take(session, ItemType::diamonds, row->_price))
        own(session, piece);
    else
        return session.refuse(row->_price > 0 ? "钻石不足" : "激活材料不足");
    tellRedPoints(session, Surface);
}

// The row for the present stars holds the cost of the next one, and a _next_id below 1 marks the
// last level. The stars rise only after the material is taken, and the messages follow so that
// they carry the new number.
void FashionServer::raise(Session& session, const fashion::C_S_ReqUpStar& request)
{
    Wardrobe& wardrobe = session.role->state<Wardrobe>();
    const auto piece = wardrobe.pieces.find(request.nFashionID);
    if (piece == wardrobe.pieces.end())
        return;
    const auto level = fashionLevel(piece->first, piece->second.stars);
    if (!level || level->_next_id < 1)
        return;
    if (!take(session, level->_add_star_consume._key, level->_add_star_consume._value))
        return session.refuse("升星材料不足");
    ++piece->second.stars;
    tellPieces(session, {piece->first});
    tellStars(session, 9, {piece->first});
    tellRedPoints(session, Surface);
}

// Reports the changed pieces, then renews the power and attributes, which depend on the pieces
// owned and their stars. A piece may already be gone: stateOf then calls it locked.
void FashionServer::tellPieces(Session& session, const std::vector<int32_t>& changed)
{
    const auto news = make<fashion::S_C_UpdateFashionInfo>();
    for (const int32_t piece : changed)
        news->fashionList.add(stateOf(*session.role, piece));
    session.replyToWindow(fashionWindow, 4, news);
    notePower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

// Every piece in the list must be owned, because at throws for one that isn't in the Wardrobe.
void FashionServer::tellStars(Session& session, int32_t talk, const std::vector<int32_t>& pieces)
{
    const auto stars = make<fashion::S_C_FashionInfo>();
    for (const int32_t piece : pieces) {
        stars->FashionList.add(make<fashion::FashionInfo>());
        stars->FashionList.back()->nFashionID = piece;
        stars->FashionList.back()->nStar = session.role->state<Wardrobe>().pieces.at(piece).stars;
    }
    session.replyToWindow(fashionWindow, talk, stars);
}

Ref<fashion::FashionData> FashionServer::stateOf(const Role& role, int32_t piece)
{
    enum { Locked, Owned, Worn };
    const Wardrobe& wardrobe = role.state<Wardrobe>();
    const auto held = wardrobe.pieces.find(piece);
    const bool isOwned = held != wardrobe.pieces.end();
    const int32_t minutes = JsonDB::Get_fashionsystemDB(piece)->_time;

    const auto state = make<fashion::FashionData>();
    state->nID = piece;
    state->nStar = isOwned ? held->second.stars : 0;
    state->nState = !isOwned ? Locked : wardrobe.isWorn(piece) ? Worn : Owned;
    // The time is -1 for a permanent piece, the full duration before activation, and what remains
    // after it. A piece for 30 minutes shows 1800, and 10 minutes after activation 1200.
    state->nTime = minutes < 1 ? -1
                   : !isOwned  ? 60 * minutes
                               : int32_t(held->second.endTime - Clock::unixSeconds());
    return state;
}

void FashionServer::describePage(Session& session, const fashion::C_S_ReqInterfaceInfo& request)
{
    // For the two suit pages nParam1 is the id of a suit; for the others it is a row of
    // fashionpartDB. An unknown row there still gets an answer, with an empty list.
    if (request.nType == Suits || request.nType == BestSuits)
        return describeSuit(session, request.nParam1);
    const Ref<fashionpartDB> row = JsonDB::fashionpartDBDict.get(request.nParam1);
    const auto pieces = make<fashion::S_C_ResHuanHuaZhuangBanInfo>();
    for (const int32_t piece : TableText::numbers(row ? row->_param : ""))
        if (JsonDB::fashionsystemDBDict.has(piece))
            pieces->fashionList.add(stateOf(*session.role, piece));
    session.replyToWindow(fashionWindow, 1, pieces);
}

// Returns whether the player can activate the piece, or raise it by a star.
bool FashionServer::hasNextStep(const Role& role, int32_t piece)
{
    const Ref<fashionsystemDB> row = JsonDB::fashionsystemDBDict.get(piece);
    // _show is the level from which the piece is offered; below 1 it never counts for a red point.
    if (!row || row->_show < 1 || row->_show > role.level)
        return false;
    const Wardrobe& wardrobe = role.state<Wardrobe>();
    const auto held = wardrobe.pieces.find(piece);
    // Only the material counts here. A piece that could be bought for diamonds alone gets no red
    // point.
    if (held == wardrobe.pieces.end())
        return holds(role, row->_material_id);
    const auto level = fashionLevel(piece, held->second.stars);
    return level && level->_next_id > 0 && holds(role, level->_add_star_consume);
}

void FashionServer::markPage(Session& session, const fashion::C_S_ReqInterfaceRedPointInfo& request)
{
    tellRedPoints(session, request.nType);
}

void FashionServer::tellRedPoints(Session& session, int32_t page)
{
    const Role& role = *session.role;
    const auto points = make<fashion::S_C_ResRedPointInfo>();
    points->nRedPointType = page;
    // For parts the count is the number of pieces with a next step; for suits it is 0 or 1, from a
    // bool.
    const auto mark = [&](int32_t id, int64_t count) {
        points->redPointList.add(make<fashion::RedPointData>());
        points->redPointList.back()->nID = id;
        points->redPointList.back()->nRPNum = int32_t(count);
    };
    if (page == Suits || page == BestSuits) {
        for (const auto& [id, suit, _] : JsonDB::fashionsuitDBDict)
            if ((suit->_type == 1) == (page == Suits))
                mark(id, hasNextTier(role, *suit));
    } else
        for (const auto& [id, row, _] : JsonDB::fashionpartDBDict) {
            const List<int32_t> pieces = TableText::numbers(row->_param);
            mark(id, std::ranges::count_if(
                         pieces.view(), [&](int32_t piece) { return hasNextStep(role, piece); }));
        }
    session.replyToWindow(fashionWindow, 3, points);
}

}
