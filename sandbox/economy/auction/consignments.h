#pragma once

#include "messages/ConsignmentAuction.h"
#include "sandbox/items/belongings_server.h"

namespace sandbox {

// A good in the auction.
struct Consignment {
    enum State : int32_t { Gone = -1, OffSale = 10, Announced = 20, OnSale = 40 };

    int64_t id = 0, seller = 0;  // seller 0 for an invented good
    int32_t type = 0, count = 1, stars = 0, price = 0;
    Belongings::Item item;  // the item itself; an invented good has none until somebody looks at it
    int32_t state = OnSale;
    int64_t stateEnds = 0;  // when `state` ends, in seconds since 1970

    Ref<ConsignmentAuction::SCMsg_Good> describe(int64_t viewer) const;
    Belongings::Item hand() const;
};

// All goods of the auction.
class Consignments {
public:
    using Query = ConsignmentAuction::CSMsg_Get_Goods_Req;

    Consignment& add(Consignment good);
    Consignment* find(int64_t id);
    void remove(int64_t id) { goods_.erase(id); }
    // The player's own goods and those that he follows come the newest first, of all others the
    // cheapest of each kind.
    std::vector<const Consignment*> list(const Query& query, int64_t viewer,
                                         const std::set<int64_t>& followed) const;
    int32_t countOf(int32_t kind, int32_t state) const;
    int32_t countOf(int64_t seller) const;
    std::vector<int64_t> endedStates() const;

    // Adds thousands of goods without a seller, unless there are some. The tables must be loaded.
    void invent();

private:
    std::map<int64_t, Consignment, std::greater<>> goods_;
    int64_t lastId_ = 5000;
};

}
