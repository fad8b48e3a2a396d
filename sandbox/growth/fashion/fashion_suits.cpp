/*
 * Handles whole suits of fashion: wearing them, their halo and the attributes that a number of
 * owned pieces unlocks. Owning pieces doesn't activate these attributes by itself; activateTiers
 * stores the number in Wardrobe::tiers, and attributesOf counts only what is stored there. The
 * same sum over pieces and suits feeds both the power of the role and the total shown to the
 * player.
 */
#include "config/json_db.h"
#include "config/table_text.h"
#include "core/global.h"
#include "messages/fashion.h"
#include "sandbox/actors/character_server.h"
#include "sandbox/growth/fashion/fashion_server.h"
#include "tables/fashionsuitDB.h"
#include "tables/fashionsystemDB.h"
#include "tables/fashionsystem_attri_csv_jsonDB.h"
#include "ui/kit/attribute_sum.h"

namespace sandbox {

// The same window as fashionWindow in fashion_server.cpp, whose constant is local to that file.
// The two must stay equal.
static constexpr int32_t fashionReplies = 21;

// Counts what is owned, worn or not. An expired piece no longer counts once it is erased.
int32_t FashionServer::ownedOf(const Role& role, const fashionsuitDB& suit)
{
    const List<int32_t> pieces = TableText::numbers(suit._param);
    return int32_t(std::ranges::count_if(pieces.view(), [&](int32_t piece) {
        return role.state<Wardrobe>().pieces.contains(piece);
    }));
}

// Returns whether the player owns enough pieces of the suit to activate more of its attributes.
bool FashionServer::hasNextTier(const Role& role, const fashionsuitDB& suit)
{
    // For a suit without an entry, operator[] adds one with 0. Such entries give no attributes for
    // tiers of 1 piece or more.
    const int32_t owned = ownedOf(role, suit), active = role.state<Wardrobe>().tiers[suit._id];
    const List<int32_t> tiers = TableText::numbers(suit._count);
    return std::ranges::any_of(tiers.view(),
                               [&](int32_t tier) { return tier > active && tier <= owned; });
}

void FashionServer::describeSuit(Session& session, int32_t id)
{
    const Ref<fashionsuitDB> suit = JsonDB::fashionsuitDBDict.get(id);
    if (!suit)
        return;
    const Wardrobe& wardrobe = session.role->state<Wardrobe>();
    const auto details = make<fashion::S_C_ResSuitInfo>();
    const auto tier = wardrobe.tiers.find(id);
    details->nActNum = tier == wardrobe.tiers.end() ? 0 : tier->second;
    details->nHaloState = int32_t(wardrobe.haloOf == id);
    for (const int32_t piece : TableText::numbers(suit->_param))
        if (JsonDB::fashionsystemDBDict.has(piece))
            details->fashionList.add(stateOf(*session.role, piece));
    session.replyToWindow(fashionReplies, 2, details);
}

void FashionServer::wearSuit(Session& session, const fashion::C_S_ReqDressSuit& request)
{
    const Ref<fashionsuitDB> suit = JsonDB::fashionsuitDBDict.get(request.nSuitID);
    if (!suit)
        return;
    const List<int32_t> pieces = TableText::numbers(suit->_param);
    // Wearing needs every piece of the suit, while its attributes can begin with fewer.
    if (ownedOf(*session.role, *suit) < pieces.size())
        return session.refuse("套装部件尚未集齐");
    // Pieces already worn are skipped, as wear would send their looks and state again for no
    // change.
    for (const int32_t piece : pieces)
        if (!session.role->state<Wardrobe>().isWorn(piece))
            wear(session, piece);
    describeSuit(session, suit->_id);
}

void FashionServer::wearHalo(Session& session, const fashion::C_S_ReqDressHalo& request)
{
    const Ref<fashionsuitDB> suit = JsonDB::fashionsuitDBDict.get(request.nSuitID);
    if (!suit || suit->_halo_avata < 1)
        return;
    // This is a reference, so the next line already changes the Wardrobe. Asking for the halo that
    // is worn takes it off; asking for another suit's replaces it.
    int32_t& haloOf = session.role->state<Wardrobe>().haloOf;
    haloOf = haloOf == suit->_id ? 0 : suit->_id;
    part<LooksServer>().dress(session, Looks::Halo, haloOf == 0 ? 0 : suit->_halo_avata);
    const auto halo = make<fashion::S_C_UpdateHaloState>();
    halo->nHaloState = int32_t(haloOf != 0);
    session.replyToWindow(fashionReplies, 6, halo);
}

void FashionServer::activateTiers(Session& session, const fashion::C_S_ReqActSuitAttr& request)
{
    const Ref<fashionsuitDB> suit = JsonDB::fashionsuitDBDict.get(request.nSuitID);
    if (!suit)
        return;
    if (!hasNextTier(*session.role, *suit))
        return session.refuse("没有可以激活的套装属性");
    const auto tiers = make<fashion::S_C_UpdateSuitActAttrNum>();
    // The number of owned pieces is stored, not the tier reached. With tiers at 2, 4 and 6 and 5
    // pieces owned, 5 is stored: the first two are active, and hasNextTier is false until the
    // sixth piece comes.
    tiers->nActNum = session.role->state<Wardrobe>().tiers[suit->_id] =
        ownedOf(*session.role, *suit);
    session.replyToWindow(fashionReplies, 5, tiers);
    tellRedPoints(session, suit->_type == 1 ? Suits : BestSuits);
    // No piece has changed, so tellPieces isn't called, and the power and attributes must be
    // renewed here.
    notePower(*session.role);
    part<CharacterServer>().tellAttributes(session);
}

void FashionServer::listProgress(Session& session)
{
    const auto progress = make<fashion::S_C_GetAllSuitActNumberData>();
    for (const auto& [id, suit, _] : JsonDB::fashionsuitDBDict) {
        progress->suitList.add(make<fashion::SuitActNumData>());
        progress->suitList.back()->nSuitID = id;
        progress->suitList.back()->nActFashionNum = ownedOf(*session.role, *suit);
        progress->suitList.back()->nActAttrNum = session.role->state<Wardrobe>().tiers[id];
    }
    session.replyToWindow(fashionReplies, 10, progress);
}

// Adds up the attributes of all owned pieces at their present stars, worn or not, and those of the
// activated tiers. A piece without a row for its stars adds nothing.
Map<int32_t, int64_t> FashionServer::attributesOf(const Role& role)
{
    AttributeSum all;
    const Wardrobe& wardrobe = role.state<Wardrobe>();
    for (const auto& [piece, held] : wardrobe.pieces)
        if (const auto level =
                JsonDB::fashionsystem_attri_csv_jsonDBDict.get(piece * 1000 + held.stars))
            all.add(level->_attributecolumn);
    for (const auto& [id, active] : wardrobe.tiers) {
        const fashionsuitDB& suit = *JsonDB::Get_fashionsuitDB(id);
        const List<int32_t> tiers = TableText::numbers(suit._count);
        // Tiers and attributes are paired by index, and the shorter list sets the end. Lower tiers
        // stay in the sum: for tiers 2, 4 and 6 with 5 active, the first two attributes are added.
        for (int32_t i = 0; i < std::min(tiers.size(), suit._attribute.size()); ++i)
            if (tiers[i] <= active)
                all.add(suit._attribute[i]._key, suit._attribute[i]._value);
    }
    return all.byCode();
}

// Replaces the entry for fashion with a newly computed value, so calling this repeatedly doesn't
// add up.
void FashionServer::notePower(const Role& role)
{
    role.state<FeaturePowers>().byFeature["fashion"] =
        Global::ComputeFightByAttri(attributesOf(role));
}

void FashionServer::sumUp(Session& session)
{
    const Map<int32_t, int64_t> attributes = attributesOf(*session.role);
    const auto sum = make<fashion::S_C_ResFashionActAllAttr>();
    sum->CE = Global::ComputeFightByAttri(attributes);
    sum->attrList =
        listOf(attributes, &fashion::AttrData::nAttrCode, &fashion::AttrData::nAttrValue);
    session.replyToWindow(fashionReplies, 7, sum);
}

}
