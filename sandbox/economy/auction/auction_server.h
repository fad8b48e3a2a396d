#pragma once

#include "sandbox/economy/auction/consignments.h"

namespace sandbox {

// The auction, where players sell to one another for diamonds.
class AuctionServer : public ServerPart {
public:
    struct Trader {
        std::set<int64_t> followed;
        // The last fifty records, of goods that were sold or came back unsold.
        std::vector<Ref<ConsignmentAuction::SCMsg_Event>> records;
        size_t told = 0;  // how many records his client has heard in this session
    };
    static constexpr double announcedFor = 20;  // in seconds, before a good can be bought

    void onOpen() override;
    void onLeave(Session& session) override;
    void onTick(double seconds) override;

    Consignments& goods() const { return atHome<AuctionServer>().goods_; }

private:
    void visit(Session& session);
    void leave(Session& session);
    void list(Session& session, const ConsignmentAuction::CSMsg_Get_Goods_Req& query);
    void count(Session& session, const ConsignmentAuction::CSMsg_Get_Goods_Putaway_Num& kinds);
    void tellDetails(Session& session, const ConsignmentAuction::CSMsg_Get_Item_Info& wish);
    void follow(Session& session, const ConsignmentAuction::CSMsg_Attention& wish);
    void unfollow(Session& session, const ConsignmentAuction::CSMsg_Attention& wish);

    void sell(Session& session, const ConsignmentAuction::CSMsg_Add_Good& offer);
    void buy(Session& session, const ConsignmentAuction::CSMsg_Bid_Good& bid);
    void takeOff(Session& session, const ConsignmentAuction::CSMsg_On_Off_Sale& wish);
    void changePrice(Session& session,
                     const ConsignmentAuction::CSMsg_Change_Consignment_Price& wish);
    void putUpAgain(Session& session,
                    const ConsignmentAuction::CSMsg_Change_Consignment_Price& wish);
    void tellRecords(Session& session, const ConsignmentAuction::CSMsg_Get_Rec_Info&);
    void handBack(Session& session, const ConsignmentAuction::CSMsg_Retrieves& wish);

    Consignment* ownGood(Session& session, double id);
    bool store(Session& session, const Consignment& good);
    void pay(const Consignment& good);
    void note(int64_t seller, int32_t kind, const Consignment& good);
    void tellChange(const Consignment& good, int32_t sellersTalk);

    std::set<int64_t>& visitors() const { return atHome<AuctionServer>().visitors_; }

    // Both servers use the goods and visitors of the home server.
    Consignments goods_;
    std::set<int64_t> visitors_;
    double sinceLook_ = 0;
};

}
