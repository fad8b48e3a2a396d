#pragma once

#include "sandbox/actors/looks_server.h"

namespace fashion {
struct C_S_ReqActSuitAttr;
struct C_S_ReqDressFashion;
struct C_S_ReqDressHalo;
struct C_S_ReqDressSuit;
struct C_S_ReqInterfaceInfo;
struct C_S_ReqInterfaceRedPointInfo;
struct C_S_ReqUpStar;
struct FashionData;
}
struct fashionsuitDB;
struct fashionsystemDB;

namespace sandbox {

// The fashion pieces of a role. A piece's id is its part of the figure times 1000, and a number.
struct Wardrobe {
    struct Piece {
        int32_t stars = 0;
        int64_t endTime = 0;  // in seconds since 1970; 0 if the piece never expires
    };
    static int32_t partOf(int32_t piece) { return piece / 1000; }
    bool isWorn(int32_t piece) const;
    // The piece that hides the player's own look, or 0.
    int32_t wornOver(Looks::System system) const;

    std::map<int32_t, Piece> pieces;
    std::map<int32_t, int32_t> worn;  // by part; 0 for none
    // By suit, the number of pieces for which attributes are active.
    std::map<int32_t, int32_t> tiers;
    int32_t haloOf = 0;  // the suit whose halo the player wears; 0 for none
    bool hasFirstGift = false;
};

// Lets players activate, raise and wear pieces of fashion, and whole suits.
class FashionServer : public ServerPart {
public:
    void onOpen() override;
    void onCreateRole(Role& role) override;
    void makeVeteran(Role& role) override;
    void onEnter(Session& session) override;
    void onLevelChange(Session& session) override;
    void onTick(double seconds) override;

    void own(Session& session, int32_t piece);  // gives the piece for nothing
    void wear(Session& session, int32_t piece, bool isOn = true);
    // Returns whether attributes of one of the best suits can be activated.
    static bool hasBestTier(const Role& role);

private:
    enum Page : int32_t { Illusion = 1, Surface, Suits, BestSuits };

    void describePage(Session& session, const fashion::C_S_ReqInterfaceInfo& request);
    void describeSuit(Session& session, int32_t suit);
    void markPage(Session& session, const fashion::C_S_ReqInterfaceRedPointInfo& request);
    void handle(Session& session, const fashion::C_S_ReqDressFashion& request);
    void raise(Session& session, const fashion::C_S_ReqUpStar& request);
    void wearSuit(Session& session, const fashion::C_S_ReqDressSuit& request);
    void wearHalo(Session& session, const fashion::C_S_ReqDressHalo& request);
    void activateTiers(Session& session, const fashion::C_S_ReqActSuitAttr& request);
    void sumUp(Session& session);
    void listProgress(Session& session);

    void expire(Session& session);
    void showPart(Session& session, int32_t figurePart);
    void tellPieces(Session& session, const std::vector<int32_t>& changed);
    void tellStars(Session& session, int32_t talk, const std::vector<int32_t>& pieces);
    void tellRedPoints(Session& session, int32_t page);
    static Ref<fashion::FashionData> stateOf(const Role& role, int32_t piece);
    static bool hasNextPiece(const Role& role, int32_t tab);
    static bool hasSuitTier(const Role& role);
    static bool hasNextStep(const Role& role, int32_t piece);
    static bool hasNextTier(const Role& role, const fashionsuitDB& suit);
    static int32_t ownedOf(const Role& role, const fashionsuitDB& suit);
    static Map<int32_t, int64_t> attributesOf(const Role& role);
    static void notePower(const Role& role);

    double sinceLook_ = 0;
};

}
