/*
 * Keeps the goods of the auction in one map from id to good, and answers what others ask of it:
 * which goods a query means, how many there are of a kind or a seller, and whose state has run
 * out. Goods come in through add(), which numbers them, and find() then hands out the stored good
 * itself for changes. Nothing here moves a good from one state to the next; endedStates() names
 * the ids and leaves that to its caller.
 */
#include "sandbox/economy/auction/consignments.h"

#include "config/json_db.h"
#include "engine/base/clock.h"
#include "protocol/records/item_def.h"
#include "tables/itemdefDB.h"

namespace sandbox {

static int32_t kindOf(int32_t type)
{
    return JsonDB::Get_itemdefDB(type)->_tag_items_type;
}

// Both price fields carry the one fixed price. An invented good has seller 0, so it is marked as
// the viewer's own only for a viewer 0.
Ref<ConsignmentAuction::SCMsg_Good> Consignment::describe(int64_t viewer) const
{
    const auto good = make<ConsignmentAuction::SCMsg_Good>();
    good->dConsignmentItemID = double(id);
    good->iItemTypeID = type;
    good->iZipNum = count;
    good->iReserverPrice = good->iBuyoutPrice = price;
    good->iState = state;
    good->iCountDown = int32_t(stateEnds);
    good->iMyGoodFlag = viewer == seller;
    good->iEqpStarNum = stars;
    return good;
}

// Without a stored item, each call makes a new one, since a const method can't keep it. A caller
// that needs the same item again must put the result into `item`.
Belongings::Item Consignment::hand() const
{
    if (item)
        return item;
    const Belongings::Item made = Belongings::makeItem(type, count);
    if (stars > 0)
        ItemDetail::stars.set(*made, stars);
    return made;
}

// Overwrites the id that the caller set. Ids start at 5001 and aren't used again after a removal,
// and the map sorts them downwards, so walking it gives the newest good first. The returned
// reference holds until the good is removed.
Consignment& Consignments::add(Consignment good)
{
    good.id = ++lastId_;
    return goods_[good.id] = std::move(good);
}

Consignment* Consignments::find(int64_t id)
{
    const auto found = goods_.find(id);
    return found == goods_.end() ? nullptr : &found->second;
}

namespace {

// Values of iType in a query. A number between OneKind and PastKinds is a kind plus 200, so 207
// asks for kind 7. Any other number that isn't listed is an item type.
enum Listing : int32_t {
    Own = 0,
    AllOnSale = 101,
    Followed,
    AllAnnounced,
    SeveralKinds,
    OneKind = 200,
    PastKinds = 500
};

// Returns whether a good passes the filters, which stand in one number: the page, plus 100 times
// the quality, plus 10,000 times the phase. Page 1 shows the goods on sale, the others announced
// ones.
bool passes(const Consignment& good, int32_t filter)
{
    if (filter == 0)
        return true;
    const itemdefDB& row = *JsonDB::Get_itemdefDB(good.type);
    // For example, 30201 gives page 1, quality 2 and phase 3. A quality or phase of 0 lets all
    // goods through.
    const int32_t page = filter % 100, quality = filter / 100 % 100, phase = filter / 10000 % 100;
    return (good.state == Consignment::OnSale) == (page == 1) &&
           (quality == 0 || row._quality == quality) && (phase == 0 || row._phase == phase);
}

}

// The kinds take turns, so that no kind fills the first page alone. Goods of one kind rise in
// price.
static void putCheapestOfEachKindFirst(std::vector<const Consignment*>& goods)
{
    // This sort must come first, because the turns are counted in the order of price. With type 1
    // at 10 and 30 and type 2 at 20, the turns are 0, 1 and 0, and the result is 10, 20, 30 with
    // the types 1, 2, 1.
    std::ranges::stable_sort(goods, {}, &Consignment::price);
    std::map<int32_t, int32_t> cheaper;  // how many of a kind have come already
    std::map<const Consignment*, int32_t> turns;
    for (const Consignment* good : goods)
        turns[good] = cheaper[good->type]++;
    std::ranges::stable_sort(
        goods, {}, [&](const Consignment* good) { return std::pair(turns[good], good->type); });
}

// Returns all that is found and cuts no pages. The pointers lead into the map, so they hold only
// until the good is removed.
std::vector<const Consignment*> Consignments::list(const Query& query, int64_t viewer,
                                                   const std::set<int64_t>& followed) const
{
    const auto isMeant = [&](const Consignment& good) {
        // On page 0 the list in the query holds ids of goods; for SeveralKinds the same list holds
        // kinds.
        if (query.iPage == 0)
            return query.aConsignmentItemID.contains(double(good.id));
        switch (query.iType) {
        case Own: return good.seller == viewer;
        case AllOnSale: return good.state == Consignment::OnSale;
        case Followed: return followed.contains(good.id);
        case AllAnnounced: return good.state == Consignment::Announced;
        case SeveralKinds:
            return query.aConsignmentItemID.contains(kindOf(good.type)) &&
                   passes(good, query.iTypeParam);
        default:
            return (isWithin(query.iType, OneKind, PastKinds) ? kindOf(good.type) + OneKind
                                                              : good.type) == query.iType &&
                   passes(good, query.iTypeParam);
        }
    };
    std::vector<const Consignment*> found;
    for (const auto& [id, good] : goods_)
        if (isMeant(good))
            found.push_back(&good);
    if (query.iType != Own && query.iType != Followed)
        putCheapestOfEachKindFirst(found);
    return found;
}

int32_t Consignments::countOf(int32_t kind, int32_t state) const
{
    return int32_t(std::ranges::count_if(goods_, [&](const auto& entry) {
        return entry.second.state == state && kindOf(entry.second.type) == kind;
    }));
}

int32_t Consignments::countOf(int64_t seller) const
{
    return int32_t(std::ranges::count_if(
        goods_, [&](const auto& entry) { return entry.second.seller == seller; }));
}

// Returns ids, not pointers, so that the caller can remove goods while going through them. Goods
// that are off sale have no end to wait for and are passed over.
std::vector<int64_t> Consignments::endedStates() const
{
    const int64_t now = Clock::unixSeconds();
    std::vector<int64_t> ended;
    for (const auto& [id, good] : goods_)
        if (good.state != Consignment::OffSale && good.stateEnds <= now)
            ended.push_back(id);
    return ended;
}

void Consignments::invent()
{
    constexpr int32_t onSale = 2000, announced = 60, hour = 3600;
    if (std::ranges::any_of(goods_, [](const auto& good) { return good.second.seller == 0; }))
        return;
    std::vector<Ref<itemdefDB>> rows;
    for (const auto& [type, row, _] : JsonDB::itemdefDBDict)
        if (row->_tag_items_type > 0)
            rows.push_back(row);
    if (rows.empty())
        return;
    const int64_t now = Clock::unixSeconds();
    // The rows are taken in turn and the numbers follow from i, so the same table gives the same
    // goods. For i = 5 and a highest price of 10, a good that stacks gets count 6 and price 6 * 10
    // * 85 / 100 = 51, or more if the lower limit is higher. The ends lie 12 to 47 hours ahead, so
    // that the goods don't all run out at once.
    for (int32_t i = 0; i < onSale + announced; ++i) {
        const itemdefDB& row = *rows[size_t(i) % rows.size()];
        const bool isPiece = InterMsg::InterItemDef::IsEquip(row._item_id);
        const bool isSingle = isPiece || InterMsg::InterItemDef::IsRefineMaterial(row._item_id);
        const int32_t count = isSingle ? 1 : 1 + i % 9;
        add({.type = row._item_id,
             .count = count,
             .stars = isPiece && row._quality > 3 ? i % 4 : 0,
             .price = std::max(count * row._consign_max_price * (80 + i % 60) / 100,
                               count * row._consign_price),
             .state = i < onSale ? Consignment::OnSale : Consignment::Announced,
             .stateEnds = now + hour * (12 + i % 36)});
    }
}

}
